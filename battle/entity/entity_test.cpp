/*
 * Checks what a view hears of its entity: the order and merging of events, records that are used
 * again, and views that throw. The fixture gives a monster a view that writes events down as text,
 * such as 105=5 for event 105 with the parameter 5. Tests cause events, flush them and compare
 * this text.
 */
#include <gtest/gtest.h>

#include "battle/actor/actor_entity.h"
#include "battle/entity/entity_debuger.h"
#include "battle/entity/visual_records.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

// Writes down the numbers of all events.
struct View : IEntityVisual {
  std::string heard;
  int32_t fails = 0;  // throws at the event with this number

  void OnEntityEvent(EntityVisualEvent event, const VisualParam& param) override {
    // Written before the throw below, so an event that fails is also in the text.
    heard += std::to_string(static_cast<int32_t>(event)) + (param.IsNone() ? "" : "=" + Text(param)) + " ";
    if (static_cast<int32_t>(event) == fails) throw GameError("no picture");
  }
  static std::string Text(const VisualParam& param) {
    // Reads any record as a buff state, so tests may only send records of this type.
    return std::to_string(param.AnyRecord() ? param.Record<EntityBuffStateChangeParam>().buffStateId
                                            : param.Number());
  }
};

class Views : public testing::Test {
 protected:
  View view;  // outlives the battle
  TestWorld world;
  ActorEntity* monster = nullptr;

  void SetUp() override {
    // Registered before the monster is made, because it gets its view from this factory. Freeing
    // does nothing, as the view belongs to the fixture.
    world.Start().VisualFactory().RegVisualFactory(
        EntityTypeDefine::EntityMonster,
        EntityVisualFactory::Alloc::Fn(this,
                                       [this](EntityTypeDefine, Entity&) -> IEntityVisual* { return &view; }),
        EntityVisualFactory::Free::Fn(this, [](EntityTypeDefine, IEntityVisual*) {}));
    monster = &world.Monster();
    // Drops the events caused by making the monster, so that each test begins with an empty text.
    Flushed();
    world.Reported();  // drops errors: this view can't handle the events for buffs and hits
  }
  std::string Flushed() {
    monster->FlushVisualEvent();
    // Empties the text as well, so each call returns only what is new.
    return std::exchange(view.heard, "");
  }
};

TEST_F(Views, HearMergedEventsOnceBehindTheOthers) {
  monster->transform.SetPosition({1, 0, 0});
  monster->SendVisualEvent(EntityVisualEvent::ACTOR_HP_CHANGE, 5);
  monster->SendVisualEvent(EntityVisualEvent::ACTOR_HP_CHANGE, 6);
  monster->transform.SetPosition({2, 0, 0});
  monster->transform.SetPosition({2, 0, 0});
  EXPECT_EQ(view.heard, "");
  // The first move was queued before both HP events, but the later move merged with it and took it
  // to the end. The HP events were sent without merging, so both remain.
  EXPECT_EQ(Flushed(), "105=5 105=6 1 ");
  monster->SendVisualEvent(EntityVisualEvent::ACTOR_STATE_CHANGE, 7, Queueing::Merge);
  monster->SendVisualEvent(EntityVisualEvent::ACTOR_STATE_CHANGE, 8, Queueing::Merge);
  // Sends the waiting state change too, in which 8 has replaced 7.
  monster->SendVisualEvent(EntityVisualEvent::ACTOR_DIE, Queueing::Flush);
  EXPECT_EQ(view.heard, "189=8 108 ");
}

TEST_F(Views, HearOfEachPlayer) {
  // The second event for player 1 replaces the first and goes behind that of player 2, whose own
  // event stays.
  for (uint64_t player : {1, 2, 1}) {
    monster->SendVisualEvent(EntityVisualEvent::LEVEL_GEN_REWARD_TASK, player, Queueing::Merge);
  }
  EXPECT_EQ(Flushed(), "159=2 159=1 ");
}

TEST_F(Views, HearWhenDebugInfoChanges) {
  EntityDebuger info(*monster);
  info.SetDebugInfo("AI", "task", "wait");
  // Overwrites the value of the same key, so the component ends with two entries rather than
  // three.
  info.SetDebugInfo("AI", "task", "walk");
  info.SetDebugInfo("AI", "target", "5");
  EXPECT_EQ(Flushed(), "3 ") << "merged";
  ASSERT_EQ(info.CmptInfo().size(), 1u);
  const DebugInfo::Component& ai = *info.FindDebugCmpt("AI");
  EXPECT_EQ(ai.Info, (decltype(ai.Info){{"task", "walk"}, {"target", "5"}}));
  info.RmvDebugCmpt("Move");
  EXPECT_EQ(Flushed(), "") << "there was none";
  info.RmvDebugCmpt("AI");
  EXPECT_EQ(Flushed(), "3 ");
  EXPECT_FALSE(info.FindDebugCmpt("AI"));
}

TEST_F(Views, GetRecordsThatAreUsedAgain) {
  const void* first = nullptr;
  // Flushes each time, so that the record is back at the factory before the next one is asked for.
  // The second call must then get the same address.
  const auto send = [&](int32_t state) {
    monster->SendVisualRecord<EntityBuffStateChangeParam>(EntityVisualEvent::ACTOR_BUFF_STATE_CHANGE,
                                                          [&](auto& record) {
                                                            if (!first) first = &record;
                                                            EXPECT_EQ(&record, first);
                                                            record.buffStateId = state;
                                                          });
    return Flushed();
  };
  EXPECT_EQ(send(3), "206=3 ");
  EXPECT_EQ(send(4), "206=4 ");
}

TEST_F(Views, ThatFailStopNobody) {
  view.fails = 105;
  for (int32_t event : {104, 105, 106}) monster->SendVisualEvent(static_cast<EntityVisualEvent>(event));
  EXPECT_EQ(Flushed(), "104 105 106 ");
  const std::string text = "[Exception]sendVisualEvent error!eventId:105.";
  // The one failure is reported in two lines, which differ in how the message of the exception is
  // joined on.
  EXPECT_EQ(world.Reported(), text + ": no picture\n" + text + "||no picture\n");
}

}  // namespace
}  // namespace BattleCore
