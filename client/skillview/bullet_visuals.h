// Bullets, beams, lightning and places that hit, as they are seen. Each goes with its bullet.
#pragma once

#include "battle/entity/visual_factory.h"

struct BulletVisuals {
  static void Register(BattleCore::EntityVisualFactory& factory);
  // The players begin another battle.
  static void OnEnterBattle();
};
