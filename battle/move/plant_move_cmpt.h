// Lets a plant in a duel step towards the nearest enemy, cell by cell, when it has had nothing to shoot at.
#pragma once

#include "battle/actor/actor_entity_cmpt.h"
#include "battle/num/ts_vector.h"

namespace BattleCore {

class PlantEntity;

class PlantMoveCmpt : public ActorEntityCmpt {
 public:
  using ActorEntityCmpt::ActorEntityCmpt;

  // The two cells to try on the way to an enemy, for a plant at `gridIdx` on a board with so many columns.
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
  FP m_moveTime = -FP::Ten;  // when the plant last made a step
  FP m_moveInterval = 2;
  FP m_stopSkillTime;  // when the plant last had a target
};

}  // namespace BattleCore
