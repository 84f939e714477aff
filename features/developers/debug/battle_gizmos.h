// Bodies, directions, search boxes and the reach of bullets as lines over the running battle. The console's
// "$gizmos" shows and hides them.
#pragma once

#include "client/battle/place/gizmoz.h"

namespace BattleCore {
class ActorEntity;
class Battle;
}  // namespace BattleCore

void SwitchBattleGizmos();

// Only reads the battle: nothing is drawn by lot, and no buff is used up.
void OnDrawGizmos(const BattleCore::Battle& battle, Gizmoz& gizmoz);
void DebugDrawCollideGizmos(const BattleCore::ActorEntity& actor, Gizmoz& gizmoz);
void DebugDrawForward(const BattleCore::ActorEntity& actor, Gizmoz& gizmoz);
