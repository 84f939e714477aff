#pragma once

#include "battle/record/run_check_snap.h"

namespace BattleCore {

class Battle;

// The values that the server compares, as they are now.
BattleRuntimeCheckSnap TakeSnap(const Battle& battle);

}  // namespace BattleCore
