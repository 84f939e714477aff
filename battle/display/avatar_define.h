// The points of a model by name, as effects and weapons name them.
#pragma once

#include <string>

#include "battle/display/placing.h"

namespace BattleCore {

struct AvatarDefine {
  // Points without a name of their own are called by their number. Empty for what is no point.
  static std::string GetDummyPointName(int32_t id);
  // DM_NONE when there is none.
  static int32_t GetDummyPointByName(std::string_view name);
};

}  // namespace BattleCore
