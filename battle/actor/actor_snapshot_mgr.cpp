/*
 * Counts for each actor id how many still need its data, and keeps at most one copy per id, taken
 * from the memory pools. The count decides whether a copy is made and when it is given back.
 */
#include "battle/actor/actor_snapshot_mgr.h"

#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity.h"
#include "battle/frame/battle_context.h"

namespace BattleCore {

ActorSnapshot* ActorSnapshotMgr::GetActorSnapshot(uint32_t actorId) const {
  return m_dicSnapshotData.Get(actorId);
}

void ActorSnapshotMgr::CheckNeedActorSnapshotByDestroy(ActorRef actor) {
  // A destroyed actor reads as null here and leaves no copy, so the call has to come before the
  // destruction.
  if (actor && m_dicIndexSnapshotNum.Contains(actor->ActorID)) CreateActorSnapshot(*actor);
}

void ActorSnapshotMgr::CreateActorSnapshot(const ActorEntity& actor) {
  if (m_dicSnapshotData.Contains(actor.ActorID)) return;
  ActorSnapshot* snapshot = Context().pools.Alloc<ActorSnapshot>();
  *snapshot = {actor.ActorID, actor.Data->AttrData(), actor.Data->MaxHp(),
               actor.Side,    actor.Position(),       actor.Forward()};
  m_dicSnapshotData.Add(actor.ActorID, snapshot);
}

void ActorSnapshotMgr::DestroyActorSnapshot(uint32_t actorId) {
  int32_t* needs = m_dicIndexSnapshotNum.Find(actorId);
  if (!needs) return;
  ActorSnapshot* snapshot = GetActorSnapshot(actorId);
  // With a count of 1 and no snapshot yet, neither branch applies and the count stays 1.
  if (*needs > 1) {
    --*needs;
  } else if (snapshot) {
    m_dicIndexSnapshotNum.Remove(actorId);
    m_dicSnapshotData.Remove(actorId);
    Context().pools.Free(snapshot);
  }
}

void ActorSnapshotMgr::OnDestroy() {
  m_dicIndexSnapshotNum.Clear();
  m_dicSnapshotData.Clear();
}

}  // namespace BattleCore
