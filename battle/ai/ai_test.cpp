/*
 * Tests how composite tasks run their children and whom the target search picks. The first fixture
 * writes task rows into a test world, creates a task from a row and counts the updates until it
 * ends; the expected counts build on a one-second wait that takes 31 by itself. The second puts
 * monsters at known distances from a hero and names the one found by its index.
 */
#include <gtest/gtest.h>

#include "battle/actor/actor_entity_mgr.h"
#include "battle/ai/ai_base_task.h"
#include "battle/ai/ai_search_target_helper.h"
#include "battle/config/monster_config_mgr.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

// Tests trees of tasks. Waits of a second always begin, periodic skills always refuse to.
class Tasks : public testing::Test {
 protected:
  TestWorld world;
  uint32_t lastID = 0;

  // Children are made in the argument list, so they get their IDs before the parent does. The
  // copies check no length: the lists must fit into the row.
  uint32_t Row(AITaskType type, std::initializer_list<FP> params, std::initializer_list<uint32_t> children = {}) {
    world.Row<AITaskConfig>([&](auto& row) {
      row.ID = ++lastID;
      row.Type = type;
      std::copy(params.begin(), params.end(), row.Param.begin());
      std::copy(children.begin(), children.end(), row.SubAIList.begin());
    });
    return lastID;
  }
  uint32_t Wait(FP seconds = 1) { return Row(AITaskType::WaitType, {seconds, seconds}); }
  uint32_t Refuses() { return Row(AITaskType::ActorPlaySkill, {}); }
  std::unique_ptr<AIBaseTask> Make(uint32_t id) {
    ActorEntity& monster = world.Monster();
    return AIBaseTask::CreateAIProcesser(*world.Context().cfg->Monster.GetAITaskConfig(id), monster);
  }
  // Runs the task, and returns how many frames it takes.
  int32_t Run(AIBaseTask& task, int32_t most = 200) {
    EXPECT_TRUE(task.Enter());
    int32_t frames = 0;
    // The limit ends the loop for tasks that go on forever, so a result of 200 means that no end
    // was seen.
    for (; task.IsRunning() && frames < most; ++frames) {
      world.Frames(1);
      task.Update();
    }
    return frames;
  }
};

TEST_F(Tasks, ASequencePassesOverWhatRefuses) {
  // 64 frames cover both waits. SequenceSuccNextType below stops at the refusal and gets no
  // further than the first wait, hence 31.
  const auto both = Make(Row(AITaskType::SequeneceType, {}, {Wait(), Refuses(), Wait()}));
  EXPECT_EQ(Run(*both), 64);
  EXPECT_EQ(Run(*both), 64) << "again from the start";
  EXPECT_EQ(Run(*Make(Row(AITaskType::SequeneceType, {1}, {}))), 1) << "a loop of nothing ends";
  EXPECT_EQ(Run(*Make(Row(AITaskType::SequenceSuccNextType, {}, {Wait(), Refuses(), Wait()}))), 31);
}

TEST_F(Tasks, ADrawChoosesByWeight) {
  // The numbers are the weights of the children, in the same order. The five-second wait has 0, so
  // 31 frames show that the other one ran.
  const auto one = Make(Row(AITaskType::RandomSelectType, {0, 1}, {Wait(5), Wait()}));
  // Starts the count afresh: a call returns the draws since the call before it.
  world.Draws();
  EXPECT_EQ(Run(*one), 31);
  EXPECT_EQ(world.Draws(), 1u);
  // Without weights the child still runs, but no random number is used up.
  const auto weightless = Make(Row(AITaskType::RandomSelectType, {}, {Wait()}));
  EXPECT_EQ(Run(*weightless), 31);
  EXPECT_EQ(world.Draws(), 0u);
}

TEST_F(Tasks, SelectorsNeverEnd) {
  for (AITaskType type : {AITaskType::SequeneceSelectType, AITaskType::SequenceNextType}) {
    EXPECT_EQ(Run(*Make(Row(type, {}, {Refuses(), Wait()}))), 200);
    // With nothing but a refusing child the task must neither end nor hang inside one update.
    EXPECT_EQ(Run(*Make(Row(type, {}, {Refuses()}))), 200);
  }
}

TEST_F(Tasks, ARowThatContainsItselfIsReported) {
  // The argument is worked out before Row raises lastID, so the new row gets ID 1 and lists 1 as
  // its child.
  Make(Row(AITaskType::SequeneceType, {}, {lastID + 1}));
  EXPECT_EQ(world.Reported(), "AI task 1 is part of itself\n");
}

class AISearch : public testing::Test {
 protected:
  TestWorld world;
  AISearchTargetConfig search;
  std::string Find(ActorEntity& source, const std::vector<ActorEntity*>& from) {
    const ActorRef found = world.Context().actorMgr->AISearchTarget().FindNearTarget(source, &search);
    return found ? std::to_string(std::find(from.begin(), from.end(), found.Get()) - from.begin()) : "none";
  }
};

TEST_F(AISearch, TakesTheNearestUnlessOneStandsOnTop) {
  ActorEntity& hero = world.Hero();
  const TSVector at = hero.Position();
  std::vector<ActorEntity*> monsters;
  // Indices 2 and 3 stand 0.3 and 0.1 away. Both squares, 0.09 and 0.01, are below a tenth, so the
  // first in the list wins over the closer one.
  for (FP x : {FP(3), FP(1), FP::EN1 * 3, FP::EN1}) monsters.push_back(&world.Monster({}, at + TSVector(x, 0, 0)));
  search.Type = AISearchTargetType::Position;
  search.Param[0] = 1;
  EXPECT_EQ(Find(hero, monsters), "2") << "the first that is close enough, not the closest";
  monsters[2]->SendStateEvent(ActorStateEvent::Actor_Die);
  monsters[3]->SendStateEvent(ActorStateEvent::Actor_Die);
  EXPECT_EQ(Find(hero, monsters), "1");
  search.Type = AISearchTargetType::DirRectBox;
  search.Param[0] = search.Param[1] = 4;  // width and length of the box beside a walker
  EXPECT_EQ(Find(hero, monsters), "none") << "who stands still looks nowhere";
  hero.MoveDir = ActorMoveDir::MoveRight;
  // The box reaches 4 to the right, over the monsters at 1 and 3; the nearer one is index 1.
  // Facing left, the box lies on the other side.
  EXPECT_EQ(Find(hero, monsters), "1");
  hero.MoveDir = ActorMoveDir::MoveLeft;
  EXPECT_EQ(Find(hero, monsters), "none");
}

}  // namespace
}  // namespace BattleCore
