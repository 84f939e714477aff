// What every skill gets after it was read, so that battles need not ask.
#pragma once

#include <string>

#include "battle/display/skill_disp.h"

namespace BattleCore {

// Fills up what may be left out. Raises a GameError that starts with `name` when a choice has no meaning.
void FinishSkillDisp(const std::string& name, SkillDispData& skill);

}  // namespace BattleCore
