// Gives the player mana when his actor kills somebody.
#pragma once

#include "battle/actor/actor_entity_cmpt.h"
#include "battle/actor/actor_ref.h"

namespace BattleCore {

class ActorAddMpCmpt : public ActorEntityCmpt {
 public:
  using ActorEntityCmpt::ActorEntityCmpt;

 protected:
  void Awake() override;
  void OnDestroy() override;

 private:
  void OnKillEntity(ActorRef killed, uint32_t skillId, int32_t shootId);

  int32_t m_pvpKillAddMap = 0;  // mana for a kill in a battle between players
};

}  // namespace BattleCore
