/*
 * Runs a table of needs and releases against the snapshot manager and checks which copies are
 * left.
 */
#include <gtest/gtest.h>

#include "battle/actor/actor_data.h"
#include "battle/actor/actor_snapshot_mgr.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

TEST(ActorSnapshots, StayForAsLongAsSomebodyNeedsThem) {
  struct Case {
    int32_t needs, releasedBefore, releasedAfter;
    bool stays;
  };
  const Case cases[] = {
      {0, 0, 0, false}, {1, 0, 0, true}, {2, 0, 1, true},
      {2, 0, 2, false}, {1, 1, 0, true},  // a need that was taken back too early still counts
      {2, 1, 1, false},
  };
  TestWorld world;
  ActorSnapshotMgr& snapshots = *world.Context().actorSnapshotMgr;
  for (const Case& each : cases) {
    ActorEntity& monster = world.Monster({.Atk = 7, .Hp = 50});
    for (int32_t i = 0; i < each.needs; ++i) snapshots.NeedActorSnapshot(monster.ActorID);
    // In the last case, two needs fall to one here, and the release after the death takes that one
    // too, so nothing stays. With only one need, a release at this point changes nothing.
    for (int32_t i = 0; i < each.releasedBefore; ++i) snapshots.DestroyActorSnapshot(monster.ActorID);
    snapshots.CheckNeedActorSnapshotByDestroy(monster);
    monster.Data->AttrData().Atk = 99;  // changes after the snapshot don't count
    // A second call must not replace the copy, or the 99 would get into it.
    snapshots.CheckNeedActorSnapshotByDestroy(monster);
    for (int32_t i = 0; i < each.releasedAfter; ++i) snapshots.DestroyActorSnapshot(monster.ActorID);
    const ActorSnapshot* kept = snapshots.GetActorSnapshot(monster.ActorID);
    ASSERT_EQ(kept != nullptr, each.stays) << &each - cases;
    if (kept) {
      EXPECT_EQ(kept->attrData.Atk, 7);
    }
  }
}

}  // namespace
}  // namespace BattleCore
