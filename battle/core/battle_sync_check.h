// Compares two battles that shall be the same, to find where they part: a debugger plays the second one beside the
// first, with its commands, and asks after each frame.
#pragma once

#include "battle/record/sync_check.h"

namespace BattleCore {

class Battle;

// The first difference. What a line can tell more about, the first battle reports as a warning.
BattleDebugerCheckResult CheckBattleSync(Battle& battle1, const Battle& battle2);

}  // namespace BattleCore
