// Compares two battles that should be the same, to find where they begin to differ. A debugger plays the second
// one beside the first, with the same commands, and calls this after each frame.
#pragma once

#include "battle/record/sync_check.h"

namespace BattleCore {

class Battle;

// Returns the first difference. Where a warning can tell more, the first battle reports one.
BattleDebugerCheckResult CheckBattleSync(Battle& battle1, const Battle& battle2);

}  // namespace BattleCore
