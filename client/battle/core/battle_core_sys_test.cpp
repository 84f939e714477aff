/*
 * Plays real battles on a small test level through the same calls as the game, and checks how they
 * follow time, take commands, replay and report. The fixture logs a role in and switches on the
 * step debugger, so each battle that starts is also compared with a second one, and its destructor
 * demands that no difference was found. Seconds drives clock and host together; Record and then
 * Replay turn the running battle into a replay. Host, clock and current player are shared by all
 * tests, so the destructor resets them.
 */
#include "client/battle/core/battle_core_sys.h"

#include <gtest/gtest.h>

#include <fstream>

#include "battle/actor/actor_data.h"
#include "battle/actor/player_entity.h"
#include "battle/command/frame_cmds.h"
#include "battle/command/input_recording.h"
#include "battle/core/battle.h"
#include "battle/lut/built_lut.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "client/battle/core/battle_bin_mgr.h"
#include "client/battle/core/battle_native_step_debugger.h"
#include "client/battle/core/battle_record.h"
#include "client/battle/core/test_garden.h"
#include "client/battle/wire/battle_helper.h"
#include "core/file/vq_file_util.h"
#include "core/log/test_log.h"
#include "core/package/developer.h"
#include "core/service/upcalls.h"
#include "core/settings/settings.h"
#include "engine/frame/clock.h"
#include "engine/frame/frame.h"
#include "engine/platform/recording_platform.h"
#include "game/net/proto_util.h"
#include "net/http/http_request.h"
#include "proto/battle_check.h"
#include "proto/battle_start.h"
#include "proto/chapter_run.h"

namespace {

using namespace BattleCore;

struct BattleHost : testing::Test {
  BattleCoreSys& host = ShownBattle();
  TestLog log;
  StartLevelParam start = GardenLevel({1, 2});

  BattleHost() {
    LoadBuiltLut();
    LogInRole();
    start.m_battlePlayerCreateParam[0].m_baseAttrData.Atk = 10;
    // InitBattle reads this flag, so it must be set before a test starts its battle.
    BattleNativeStepDebugger::IsOn = true;
  }
  ~BattleHost() override {
    // The battle goes first: it uses `recorded` by pointer, which dies with the fixture right
    // after this body. Difference is static and can still be read afterwards.
    host.DestroyBattle();
    EXPECT_EQ(BattleNativeStepDebugger::Difference, "");
    Clock::SetScale(1);
    SetCurPlayer(nullptr);
  }
  // Steps are 1/60 s and battles run at 30 frames a second, so about every second pass plays a
  // frame. Sums of floats may add or lose a pass, hence the tolerances in the tests.
  void Seconds(float seconds) {
    for (float time = 0; time < seconds; time += 1.0f / 60) {
      Frame::Run(1.0f / 60);
      host.OnUpdate();
      host.OnLateUpdate();
    }
  }

