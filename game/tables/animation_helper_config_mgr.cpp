/*
 * Looks up a window's animation row by its id in a dictionary that the singleton owns.
 */
#include "game/tables/animation_helper_config_mgr.h"

#include "config/rows/effect.h"
#include "config/tables/res_dictionary.h"

using namespace ResDef;

struct AnimationHelperConfigMgr::Tables {
  ResDictionary<uint32_t, AnimationHelperConfig> Windows{&AnimationHelperConfig::ID};
};

AnimationHelperConfigMgr::AnimationHelperConfigMgr() : m_tables(std::make_unique<Tables>()) {}
// It's defined here because unique_ptr can delete Tables only where that type is complete.
AnimationHelperConfigMgr::~AnimationHelperConfigMgr() = default;

Ptr<const AnimationHelperConfig> AnimationHelperConfigMgr::GetAnimationHelperConfig(uint32_t id) {
  return m_tables->Windows.TryGetValue(id, true);
}
