/*
 * Drives a small test battle frame by frame and checks what one frame guarantees. Commands sent
 * between frames take effect at the start of the next one, ahead of timers, actors and the late
 * step. Steering input is kept from frame to frame, and an exception thrown inside a frame stops
 * the battle. The last test relies on all this being deterministic: it feeds a recorded battle's
 * input to a second world and compares state hashes.
 */
#include <gtest/gtest.h>

#include "battle/actor/actor_entity_mgr.h"
#include "battle/command/input_recording.h"
#include "battle/input/battle_simulate_input.h"
#include "battle/player/battle_player.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

// Shared by the actor component and the callbacks, which append to it without holding a reference
// to the test.
thread_local std::string t_order;

struct NotesFrames : ActorEntityCmpt {
  using ActorEntityCmpt::ActorEntityCmpt;
  void FixedUpdate(FP) override { t_order += "actor "; }
};

TEST(Frame, RunsCommandsTimersActorsAndTheLateStepInThisOrder) {
  TestWorld world;
  world.Hero().AddCmpt<NotesFrames>();
  world.step.SetLateStepAction(Delegate<void(uint32_t)>::Fn(&world, [](uint32_t) { t_order += "late"; }));
  FTimer timer;
  world.Context().timerMgr->CreateLoopFrameTimer(timer, "", TimerAction::Fn(&world, [&] {
                                                   // Draging is how the timer sees whether the drag
                                                   // command sent below was already carried out in this
                                                   // same frame.
                                                   t_order += world.Player().Draging ? "command timer " : "timer ";
                                                 }));
  world.input.SendDragStageCmd(world.Player(), 1);
  // Drops whatever the setup may have logged, so that the string holds exactly one frame.
  t_order.clear();
  world.Frames(1);
  EXPECT_EQ(t_order, "command timer actor late");
}

TEST(Frame, ACommandThatComesInTheMiddleWaitsForTheNextOne) {
  TestWorld world;
  // With no delay it fires within the first frame, when that frame's commands are already done, so
  // its own command has to wait for the second.
  world.Context().timerMgr->CreateOnceTimer(
      "", 0, TimerAction::Fn(&world, [&] { world.input.SendDragStageCmd(world.Player(), 1); }));
  world.Frames(1);
  EXPECT_FALSE(world.Player().Draging);
  world.Frames(1);
  EXPECT_TRUE(world.Player().Draging);
}

TEST(Frame, SteeringLastsAsLongAsTheFinger) {
  TestWorld world;
  PlayerEntity& hero = world.Hero();
  std::string heard;
  struct Ear {
    std::string& heard;
    void OnSteer(bool on, uint32_t degree) { heard += on ? std::to_string(degree) + " " : "off "; }
  } ear{heard};
  hero.Event.ActorCtrlMoveDir.Add<&Ear::OnSteer>(&ear);
  // A finger that was never down is not heard: neither "off" nor the 7 shows up in the result.
  world.input.SetInputMoveCmd(world.Player(), false, 7);
  world.Frames(1);
  world.input.SetInputMoveCmd(world.Player(), true, 9000);
  // One input, two frames: 9000 is heard once for each.
  world.Frames(2);
  world.input.SetInputMoveCmd(world.Player(), false, 0);
  world.Frames(1);
  EXPECT_EQ(heard, "9000 off 9000 off ");
}

TEST(Frame, AnErrorBreaksTheBattleForGood) {
  TestWorld world;
  FTimer timer;
  int32_t calls = 0;
  world.Context().timerMgr->CreateLoopFrameTimer(timer, "", TimerAction::Fn(&world, [&] {
                                                   ++calls;
                                                   throw GameError("no path");
                                                 }));
  world.Frames(3);
  EXPECT_TRUE(world.Start().IsBroken());
  // The loop timer would fire in all three frames; one call shows that the later two no longer ran
  // it.
  EXPECT_EQ(calls, 1);
  EXPECT_EQ(world.Reported(), "frame 6: no path\n");
}

TEST(Frame, ARecordedBattlePlaysAgainTheSameWay) {
  const auto play = [](TestWorld& world, BattleInput& input, auto&& act) {
    Battle& battle = world.Start(input);
    std::vector<uint64_t> hashes;
    for (int32_t frame = 0; frame < 20; ++frame) {
      act(frame);
      world.Frames(1);
      // Hashing after each frame makes the first differing index the frame where two runs part.
      hashes.push_back(battle.StateHash());
    }
    return hashes;
  };
  // Both worlds need equal start parameters, or the hashes could differ for reasons other than
  // input.
  const auto prepare = [](TestWorld& world) {
    world.startParam.m_needRecordInputSet = 1;
    world.Param(FuncIdDef::BattleADGetCurrencyNum, 50);
    BattleFreqLimitCfg& limit = world.startParam.m_freqLimitCfgList.emplace_back();
    limit.key = BattleParamFuncIdDef::ADGetBattleCurrency;
    limit.totalCnt = 2;
  };

  TestWorld first;
  prepare(first);
  const auto hashes = play(first, first.input, [&](int32_t frame) {
    // True in frames 2, 7, 12 and 17: four commands, of which two pay 50 each.
    if (frame % 5 == 2) first.input.SendADGetGoldCmd(first.Player());
  });
  EXPECT_EQ(first.Player().Gold(), 100) << "the third one is beyond the limit";

  uint8_t bytes[4096];
  ProtoBase::PbWriteBuf written(bytes, sizeof bytes);
  ASSERT_TRUE(first.Start().InputSet().ToSerilizeData(written));
  ProtoBase::PbReadBuf read(bytes, written.getUsedSize());
  InputCmdDataSet record;
  ASSERT_TRUE(record.FromSerilizeData(read));
  BattleSimulateInput replay;
  replay.BindRelayData(record);
  TestWorld second;
  prepare(second);
  // The second world sends nothing itself, so its gold can only come from the record.
  EXPECT_EQ(play(second, replay, [](int32_t) {}), hashes);
}

}  // namespace
}  // namespace BattleCore
