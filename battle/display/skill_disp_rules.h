// Completes a skill after it was read, so that battles needn't check for missing values.
#pragma once

#include <string>

#include "battle/display/skill_disp.h"

namespace BattleCore {

// Fills in missing values. Raises a GameError that begins with `name` when a choice has an unknown value.
void FinishSkillDisp(const std::string& name, SkillDispData& skill);

}  // namespace BattleCore
