// What is left of a dead monster whose shots go on: some of them deal damage after their caster has gone. Whoever
// may need that says so while the monster lives.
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
  // Null when there is none.
  ActorSnapshot* GetActorSnapshot(uint32_t actorId) const;
  // The moment of death.
  void CheckNeedActorSnapshotByDestroy(ActorRef actor);
  // A first snapshot stays as it is.
  void CreateActorSnapshot(const ActorEntity& actor);
  // Takes one need back, and the snapshot with the last one. A need that is taken back before there is a snapshot
  // still counts when the actor dies.
  void DestroyActorSnapshot(uint32_t actorId);
  void OnDestroy() override;

 private:
  FlatMap<uint32_t, int32_t> m_dicIndexSnapshotNum;
  FlatMap<uint32_t, ActorSnapshot*> m_dicSnapshotData;
};

}  // namespace BattleCore
