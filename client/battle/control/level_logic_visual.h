// The client's view of the running level: turns what the battle tells into game events and calls of its windows.
// Most of what happens to a player is told only if he is the one at this device.
#pragma once

#include "battle/entity/visual_factory.h"

class LevelLogicVisual : public BattleCore::IEntityVisual {
 public:
  // Takes effect for battles that begin after it.
  void Register(BattleCore::EntityVisualFactory& factory);

  void OnEntityEvent(BattleCore::EntityVisualEvent event, const BattleCore::VisualParam& param) override;
};
