// Copies of dead monsters whose shots go on: some shots do damage after their caster is gone. Whoever may need a
// copy has to say so while the monster lives.
#pragma once

#include "battle/actor/actor_ref.h"
#include "battle/actor/actor_types.h"
#include "battle/attr/actor_attr_data.h"
#include "battle/core/battle_system.h"
#include "battle/num/flat_map.h"
#include "battle/num/ts_vector.h"

namespace BattleCore {

class ActorSnapshot {
 public:
  uint32_t actorId = 0;
  ActorAttrData attrData;
  int32_t MaxHp = 0;
  ActorEntitySide actorEntitySide = ActorEntitySide::SideNone;
  TSVector currPos;
  TSVector currForward;
};

class ActorSnapshotMgr : public BattleSystem {
 public:
  using BattleSystem::BattleSystem;

  void NeedActorSnapshot(uint32_t actorId) { ++m_dicIndexSnapshotNum[actorId]; }
  // Null when there is no snapshot of this actor.
  ActorSnapshot* GetActorSnapshot(uint32_t actorId) const;
  // Call it at the moment of death: makes the snapshot if somebody needs it.
  void CheckNeedActorSnapshotByDestroy(ActorRef actor);
  // Does nothing when there is a snapshot already.
  void CreateActorSnapshot(const ActorEntity& actor);
  // Takes one need back; the last one also removes the snapshot. A need that is taken back before the snapshot is
  // made still counts when the actor dies.
  void DestroyActorSnapshot(uint32_t actorId);
  void OnDestroy() override;

 private:
  FlatMap<uint32_t, int32_t> m_dicIndexSnapshotNum;
  FlatMap<uint32_t, ActorSnapshot*> m_dicSnapshotData;
};

}  // namespace BattleCore
