// How the rows of a window appear one after another, by window (config/rows/effect.h). None when there is no such
// row.
#pragma once

#include <memory>

#include "base/ref.h"
#include "core/singleton/singleton.h"

namespace ResDef {
struct AnimationHelperConfig;
}

class AnimationHelperConfigMgr : public Singleton<AnimationHelperConfigMgr> {
 public:
  AnimationHelperConfigMgr();
  ~AnimationHelperConfigMgr();
  Ptr<const ResDef::AnimationHelperConfig> GetAnimationHelperConfig(uint32_t id);

 private:
  struct Tables;
  std::unique_ptr<Tables> m_tables;
};
