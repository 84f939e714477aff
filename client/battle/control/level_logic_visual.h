// The client's view of the running level: what the battle tells becomes events of the game and calls of the
// battle's controller. What happens to a player is mostly told for the own one only.
#pragma once

#include "battle/entity/visual_factory.h"

class LevelLogicVisual : public BattleCore::IEntityVisual {
 public:
  // For the battles to come.
  void Register(BattleCore::EntityVisualFactory& factory);

  void OnEntityEvent(BattleCore::EntityVisualEvent event, const BattleCore::VisualParam& param) override;
};