  // What the client tells the server about the running battle. A replay begins with the same data.
  Ref<net::CSBattleRunCheckData> check = MakeRef<net::CSBattleRunCheckData>();
  // Both are members and not locals of Record, because Replay reads them later and the host keeps
  // a pointer to `recorded` for as long as the replay runs.
  net::CSBattleLevelStartParam wire;
  InputCmdDataSet recorded;
  // Packs the running battle as for the server, then reads the commands back from the bytes, so a
  // replay also proves that they survive packing. It must be called before Replay, which destroys
  // the running battle.
  void Record() {
    net::CSBattlePackData input;
    ASSERT_TRUE(host.FillCSLevelStartParam(wire, input, *check));
    std::string bytes;
    for (int32_t i = 0; i < input.DataSize; ++i) bytes += static_cast<char>(input.Data[i]);
    ProtoBase::PbReadBuf buf(reinterpret_cast<const uint8_t*>(bytes.data()), input.DataSize);
    ASSERT_TRUE(recorded.FromSerilizeData(buf));
  }
  bool Replay() {
    // The empty relay makes the host take the record. `check` is passed as a shared reference, so
    // a test can change the expected end between two replays.
    return host.InitBattle(BattleHelper::CreateBattleParam(wire), wire.RandomSeed, {},
                           {.visitCmdSet = &recorded, .runCheckData = check, .Fps = wire.Fps});
  }
};

TEST_F(BattleHost, FollowsTheGamesTime) {
  ASSERT_TRUE(host.InitBattle(start, 7));
  EXPECT_EQ(host.FixedFps(), 30);
  Seconds(1);
  EXPECT_NEAR(host.CurFrameId(), 30, 2);
  Clock::SetScale(3);
  Seconds(1);
  // 30 frames from the first second and 3 * 30 from the second at triple speed make 120.
  EXPECT_NEAR(host.CurFrameId(), 120, 5);
  Clock::SetScale(0);
  // The short run plays what was still due before the clock stopped; only then is the frame number
  // taken.
  const uint32_t paused = (Seconds(0.1f), host.CurFrameId());
  Seconds(1);
  EXPECT_EQ(host.CurFrameId(), paused);
  Clock::SetScale(1);
  // The clock runs again here, so only the stop by the server can hold the battle still.
  host.FinishBattleByServer();
  Seconds(1);
  EXPECT_EQ(host.CurFrameId(), paused);
}

// These are the rewards that the window of duels promises for each level.
TEST_F(BattleHost, DuelsRewardTheLevelsOfHybrids) {
  constexpr uint32_t kDuel = 90011;
  start.m_levelID = kDuel;
  start.m_mapID = 2;
  start.m_levelLogicType = 9;
  start.m_battlePlayerCreateParam[0].m_baseAttrData.Atk = 100;
  BattleFightPlanPosData& hybrid = start.m_battlePlayerCreateParam[0].FightPlanPosData.emplace_back();
  hybrid.ItemType = 1;
  hybrid.ItemID = 201;
  // With a base of 100, each step adds 10. Levels 9 and 10 hold the first threshold from both
  // sides, 19 and 20 the last one, and the middle step lies somewhere above 10.
  constexpr struct { int32_t Level, Attack; } cases[] = {{9, 100}, {10, 110}, {19, 120}, {20, 130}};
  for (const auto& each : cases) {
    // InitBattle copies `start`, so the new level counts for the next battle only. `hybrid` stays
    // valid because nothing is added to its list after it.
    hybrid.Level = each.Level;
    ASSERT_TRUE(host.InitBattle(start, 7));
    Seconds(0.5f);
    EXPECT_NEAR(host.GetCurBattlePlayer()->MainPlayerEntity()->Data->AttrData().Atk, each.Attack, 1) << each.Level;
    host.DestroyBattle();
  }
}

TEST_F(BattleHost, PlaysNothingWhileTheGameIsAway) {
  ASSERT_TRUE(host.InitBattle(start, 7));
  Seconds(1);
  const uint32_t before = host.CurFrameId();
  host.OnApplicationPause(true);
  // The clock moves on by 300 s without an update of the host. At 30 frames a second that would be
  // 9000 frames, but the first update after the pause drops them, and only the last second adds
  // its 30.
  Frame::Run(300);
  host.OnApplicationPause(false);
  host.OnUpdate();
  Seconds(1);
  EXPECT_NEAR(host.CurFrameId(), before + 30, 2);
}

TEST_F(BattleHost, AnswersAndIgnoresWithoutABattle) {
  EXPECT_TRUE(host.IsCurrBattleFinish());
  EXPECT_EQ(host.CurFrameId(), 0u);
  EXPECT_FALSE(host.MoveItemPlant(1, 0, 12));
  EXPECT_FALSE(host.CheckBattleGoldEnough());
  host.UseSkill(1);
  host.SetRuntimeInput(true, {1, 0});
  // Here a battle is asked for but its level can't begin, which must come back as false and not as
  // an exception.
  start.m_levelID = 999;
  EXPECT_FALSE(host.InitBattle(start, 7));
}

TEST_F(BattleHost, TellsDirectionsInHundredthsOfADegree) {
  // Angles start at the x axis and grow towards positive y: {0, 1} is 90 degrees, so 9000, and {0,
  // -1} is 270 and not -90.
  const std::pair<Vec2, uint32_t> kCases[] = {{{1, 0}, 0}, {{0, 1}, 9000}, {{-1, 0}, 18000}, {{0, -1}, 27000}};
  ASSERT_TRUE(host.InitBattle(start, 7));
  for (const auto& [direction, degree] : kCases) {
    host.SetRuntimeInput(true, direction);
    // About three frames pass, enough for the command to reach the recorded input that is read
    // below.
    Seconds(0.1f);
    const BattleFrameCmd& last = *host.CurrentBattle()->InputSet().Players()[0].Frames().back().m_listCmd.back();
    EXPECT_EQ(last.Data->Move->MoveDegree, degree);
  }
}

// As the server plays it: from the same start, the same commands lead to the same end.
TEST_F(BattleHost, WhatThePlayerDidCanBePlayedAgain) {
  ASSERT_TRUE(host.InitBattle(start, 7));
  Seconds(0.5f);
  EXPECT_TRUE(host.MoveItemPlant(1, 0, 12));
  Seconds(2);
  EXPECT_EQ(host.GetCurBattlePlayer()->m_plantMgr->GetAllPlantEntityList().Count(), 1);

  Record();
  bool isOver = false;
  const auto over = Delegate<void()>::Fn(this, [&] { isOver = true; });
  BattleCoreSys::OnVisitOver.Add(over);
  // Empties the log, so that the comparison at the end sees only what the replay writes.
  log.Take();
  ASSERT_TRUE(Replay());
  EXPECT_FALSE(host.MoveItemPlant(2, 0, 13)) << "nobody acts in a replay";
  // About 2.5 s or 75 frames were recorded, and 4 s leave room for 120, so the replay must reach
  // its end.
  Seconds(4);
  BattleCoreSys::OnVisitOver.Remove(over);
  EXPECT_TRUE(isOver);
  // The whole log is compared: a single line shows that the check ran once, although updates went
  // on after the end.
  EXPECT_EQ(log.Take(), Format("WARNING:check result ret: 0 frameCount:{0}\n", host.CurFrameId()));
}

// Stands in for the network during its lifetime. It joins what it gets into one string and answers
// at once with an error, so the tip about a failed upload is tested too.
struct LogService : IHttpRequest {
  LogService() { VqHttpRequest::RegistImp(this); }
  ~LogService() override { VqHttpRequest::RegistImp(nullptr); }
  void Request(const std::string& url, const Form& form, CallBack back, int32_t, bool) override {
    Got += url + "|" + form[0].Name + "|" + form[0].FileName + "|" + form[0].Value;
    back(CSMsgResult::NetworkError, "");
  }
  std::string Got;
};

// A log names its player. So it is sent only if the deployment wants it, and only enciphered.
TEST_F(BattleHost, AReplayThatEndsOtherwiseSendsTheLog) {
  struct : IUiUpcalls {
    void ShowTipMsg(const std::string& text, TipSign) override { Told += text; }
    std::string Told;
  } tips;
  BaseClsTemplate<IUiUpcalls>::RegistImp(&tips);
  LogSaveMgr::FullFileName = testing::TempDir() + "again_client.log";
  std::ofstream(LogSaveMgr::FullFileName) << "what happened";
  ASSERT_TRUE(host.InitBattle(start, 7));
  Seconds(0.5f);
  Record();
  for (const auto& [setting, sent] : std::vector<std::pair<std::string, std::string>>{
           {"", ""},
           {"log_upload = http://logs.example", ""},
           {"log_upload = https://logs.example",
            "https://logs.example/battle_php/upload_file.php|upload_file|again_client.log|what happened"}}) {
    Settings::Read(setting);
    LogService service;
    ASSERT_TRUE(Replay());
    Seconds(2);
    EXPECT_EQ(service.Got, "") << "it ended as it was recorded";
    // The expected end is made wrong by one monster, so the same replay now fails its check. It is
    // put back below for the next round.
    ++check->MonsterCount;
    ASSERT_TRUE(Replay());
    Seconds(2);
    --check->MonsterCount;
    EXPECT_EQ(service.Got, sent) << setting;
  }
  // Of the six replays three end otherwise, and only the one with an https address gets as far as
  // a request, so there is one tip.
  EXPECT_EQ(tips.Told, "upload client log failed: NetworkError");
  BaseClsTemplate<IUiUpcalls>::RegistImp(nullptr);
  std::remove(LogSaveMgr::FullFileName.c_str());
}

// A change without a command isn't known to the server, so its battle would go another way.
TEST_F(BattleHost, ASecondBattleFindsWhatNoCommandHasDone) {
  ASSERT_TRUE(host.InitBattle(start, 7));
  Seconds(0.5f);
  EXPECT_EQ(BattleNativeStepDebugger::Difference, "");
  // Changes the player directly and not by a command, so the debugger's second battle, which knows
  // only commands, keeps the old level.
  host.GetCurBattlePlayer()->Level = 9;
  Seconds(1);
  EXPECT_GT(host.CurFrameId(), 40u) << "the battle itself goes on";
  // Takes the text and leaves an empty one behind, else the fixture's destructor would report the
  // difference that is wanted here.
  const std::string found = std::exchange(BattleNativeStepDebugger::Difference, "");
  EXPECT_NE(found.find(": check battle failed: ActorLevel"), std::string::npos) << found;
}

// The file has the form of the request by which a server plays a battle again.
TEST_F(BattleHost, DevelopersKeepBattles) {
  RecordingPlatform::Install().Folder = testing::TempDir();
  FileUtilImp files;
  VqFileUtil::RegistImp(&files);
  ASSERT_TRUE(host.InitBattle(start, 7));
  Seconds(0.5f);
  const auto data = ProtoUtil::New<net::CSLevelFinStageClientData>();
  ASSERT_TRUE(host.FillCSLevelStartParam(*data->StartParam, *data->InputData, *data->PlayerRunCheckData));
  // Without the developer switch no file is written, and the empty path says so.
  EXPECT_EQ(SaveRecordFile(*data), "");
  Developer::IsOn = true;
  const std::string path = SaveRecordFile(*data);
  const std::string bytes = VqFileUtil::ReadFile(path);
  ProtoBase::PbReadBuf buf(reinterpret_cast<const uint8_t*>(bytes.data()), static_cast<int32_t>(bytes.size()));
  net::CSLevelVerifyBattleReq read;
  EXPECT_EQ(read.unpack(buf), 0);
  EXPECT_EQ(read.RoleID, kRole);
  EXPECT_EQ(read.StartParam->LevelID, 2u);
  VqFileUtil::DeleteFile(path);
  log.Take();
  DebugDecode(bytes);
  EXPECT_EQ(log.Take(), "");
  // Bytes of the same length that can't be unpacked must leave a line in the log, while the good
  // file above leaves none.
  DebugDecode(std::string(bytes.size(), '\xff'));
  const std::string logged = log.Take();
  EXPECT_NE(logged.find("unpack log file faild"), std::string::npos) << logged;
}

}  // namespace
