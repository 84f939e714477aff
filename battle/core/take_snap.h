#pragma once

#include "battle/record/run_check_snap.h"

namespace BattleCore {

class Battle;

// What the server compares, as it is now.
BattleRuntimeCheckSnap TakeSnap(const Battle& battle);

}  // namespace BattleCore
