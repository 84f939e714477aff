// The views of bullets, beams, lightning and places that hit. Each ends with its bullet.
#pragma once

#include "battle/entity/visual_factory.h"

struct BulletVisuals {
  static void Register(BattleCore::EntityVisualFactory& factory);
  // Call it when another battle begins.
  static void OnEnterBattle();
};
