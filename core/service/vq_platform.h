// Where the game runs. Every answer is no until a platform service is registered.
#pragma once

#include "core/singleton/base_cls_template.h"

class IPlatform {
 public:
  virtual ~IPlatform() = default;
  virtual bool IsPcOrEditorPlatform() = 0;
  virtual bool IsEditorPlatform() = 0;
};

struct VqPlatform : BaseClsTemplate<IPlatform> {
  static bool IsPcOrEditorPlatform() { return m_imp && m_imp->IsPcOrEditorPlatform(); }
  static bool IsEditorPlatform() { return m_imp && m_imp->IsEditorPlatform(); }
};
