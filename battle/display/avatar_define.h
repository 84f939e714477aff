// The points of a model by name, as effects and weapons name them.
#pragma once

#include <string>

#include "battle/display/placing.h"

namespace BattleCore {

struct AvatarDefine {
  // A point without a name has its number as its name. Empty when there is no such point.
  static std::string GetDummyPointName(int32_t id);
  // DM_NONE when there is no such point.
  static int32_t GetDummyPointByName(std::string_view name);
};

}  // namespace BattleCore
