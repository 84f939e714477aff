// Lets a plant in a duel step towards the nearest enemy, cell by cell, when it has had nothing to shoot at.
#pragma once

#include "battle/actor/actor_entity_cmpt.h"
#include "battle/num/ts_vector.h"

namespace BattleCore {

class PlantEntity;

class PlantMoveCmpt : public ActorEntityCmpt {
 public:
  using ActorEntityCmpt::ActorEntityCmpt;

  // The cells to try on the way to an enemy, from a cell of a board with so many columns.
  struct Steps {
    int32_t first, second;
    friend bool operator==(Steps, Steps) = default;
  };
  static Steps StepsTowards(TSVector way, int32_t gridIdx, int32_t columns);

 protected:
  void Start() override;
  void FixedUpdate(FP deltaTime) override;

 private:
  void MoveToNearTarget(PlantEntity& plant);
  FP m_moveTime = -FP::Ten;  // of the last step
  FP m_moveInterval = 2;
  FP m_stopSkillTime;  // when it was last busy
};

}  // namespace BattleCore
