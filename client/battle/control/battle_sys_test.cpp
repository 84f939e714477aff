#include "client/battle/control/battle_sys.h"

#include <gtest/gtest.h>

#include <functional>
#include <optional>

#include "base/console.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/player_entity.h"
#include "battle/command/input_recording.h"
#include "battle/config/config_set.h"
#include "battle/core/battle.h"
#include "battle/entity/visual_records.h"
#include "battle/files/config_folder.h"
#include "battle/level/battle_level_logic.h"
#include "battle/lut/built_lut.h"
#include "battle/player/battle_player.h"
#include "battle/player/random_build_ctrl.h"
#include "battle/relay/battle_client.h"
#include "client/actor/actor_manager.h"
#include "client/battle/control/battle_core_pre_cache.h"
#include "client/battle/control/battle_net_mgr.h"
#include "client/battle/control/in_put_sys.h"
#include "client/battle/core/battle_native_step_debugger.h"
#include "client/battle/wire/battle_helper.h"
#include "client/effect/effect_sys.h"
#include "config/rows/fashion.h"
#include "config/rows/model.h"
#include "config/tables/test_tables.h"
#include "core/log/test_log.h"
#include "core/time/game_time.h"
#include "engine/frame/clock.h"
#include "engine/frame/frame.h"
#include "engine/scene/scene.h"
#include "features/battle/modes/relay_status.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/event/ICommLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IRelayBattleUI.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/event/game_event.h"
#include "game/event/patient_wait.h"
#include "game/net/owed_answers.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "proto/attribute.h"
#include "proto/battle_check.h"
#include "proto/battle_player.h"
#include "proto/battle_request.h"
#include "proto/battle_run.h"
#include "proto/battle_start.h"
#include "proto/chapter_result.h"
#include "proto/chapter_run.h"
#include "proto/level.h"
#include "proto/login.h"
#include "tools/relay_room/test_relay.h"
#include "ui/window/ui_sys.h"

void InGame_battle_control();

namespace {

constexpr uint64_t kRole = 1001;
constexpr int32_t kChapter = 902;

// A server that opens the second level of the garden, and a player who does nothing.
struct BattleFlow : testing::Test {
  static inline ScriptedConnection& server = *new ScriptedConnection;  // made before GameClient is first used
  BattleSys& sys = BattleSys::Instance();
  BattleCoreSys& core = ShownBattle();
  std::string heard;
  std::pair<double, Delegate<void()>> loading;  // when the window covers the screen, and who waits for that
  std::optional<BattleCore::TestRelay> relay;   // for team battles; stays until the battle was left

  static void SetUpTestSuite() {
    BattleCore::LoadBuiltLut();
    BattleSys::Instance().OnInit();
    ActorManager::Instance().OnInit();
    BattleNetMgr::Instance().Init();
  }
  BattleFlow() {
    BattleNativeStepDebugger::IsOn = true;
    console::SetPrinting(false);
    auto player = MakeRef<PlayerData>();
    player->roleid = kRole;
    SetCurPlayer(player);
    GameEvent::AddListener<&BattleFlow::OnLoading>(ICommUI_Event::ShowLoadingUI, this);
    GameEvent::AddListener<&BattleFlow::OnMainUI>(ICommUI_Event::ShowGameMainUI, this);
    GameEvent::AddListener<&BattleFlow::OnResult>(IBattleUI_Event::ShowBattleResultUI, this);
    GameEvent::AddListener<&BattleFlow::OnDialog>(ICommUI_Event::ShowCommonButtonTipUI, this);
  }
  ~BattleFlow() override {
    sys.LeaveBattle({});
    EXPECT_EQ(BattleNativeStepDebugger::Difference, "");
    GameEvent::RemoveListener<&BattleFlow::OnLoading>(ICommUI_Event::ShowLoadingUI, this);
    GameEvent::RemoveListener<&BattleFlow::OnMainUI>(ICommUI_Event::ShowGameMainUI, this);
    GameEvent::RemoveListener<&BattleFlow::OnResult>(IBattleUI_Event::ShowBattleResultUI, this);
    GameEvent::RemoveListener<&BattleFlow::OnDialog>(ICommUI_Event::ShowCommonButtonTipUI, this);
    SetCurPlayer(nullptr);
  }
  // Plays the loading window: it needs a moment until it covers the screen, and only then the game goes on.
  void OnLoading(Delegate<void()> onLoaded) {
    heard += "loading ";
    loading = {Clock::UnscaledTime() + 0.2, std::move(onLoaded)};
  }
  void OnMainUI(Delegate<void()> onLoaded) {
    heard += "main screen ";
    onLoaded();
  }
  void OnResult(Ref<net::CSNotifyFinChapter>, bool) { heard += sys.HasLeftChapter() ? "last result " : "result "; }
  void OnDialog(Ref<CommonButtonTipUIParam> dialog) {
    heard += dialog->Content + " ";
    dialog->BtnAction[0]();
  }

  void Seconds(float seconds) {
    for (float time = 0; time < seconds; time += 1.0f / 30) {
      Frame::Run(1.0f / 30);
      if (loading.second && Clock::UnscaledTime() >= loading.first) std::exchange(loading.second, {})();
      sys.OnUpdate();
      core.OnUpdate();
      core.OnLateUpdate();
    }
  }
  // The server answers nothing but heartbeats.
  void Silence(int32_t seconds) {
    for (; seconds > 0; --seconds) {
      Frame::Run(1);
      GameTime::StartFrame();
      GameClient::Instance().OnUpdate();
      if (server.Last<net::CSHeatBeatReq>()) server.Reply(MakeRef<net::CSHeatBeatRes>());
      BattleNetMgr::Instance().OnUpdate();
      sys.OnUpdate();
    }
  }
  void OpenStage(bool isTeam = false) {
    TellStage(isTeam);
    Seconds(0.4f);
  }
  void TellStage(
      bool isTeam = false, const std::function<void(net::CSLevelNotifyEnterStage&)>& change = [](auto&) {}) {
    auto stage = MakeRef<net::CSLevelNotifyEnterStage>();
    stage->LevelID = 2;
    stage->MapID = 1;
    stage->RandSeed = 7;
    stage->BattleGID = sys.DataMgr.BattleGID + 1;
    stage->PlayerCnt = 1;
    stage->Chapter->ChapterID = kChapter;
    stage->GamePlayData->StartStage = 1;
    net::CSBattlePlayerData& player = *stage->PlayerData[0]->PlayerBattleData;
    player.RoleID = kRole;
    player.PlayerBaseData->AttrData->Atk = 10;
    player.PlayerBaseData->AttrData->Hp = 100;
    stage->IsHaveRelayRoomInfo = isTeam;
    stage->RelayRoomInfo->RelaySvrHost = "relay";
    stage->RelayRoomInfo->RoomID = 7;
    change(*stage);
    server.Receive(stage);
  }
  // The server keeps him meanwhile.
  static void BreakLine() {
    GameClient::Instance().SetStatus(GameClientStatus::StatusClose);
    OwedAnswers::Instance().OnUpdate();
    GameClient::Instance().SetStatus(GameClientStatus::StatusEnter);
    OwedAnswers::Instance().OnUpdate();
  }
  // The server still has his stage.
  void LogInAnew() {
    GameClient::Instance().SetStatus(GameClientStatus::StatusClose);
    sys.OnUpdate();
    GameClient::Instance().SetStatus(GameClientStatus::StatusEnter);
    OfferStage();
  }
  void OfferStage() {
    auto unfinished = ProtoUtil::New<net::CSNotifyUnFinishLevelData>();
    unfinished->Chapter->ChapterID = kChapter;
    server.Receive(unfinished);
  }
  void TellResult(int32_t chapter = kChapter) {
    auto result = MakeRef<net::CSNotifyFinChapter>();
    result->Chapter->ChapterID = chapter;
    result->IsFinChapter = 1;
    server.Receive(result);
  }
  template <class T>
  void Reply(void (*fill)(T&) = [](T&) {}) {
    auto reply = MakeRef<T>();
    fill(*reply);
    server.Reply(reply);
  }
};

TEST_F(BattleFlow, GoesFromTheOpenedStageToTheMainScreen) {
  OpenStage();
  EXPECT_EQ(sys.CurBattleState(), ClientBattleState::InBattle);
  ASSERT_TRUE(core.GetCurBattlePlayer());
  Seconds(60);
  ASSERT_EQ(sys.CurBattleState(), ClientBattleState::WaitFinStage) << "nobody defended the house";
  const auto request = server.Last<net::CSLevelFinStageReq>();
  ASSERT_TRUE(request);
  EXPECT_EQ(request->IsFin, 1);
  EXPECT_EQ(request->ClientData->StartParam->RandomSeed, 7);
  EXPECT_EQ(request->ClientData->PlayerRunCheckData->IsWin, 0);
  EXPECT_GT(request->ClientData->InputData->DataSize, 0);

  Reply<net::CSLevelFinStageRes>([](auto& reply) { reply.IsFinChapter = 1; });
  TellResult();
  EXPECT_EQ(sys.CurBattleState(), ClientBattleState::EndBattle);
  EXPECT_EQ(heard, "loading result ");
  sys.BackToHome();
  EXPECT_FALSE(sys.IsRunningBattle());
  EXPECT_FALSE(core.CurrentBattle());
  Seconds(0.3f);
  EXPECT_EQ(heard, "loading result loading main screen ");
}

// As the real server does: it plays the battle again with the commands it got, and compares the end.
TEST_F(BattleFlow, WhatTheServerGetsLeadsToTheSameEnd) {
  OpenStage();
  core.MoveItemPlant(1, 0, 12);
  Seconds(60);
  const net::CSLevelFinStageClientData& data = *server.Last<net::CSLevelFinStageReq>()->ClientData;
  std::string bytes;
  for (int32_t i = 0; i < data.InputData->DataSize; ++i) bytes += static_cast<char>(data.InputData->Data[i]);
  ProtoBase::PbReadBuf buf(reinterpret_cast<const uint8_t*>(bytes.data()), data.InputData->DataSize);
  BattleCore::InputCmdDataSet recorded;
  ASSERT_TRUE(recorded.FromSerilizeData(buf));
  TestLog log;
  core.InitBattle(
      BattleHelper::CreateBattleParam(*data.StartParam), data.StartParam->RandomSeed, {},
      {.visitCmdSet = &recorded, .runCheckData = data.PlayerRunCheckData, .Fps = data.StartParam->Fps});
  Seconds(60);
  EXPECT_NE(log.Take().find("check result ret: 0"), std::string::npos);
}

TEST_F(BattleFlow, TheNextStageBeginsWithoutAWayOut) {
  OpenStage();
  sys.StopBattle(false);
  EXPECT_EQ(server.Last<net::CSLevelFinStageReq>()->IsFin, 1);
  Reply<net::CSLevelFinStageRes>();
  EXPECT_TRUE(server.Last<net::CSLevelOpenNextStageReq>());
  EXPECT_EQ(sys.CurBattleState(), ClientBattleState::WaitGoNext);
  Reply<net::CSLevelOpenNextStageRes>();
  const uint32_t before = core.CurFrameId();
  OpenStage();
  EXPECT_EQ(sys.CurBattleState(), ClientBattleState::InBattle);
  EXPECT_LT(core.CurFrameId(), before + 10);
  EXPECT_EQ(heard, "loading ");
}

// A player who waits for a stage that never comes can still leave.
TEST_F(BattleFlow, IsOverOnlyWithItsOwnResult) {
  TellResult();  // the result of a battle that was left before
  OpenStage();
  EXPECT_FALSE(sys.IsOver());
  sys.StopBattle(false);
  Reply<net::CSLevelFinStageRes>();
  Reply<net::CSLevelOpenNextStageRes>();
  EXPECT_FALSE(sys.IsOver());
  TellResult();
  EXPECT_TRUE(sys.IsOver());
}

TEST_F(BattleFlow, WhoHasEndedTheBattleOnAnotherDeviceComesHome) {
  OpenStage();
  sys.StopBattle(false);
  Reply<net::CSLevelFinStageRes>();
  Reply<net::CSLevelOpenNextStageRes>([](auto& reply) { reply.Result->Ret = 1; });
  EXPECT_FALSE(sys.IsRunningBattle());
}

TEST_F(BattleFlow, TheNextStageMayComeBeforeTheAnswerAboutIt) {
  OpenStage();
  sys.StopBattle(false);
  Reply<net::CSLevelFinStageRes>();
  OpenStage();
  Reply<net::CSLevelOpenNextStageRes>();
  EXPECT_EQ(sys.CurBattleState(), ClientBattleState::InBattle);
}

TEST_F(BattleFlow, WhoHasGivenUpLeavesAlsoWhenTheServerRefuses) {
  const auto refuse = [](net::CSLevelFinStageRes& reply) { reply.Result->Ret = 1; };
  OpenStage();
  Seconds(60);
  ASSERT_EQ(server.Last<net::CSLevelFinStageReq>()->IsFin, 1);
  Reply<net::CSLevelFinStageRes>(refuse);
  EXPECT_TRUE(sys.IsRunningBattle()) << "its windows are still there";
  sys.StopBattle(true);
  EXPECT_EQ(server.Last<net::CSLevelFinStageReq>()->IsFin, 1) << "it was fought to its end";
  Reply<net::CSLevelFinStageRes>(refuse);
  EXPECT_FALSE(sys.IsRunningBattle());
}

TEST_F(BattleFlow, WhoGivesUpBetweenTwoStagesGoesHome) {
  const auto accept = [](BattleFlow& flow) { flow.Reply<net::CSLevelFinStageRes>(); };
  const auto open = [](BattleFlow& flow) { flow.Reply<net::CSLevelOpenNextStageRes>(); };
  const auto enter = [](BattleFlow& flow) { flow.OpenStage(); };
  const auto refuse = [](BattleFlow& flow) {
    flow.Reply<net::CSLevelOpenNextStageRes>([](auto& reply) { reply.Result->Ret = 1; });
  };
  const auto comeBack = [](BattleFlow& flow) { flow.LogInAnew(); };
  const auto forget = [](BattleFlow& flow) {
    auto room = MakeRef<net::CSNotifyLevelRoomStatus>();
    room->BattleStatus = static_cast<int32_t>(net::BattleStatus::BATTLE_STATUS_FREE);
    flow.server.Receive(room);
  };
  const auto remember = [](BattleFlow& flow) {
    flow.Reply<net::CSQueryUnFinishLevelRes>([](auto& reply) { reply.HaveUnFinishLevel = 1; });
  };
  using Steps = std::vector<void (*)(BattleFlow&)>;
  const struct {
    const char* name;
    Steps before, after;
  } kCases[] = {
      {"before the result was accepted", {}, {accept}},
      {"before the next stage was promised", {accept}, {open, enter}},
      {"it comes before its promise", {accept}, {enter, open}},
      {"it is refused", {accept}, {refuse}},
      {"it was promised", {accept, open}, {enter}},
      {"the server only knows that it goes on", {}, {forget, remember}},
      {"the line was lost meanwhile", {accept}, {comeBack}},
  };
  for (const auto& each : kCases) {
    SCOPED_TRACE(each.name);
    OpenStage();
    sys.OnBattleEnd();
    for (auto step : each.before) step(*this);
    const size_t sent = server.Sent.size();
    sys.StopBattle(true);
    for (auto step : each.after) step(*this);
    const bool askedOn = std::any_of(
        server.Sent.begin() + static_cast<ptrdiff_t>(sent), server.Sent.end(),
        [](const auto& packet) { return packet->Head->Cmd == net::CSLevelOpenNextStageReq::kCommand; });
    EXPECT_FALSE(sys.IsRunningBattle());
    EXPECT_FALSE(askedOn) << "he asked for another stage";
    EXPECT_EQ(heard.find("战斗结果异常"), heard.npos);
    Seconds(0.5f);
    BattleNetMgr::Instance().StartChapterReq({.id = kChapter});  // now the player asks for this chapter himself
  }
}

// Only a stage with a loading window takes some frames.
TEST_F(BattleFlow, WhoGivesUpWhileHisStageLoadsGoesHome) {
  TellStage();
  Seconds(0.1f);
  EXPECT_EQ(sys.CurBattleState(), ClientBattleState::Loading);
  sys.StopBattle(true);
  Seconds(0.5f);
  EXPECT_FALSE(sys.IsRunningBattle());
  EXPECT_FALSE(server.Last<net::CSLevelFinStageReq>()) << "he hasn't fought";
  EXPECT_FALSE(server.Last<net::CSLevelOpenNextStageReq>());
  EXPECT_EQ(heard, "loading loading main screen ");
}

TEST_F(BattleFlow, WhoHasLeftHisTeamComesBackOnlyForANewBattle) {
  relay.emplace(std::vector{kRole});
  const auto openForTwo = [&](int32_t number) {
    TellStage(true, [=](auto& stage) { stage.PlayerCnt = 2, stage.Stage = number; });
    Seconds(0.4f);
  };
  openForTwo(1);
  sys.OnBattleEnd();
  Reply<net::CSLevelFinStageRes>();
  sys.StopBattle(true);
  ASSERT_FALSE(sys.IsRunningBattle());
  openForTwo(2);
  EXPECT_FALSE(sys.IsRunningBattle()) << "he has given up";
  openForTwo(1);
  EXPECT_TRUE(sys.IsRunningBattle()) << "his captain calls him";
}

// Without the surrender a tower would lead on to its next floor.
TEST_F(BattleFlow, TheResultKnowsWhetherHeHasGivenUp) {
  OpenStage();
  sys.OnBattleEnd();
  sys.StopBattle(true);
  TellResult();
  EXPECT_EQ(heard, "loading last result ");
  EXPECT_FALSE(sys.HasLeftChapter()) << "what follows is a new decision";
}

TEST_F(BattleFlow, ALateAnswerIsAskedForAgain) {
  OpenStage();
  sys.StopBattle(false);
  const size_t sent = server.Sent.size();
  Seconds(4);
  EXPECT_EQ(server.Sent.size(), sent);
  Seconds(2);
  EXPECT_EQ(server.Sent.size(), sent + 1);
  // The game no longer waits for the first request's answer, and the line may have been lost meanwhile.
  for (int32_t i = 0; i < 30 || !server.Last<net::CSLevelFinStageReq>(); ++i) {
    Seconds(0.5f);
    GameClient::Instance().OnUpdate();
  }
  Reply<net::CSLevelFinStageRes>();
  ASSERT_TRUE(server.Last<net::CSLevelOpenNextStageReq>());
  Reply<net::CSLevelOpenNextStageRes>();
  const size_t answered = server.Sent.size();
  Seconds(6);
  EXPECT_EQ(server.Sent.size(), answered);
}

TEST_F(BattleFlow, WhoCameBackFromALogoutSeesNoResultOfTheOldBattle) {
  OpenStage();
  sys.OnRoleLogout();
  sys.LeaveBattle({});
  heard.clear();
  OpenStage();
  EXPECT_EQ(heard, "loading ");
  EXPECT_EQ(sys.CurBattleState(), ClientBattleState::InBattle);
}

TEST_F(BattleFlow, TheNextPlayerAsksForNoResultOfTheLastOne) {
  OpenStage();
  sys.StopBattle(false);
  sys.LeaveBattle({});
  auto other = MakeRef<PlayerData>();
  other->roleid = kRole + 1;
  const Ref<PlayerData> first = CurPlayer();
  SetCurPlayer(other);
  const size_t sent = server.Sent.size();
  Seconds(6);
  EXPECT_EQ(server.Sent.size(), sent);
  BattleNetMgr::Instance().StartChapterReq({.id = kChapter});
  Seconds(6);
  EXPECT_EQ(server.Sent.size(), sent + 1) << "also not with his first battle";
  SetCurPlayer(first);
  Seconds(1);
  EXPECT_TRUE(server.Last<net::CSLevelFinStageReq>()) << "the last one is back";
}

TEST_F(BattleFlow, WhoFightsLosesNothingThoughTheServerTellsEverythingTwice) {
  OpenStage();
  Seconds(2);
  const uint32_t before = core.CurFrameId();
  const auto tellAgain = [this] {
    TellStage(false, [this](auto& stage) { stage.BattleGID = sys.DataMgr.BattleGID; });
  };
  tellAgain();
  OfferStage();
  EXPECT_TRUE(server.Last<net::CSContinueChapterReq>()) << "the offer is answered";
  tellAgain();
  Seconds(0.5f);
  EXPECT_GT(core.CurFrameId(), before);
  GameClient::Instance().SetStatus(GameClientStatus::StatusClose);
  sys.OnUpdate();
  GameClient::Instance().SetStatus(GameClientStatus::StatusEnter);
  GameEvent::Get<ICommLogicEvent>().OnRoleResumed();
  OfferStage();
  tellAgain();
  Seconds(0.5f);
  EXPECT_GT(core.CurFrameId(), before) << "the server isn't sure whether he has got his stage";
  TellStage();
  Seconds(0.5f);
  EXPECT_LT(core.CurFrameId(), before) << "the server has begun another battle";
}

// He has tapped twice, for the first answer was late, and each tap brings a battle.
TEST_F(BattleFlow, WhatHePaysForOutlivesTheAnswerToHisSecondTap) {
  constexpr BattlePayments::Purchase kRevival{BattlePayments::Paid::Revival, kChapter, 1};
  for (int32_t taps = 0; taps < 2; ++taps) BattleNetMgr::Instance().StartChapterReq({.id = kChapter});
  OpenStage();
  Talk().Payments().OnPaid(kRevival);
  OpenStage();
  Reply<net::CSStartChapterRes>();
  EXPECT_TRUE(sys.Offers.IsDue(BattleOffers::Paid::Revival));
  BattleNetMgr::Instance().StartChapterReq({.id = kChapter});
  OpenStage();
  EXPECT_FALSE(sys.Offers.IsDue(BattleOffers::Paid::Revival)) << "that is a new battle";
}

TEST_F(BattleFlow, ABattleThatDoesntBeginTakesNothingFromTheOneBefore) {
  constexpr BattlePayments::Purchase kRevival{BattlePayments::Paid::Revival, kChapter, 1};
  OpenStage();
  sys.StopBattle(false);
  sys.LeaveBattle({});
  Talk().Payments().OnPaid(kRevival);
  GameClient::Instance().SetStatus(GameClientStatus::StatusClose);
  BattleNetMgr::Instance().StartChapterReq({.id = kChapter});
  Seconds(6);
  GameClient::Instance().SetStatus(GameClientStatus::StatusEnter);
  Seconds(1);
  EXPECT_TRUE(server.Last<net::CSLevelFinStageReq>()) << "the result is told";
  EXPECT_TRUE(Talk().Payments().IsDue(kRevival));
  BattleNetMgr::Instance().StartChapterReq({.id = kChapter});
  Reply<net::CSStartChapterRes>();
  EXPECT_FALSE(Talk().Payments().IsDue(kRevival));
}

TEST_F(BattleFlow, WhoLogsInAgainHearsWhatBecameOfHisBattle) {
  OpenStage();
  sys.StopBattle(true);
  sys.LeaveBattle({});
  BattleNetMgr::Instance().OnRoleLogout();
  LogInAnew();
  const size_t sent = server.Sent.size();
  Seconds(1);
  EXPECT_EQ(server.Sent.size(), sent + 1);
  Reply<net::CSLevelFinStageRes>([](auto& reply) { reply.IsFinChapter = 1; });
  TellResult();
  EXPECT_EQ(heard, "loading result ");
}

TEST_F(BattleFlow, WhoLagsBehindHisTeamLeavesTheRelayWithTheResult) {
  relay.emplace(std::vector{kRole});
  OpenStage(true);
  ASSERT_NE(core.ClientStatus(), BattleCore::BattleClientStatus::StatusInit);
  TellResult();
  EXPECT_EQ(core.ClientStatus(), BattleCore::BattleClientStatus::StatusInit);
  Seconds(5);
  EXPECT_EQ(heard, "loading result ");
}

// His partner has ended it. Nothing may begin, or stay, above what he reads.
TEST_F(BattleFlow, WhoStillLoadsAStageSeesTheResultOfItsChapter) {
  const EventLink link = GameEvent::AddListener(ICommUI_Event::OnLoadFinish,
                                                Delegate<void()>::Fn(this, [this] { heard += "uncovered "; }));
  const struct {
    const char* name;
    std::vector<uint64_t> team;
    float seconds;
  } kCases[] = {{"the screen isn't covered yet", {kRole}, 0.1f},
                {"it loads", {kRole}, 0.3f},
                {"it waits for others", {kRole, kRole + 1}, 1}};
  for (const auto& each : kCases) {
    SCOPED_TRACE(each.name);
    heard.clear();
    relay.emplace(each.team);
    TellStage(true);
    Seconds(each.seconds);
    TellResult();
    Seconds(1);
    EXPECT_TRUE(heard.starts_with("loading uncovered result ")) << heard;
    EXPECT_EQ(sys.CurBattleState(), ClientBattleState::EndBattle);
    sys.BackToHome();
    Seconds(0.3f);
    EXPECT_TRUE(heard.ends_with("loading main screen uncovered ")) << heard;
  }
  GameEvent::RemoveListener(link);
}

TEST_F(BattleFlow, TheResultOfAnotherChapterEndsNothingThatLoads) {
  for (const bool isLate : {false, true}) {
    SCOPED_TRACE(isLate);
    relay.emplace(std::vector{kRole});
    relay->IsLate = isLate;
    TellStage(true);
    Seconds(0.1f);
    TellResult(kChapter - 1);
    relay->IsLate = false;
    Seconds(1);
    EXPECT_EQ(sys.CurBattleState(), ClientBattleState::InBattle);
    sys.LeaveBattle({});
  }
}

TEST_F(BattleFlow, ARelayThatAnswersLateDoesntBeginTheStageThatCameSince) {
  relay.emplace(std::vector{kRole});
  relay->IsLate = true;
  OpenStage(true);
  OpenStage();
  relay->IsLate = false;
  Seconds(0.5f);
  EXPECT_EQ(sys.CurBattleState(), ClientBattleState::InBattle);
  EXPECT_FALSE(core.IsInRelayBattle());
}

TEST_F(BattleFlow, ATeamGoesThroughItsStagesOverASlowRelay) {
  BattleNativeStepDebugger::IsOn = false;  // it would report what this test changes without a command
  relay.emplace(std::vector{kRole});
  OpenStage(true);
  ASSERT_EQ(sys.CurBattleState(), ClientBattleState::InBattle);
  core.Logic()->BattleFinish(true);
  relay->Tick();
  Seconds(0.1f);
  ASSERT_EQ(sys.CurBattleState(), ClientBattleState::WaitFinStage);

  relay->IsLate = true;
  OpenStage(true);
  relay->IsLate = false;
  OpenStage(true);  // a second stage, before the first one has begun
  ASSERT_EQ(sys.CurBattleState(), ClientBattleState::InBattle);
  relay->Tick();
  Seconds(0.1f);
  EXPECT_GT(core.CurFrameId(), 0u);
  EXPECT_FALSE(core.IsCurrBattleFinish());

  sys.StopBattle(true);
  EXPECT_EQ(server.Last<net::CSLevelFinStageReq>()->IsFin, 0);
  Seconds(0.1f);
  EXPECT_EQ(heard, "loading ");
}

TEST_F(BattleFlow, ATeamSeesItsBattleOnceEverybodyIsReady) {
  relay.emplace(std::vector{kRole, kRole + 1});
  int32_t loaded = 0;
  const EventLink link =
      GameEvent::AddListener(ICommUI_Event::OnLoadFinish, Delegate<void()>::Fn(this, [&loaded] { ++loaded; }));
  OpenStage(true);
  Seconds(1);
  EXPECT_EQ(loaded, 0);
  relay->SetReady(2);
  Seconds(0.5f);
  EXPECT_EQ(loaded, 1);
  GameEvent::RemoveListener(link);
}

void WatchTheRelay() {
  static RelayBattleUIController* status = nullptr;
  if (!status) (status = new RelayBattleUIController)->RegUIMessage();
}

// He reads it below the loading window and on it. Whatever ends the wait ends the text.
TEST_F(BattleFlow, WhoWaitsForHisPartnerReadsIt) {
  BattleNativeStepDebugger::IsOn = false;  // it would report what this test changes without a command
  WatchTheRelay();
  const std::string others = "等待其他玩家……";
  std::string tip, ofLoading;
  const EventLink links[] = {
      GameEvent::AddListener(IBattleUI_Event::ShowBattleTipsUI,
                             Delegate<void(int32_t, float, const std::string&)>::Fn(
                                 this, [&](int32_t, float, const std::string& text) { tip = text; })),
      GameEvent::AddListener(IBattleUI_Event::CloseBattleTipsUI, Delegate<void()>::Fn(this, [&] { tip.clear(); })),
      GameEvent::AddListener(
          ICommUI_Event::UpdateLoadingUITips,
          Delegate<void(const std::string&)>::Fn(this, [&](const std::string& text) { ofLoading = text; }))};
  const struct {
    const char* name;
    void (*end)(BattleFlow&);
  } kEnds[] = {
      {"the result", [](BattleFlow& flow) { flow.TellResult(); }},
      {"the next stage", [](BattleFlow& flow) { flow.TellStage(true); }},
      {"a refusal",
       [](BattleFlow& flow) {
         flow.Reply<net::CSLevelFinStageRes>([](auto& reply) { reply.Result->Ret = 1; });
         flow.Seconds(0.1f);
       }},
      {"he waits for his own line",
       [](BattleFlow& flow) {
         GameClient::Instance().SetStatus(GameClientStatus::StatusClose);
         flow.Seconds(0.1f);
         GameClient::Instance().SetStatus(GameClientStatus::StatusEnter);
       }},
      {"he logs out", [](BattleFlow& flow) { flow.sys.OnRoleLogout(); }},
      {"he gives up", [](BattleFlow& flow) { flow.sys.StopBattle(true); }},
  };
  for (const auto& each : kEnds) {
    SCOPED_TRACE(each.name);
    relay.emplace(std::vector{kRole, kRole + 1});
    OpenStage(true);
    Seconds(3);
    EXPECT_EQ(tip, others) << "the partner loads";
    EXPECT_EQ(ofLoading, others);
    relay->SetReady(2);
    Seconds(0.5f);
    EXPECT_EQ(tip, "");
    EXPECT_NE(ofLoading, others);

    core.Logic()->BattleFinish(true);
    relay->Tick();
    Seconds(1);
    EXPECT_EQ(tip, "") << "the server answers soon";
    Seconds(2);
    EXPECT_EQ(tip, others) << "the partner still fights";
    each.end(*this);
    EXPECT_EQ(tip, "");
    sys.LeaveBattle({});
  }
  for (const EventLink& link : links) GameEvent::RemoveListener(link);
}

TEST_F(BattleFlow, NothingCoversTheTextThatTellsWhyAStageDoesntBegin) {
  relay.emplace(std::vector{kRole});
  const EventLink link = GameEvent::AddListener(ICommUI_Event::OnLoadFinish,
                                                Delegate<void()>::Fn(this, [this] { heard += "uncovered "; }));
  TellStage(true);
  Seconds(0.1f);
  relay->LoginError = 77;
  TellStage(true);  // a second stage, while the first one's loading window is still closing over the screen
  Seconds(0.1f);
  EXPECT_TRUE(heard.starts_with("loading uncovered id:77 ")) << heard;
  GameEvent::RemoveListener(link);
}

TEST_F(BattleFlow, ATeamComesBackToARelayThatWasSilentForLong) {
  WatchTheRelay();
  relay.emplace(std::vector{kRole});
  OpenStage(true);
  relay->IsSilent = true;
  Seconds(10);
  const uint32_t before = core.CurFrameId();
  relay->IsSilent = false;
  for (int32_t i = 0; i < 90; ++i) {
    relay->Tick();
    Seconds(1.0f / 15);
  }
  EXPECT_GT(core.CurFrameId(), before + 30);
}

TEST_F(BattleFlow, ARevivalThatTheRelayHasLostIsToldAgain) {
  BattleNativeStepDebugger::IsOn = false;  // it would report what this test changes without a command
  relay.emplace(std::vector{kRole});
  OpenStage(true);
  const auto play = [&] {
    for (int32_t i = 0; i < 60; ++i) {
      relay->Tick();
      Seconds(1.0f / 15);
    }
  };
  play();
  const BattleCore::BattlePlayer& player = *core.GetCurBattlePlayer();
  player.MainPlayerEntity()->Data->SetHP(0, false);
  ASSERT_TRUE(player.IsWaitingRevive());
  relay->HasNetwork = false;
  sys.Offers.TryRelive(1);
  Seconds(0.5f);
  relay->HasNetwork = true;
  play();
  EXPECT_TRUE(core.CurrentBattle()->IsBattleWin) << "who is revived wins this level";
}

TEST_F(BattleFlow, WhatATeamsBattleOffersWithoutThePlayerWaitsUntilHeIsBack) {
  BattleNativeStepDebugger::IsOn = false;  // it would report what this test changes without a command
  std::string offered;
  const EventLink links[] = {
      GameEvent::AddListener(IBattleUI_Event::ShowReliveUI,
                             Delegate<void()>::Fn(this, [&offered] { offered += "revival "; })),
      GameEvent::AddListener(IBattleLogicEvent_Event::OnDropSkillBox,
                             Delegate<void(const BattleCore::RandomBuildNormalData*)>::Fn(
                                 this, [&offered](auto*) { offered += "box "; }))};
  const auto play = [&](int32_t frames) {
    for (; frames > 0; --frames) {
      relay->Tick();
      Seconds(1.0f / 15);
    }
  };
  const auto beAway = [&] {
    for (int32_t i = 0; i < 150; ++i) relay->Tick();
    Seconds(1.0f / 30);
  };
  for (const bool isOver : {false, true}) {
    relay.emplace(std::vector{kRole});
    TellStage(true, [](auto& stage) { stage.LevelID = 20011; });
    Seconds(0.4f);
    play(15);
    BattleCore::BattlePlayer& player = *core.GetCurBattlePlayer();
    player.m_randomBuildCtrl->LearnDropSkillBox(1, nullptr);
    beAway();
    player.MainPlayerEntity()->Data->SetHP(0, false);
    play(1);
    ASSERT_TRUE(core.IsTraceReadyStatus());
    EXPECT_EQ(offered, "");
    if (isOver) TellResult(sys.DataMgr.LevelBaseCfg->ChapterID);
    play(30);
    beAway();  // he isn't asked again
    play(30);
    EXPECT_EQ(std::exchange(offered, ""), isOver ? "" : "revival box ");
    sys.LeaveBattle({});
  }
  for (const EventLink& link : links) GameEvent::RemoveListener(link);
}

TEST_F(BattleFlow, NobodyPaysForARevivalThatOnlyEndsTheBattle) {
  BattleNativeStepDebugger::IsOn = false;  // it would report what this test changes without a command
  constexpr int32_t kUsual = 2, kBossOfLeague = 110011, kLastOfLeague = 110012, kBossOfAll = 80011, kBoss = 50011;
  int32_t offers = 0;
  const EventLink link =
      GameEvent::AddListener(IBattleUI_Event::ShowReliveUI, Delegate<void()>::Fn(this, [&offers] { ++offers; }));
  for (int32_t level : {kUsual, kBossOfLeague, kLastOfLeague, kBossOfAll, kBoss}) {
    TellStage(false, [level](auto& stage) { stage.LevelID = level; });
    Seconds(0.4f);
    offers = 0;
    sys.Offers.ShowReliveUI();
    const bool goesOn = level == kUsual || level == kBossOfLeague;
    EXPECT_EQ(offers, goesOn) << level;
  }
  core.GetCurBattlePlayer()->MainPlayerEntity()->Data->SetHP(0, false);
  Seconds(1);
  EXPECT_EQ(offers, 0);
  EXPECT_TRUE(core.IsCurrBattleFinish() && !core.CurrentBattle()->IsBattleWin) << "he has lost without a question";
  GameEvent::RemoveListener(link);
}

TEST_F(BattleFlow, SkillsAreOfferedOnceThePlayerHasDroppedWhatHeDrags) {
  BattleNativeStepDebugger::IsOn = false;  // it would report what this test changes without a command
  int32_t offers = 0;
  const EventLink link = GameEvent::AddListener(
      IBattleUI_Event::ShowRandomSkillUI,
      Delegate<void(const BattleCore::RandomBuildNormalData*)>::Fn(this, [&offers](auto*) { ++offers; }));
  OpenStage();
  sys.Offers.SetPlayerIsCtrlMerge(true);
  core.GetCurBattlePlayer()->AddExp(6);
  Seconds(2);
  EXPECT_EQ(offers, 0);
  sys.Offers.SetPlayerIsCtrlMerge(false);
  Seconds(1);
  EXPECT_EQ(offers, 1);
  GameEvent::RemoveListener(link);
}

TEST_F(BattleFlow, SkillsThatTheLastStageHasLeftAreOfferedSoon) {
  int32_t offers = 0;
  const EventLink link = GameEvent::AddListener(
      IBattleUI_Event::ShowRandomSkillUI,
      Delegate<void(const BattleCore::RandomBuildNormalData*)>::Fn(this, [&offers](auto*) { ++offers; }));
  TellStage(false, [](auto& stage) {
    net::CSLevelActorRunData& left = *stage.PlayerData[0]->PlayerBattleData->PlayerRunData;
    left.CacheSkillCnt = 1;
    left.BattleCacheSkill[0]->PlayerID = kRole;
    left.BattleCacheSkill[0]->GID = left.BattleCacheSkill[0]->SelectSkillType = 1;
    left.BattleCacheSkill[0]->BoxLibId = 1;
  });
  Seconds(6);
  EXPECT_EQ(offers, 1);
  GameEvent::RemoveListener(link);
}

TEST_F(BattleFlow, TheFallenOfATeamAreOfferedSkillsToo) {
  BattleNativeStepDebugger::IsOn = false;  // it would report what this test changes without a command
  int32_t boxes = 0;
  const EventLink link = GameEvent::AddListener(
      IBattleLogicEvent_Event::OnDropSkillBox,
      Delegate<void(const BattleCore::RandomBuildNormalData*)>::Fn(this, [&boxes](auto*) { ++boxes; }));
  TellStage(false, [](auto& stage) { stage.LevelID = 20011; });
  Seconds(0.4f);
  BattleCore::BattlePlayer& player = *core.GetCurBattlePlayer();
  sys.Offers.SetPlayerIsCtrlMerge(true);
  player.m_randomBuildCtrl->LearnDropSkillBox(1, nullptr);
  player.MainPlayerEntity()->Data->SetHP(0, false);
  Seconds(2);
  EXPECT_EQ(boxes, 0);
  sys.Offers.SetPlayerIsCtrlMerge(false);
  Seconds(1);
  EXPECT_EQ(boxes, 1);
  GameEvent::RemoveListener(link);
}

TEST_F(BattleFlow, WhoLogsOutWhileTheRelayConnectsIsInNoBattle) {
  relay.emplace(std::vector{kRole});
  relay->IsLate = true;
  OpenStage(true);
  sys.OnRoleLogout();
  relay->IsLate = false;
  Seconds(0.5f);
  EXPECT_FALSE(sys.IsRunningBattle());
  EXPECT_EQ(heard, "");
}

// The window that shows the state of the relay line closes when the line is given up, so that has to come first.
TEST_F(BattleFlow, TheLineIsGivenUpBeforeTheWayHomeBegins) {
  const EventLink link = GameEvent::AddListener(IRelayBattleUI_Event::Reset,
                                                Delegate<void()>::Fn(this, [this] { heard += "line closed "; }));
  relay.emplace(std::vector{kRole});
  OpenStage(true);
  sys.BackToHome();
  Seconds(0.3f);
  EXPECT_TRUE(heard.ends_with("line closed loading main screen ")) << heard;
  GameEvent::RemoveListener(link);
}

TEST_F(BattleFlow, WhatCanNeitherBeginNorGoOnLeadsHome) {
  const struct {
    const char* name;
    void (*fail)(BattleFlow&);
    const char* heard;
  } kCases[] = {
      {"the relay refuses the first stage",
       [](BattleFlow& flow) {
         flow.relay.emplace(std::vector{kRole});
         flow.relay->LoginError = 77;
         flow.OpenStage(true);
       },
       "id:77 loading main screen "},
      {"a stage without a relay comes while another one loads",
       [](BattleFlow& flow) {
         flow.TellStage();
         flow.TellStage(true, [](auto& stage) { stage.RelayRoomInfo->RelaySvrHost = ""; });
       },
       "loading 连接战斗服务器超时 loading main screen "},
      {"a window of the battle can't be made",
       [](BattleFlow& flow) {
         const EventLink link = GameEvent::AddListener(
             IBattleUI_Event::ShowBattleHpBarRootUI,
             Delegate<void()>::Fn(&flow, [] { throw std::runtime_error("no such layout"); }));
         flow.OpenStage();
         GameEvent::RemoveListener(link);
       },
       "loading 战斗结果异常，请重新进入 loading main screen "},
      {"an error has ended the battle",
       [](BattleFlow& flow) {
         flow.OpenStage();
         flow.core.CurrentBattle()->MarkBroken("test", GameError("broken"));
         flow.Seconds(0.1f);
       },
       "loading 战斗结果异常，请重新进入 loading main screen "},
      {"its record can't be sent",
       [](BattleFlow& flow) {
         flow.OpenStage();
         flow.core.CurrentBattle()->MarkBroken("test", GameError("broken"));
         flow.sys.StopBattle(true);
       },
       "loading 战斗结果异常，请重新进入 loading main screen "},
  };
  for (const auto& each : kCases) {
    SCOPED_TRACE(each.name);
    heard.clear();
    each.fail(*this);
    Seconds(0.3f);
    EXPECT_EQ(heard, each.heard);
    EXPECT_FALSE(sys.IsRunningBattle());
  }
}

TEST_F(BattleFlow, TheServerDecidesWhenBothDisagree) {
  const struct {
    const char* name;
    int32_t chapter;
    net::BattleStatus status;
    bool isWaiting;    // whether the client waits for the stage's end
    uint16_t request;  // what the client sends next
    bool isStillRunning;
  } kCases[] = {
      {"another chapter", 9, net::BattleStatus::BATTLE_STATUS_START_STAGE, false, 0, false},
      {"the server is elsewhere in the same chapter", kChapter, net::BattleStatus::BATTLE_STATUS_FIN_STAGE, false,
       net::CSForceEnterStageReq::kCommand, true},
      {"it has ended the stage", kChapter, net::BattleStatus::BATTLE_STATUS_FIN_STAGE, true,
       net::CSLevelOpenNextStageReq::kCommand, true},
      {"it has forgotten the battle", kChapter, net::BattleStatus::BATTLE_STATUS_FREE, true,
       net::CSQueryUnFinishLevelReq::kCommand, true},
  };
  for (const auto& each : kCases) {
    SCOPED_TRACE(each.name);
    OpenStage();
    if (each.isWaiting) sys.StopBattle(false);
    const size_t before = server.Sent.size();
    auto room = MakeRef<net::CSNotifyLevelRoomStatus>();
    room->Chapter->ChapterID = each.chapter;
    room->BattleStatus = static_cast<int32_t>(each.status);
    server.Receive(room);
    EXPECT_EQ(server.Sent.size() > before ? server.Sent.back()->Head->Cmd : 0, each.request);
    EXPECT_EQ(sys.IsRunningBattle(), each.isStillRunning);
    sys.LeaveBattle({});
  }
}

// The next stage begins while its message is handled, so what follows in the same packet finds him in it.
TEST_F(BattleFlow, WhatTheServerToldOfHisRoomBeforeAStageBeganDoesNotBeginItAnew) {
  OpenStage();
  sys.OnBattleEnd();
  Reply<net::CSLevelFinStageRes>();
  TellStage(false, [](auto& stage) { stage.Stage = 2; });
  EXPECT_EQ(sys.CurBattleState(), ClientBattleState::InBattle);
  const size_t sent = server.Sent.size();
  auto room = MakeRef<net::CSNotifyLevelRoomStatus>();
  room->Chapter->ChapterID = kChapter;
  room->BattleStatus = static_cast<int32_t>(net::BattleStatus::BATTLE_STATUS_START_STAGE);
  server.Receive(room);
  EXPECT_EQ(server.Sent.size(), sent);
  Seconds(0.1f);
  server.Receive(room);
  EXPECT_TRUE(server.Last<net::CSForceEnterStageReq>());
}

TEST_F(BattleFlow, WithoutAnAnswerAboutTheBattleItsResultIsSentOn) {
  OpenStage();
  sys.StopBattle(false);
  auto room = MakeRef<net::CSNotifyLevelRoomStatus>();
  room->BattleStatus = static_cast<int32_t>(net::BattleStatus::BATTLE_STATUS_FREE);
  server.Receive(room);
  Reply<net::CSQueryUnFinishLevelRes>([](auto& reply) { reply.Result->Ret = 1; });
  Seconds(6);
  EXPECT_TRUE(server.Last<net::CSLevelFinStageReq>());
}

// Also, a late refusal mustn't throw the player out of the stage that has begun meanwhile.
TEST_F(BattleFlow, ALostRequestToGoOnIsSentAgainWhenTheLineIsBack) {
  OpenStage();
  LogInAnew();
  const size_t sent = server.Sent.size();
  BreakLine();
  ASSERT_EQ(server.Sent.size(), sent + 1);
  EXPECT_TRUE(server.Last<net::CSContinueChapterReq>());
  OpenStage();
  Reply<net::CSContinueChapterRes>([](auto& reply) { reply.Result->Ret = 1; });
  EXPECT_TRUE(sys.IsRunningBattle());
  const size_t answered = server.Sent.size();
  BreakLine();
  EXPECT_EQ(server.Sent.size(), answered);
}

TEST_F(BattleFlow, IsOfferedOnTheMainScreenWhenTheServerCannotGoOnWithIt) {
  OpenStage();
  LogInAnew();
  EXPECT_TRUE(sys.IsRunningBattle());
  Reply<net::CSContinueChapterRes>([](auto& reply) { reply.Result->Ret = 1; });
  EXPECT_FALSE(sys.IsRunningBattle());
}

TEST_F(BattleFlow, WhoDoesntWantToGoOnStaysAtHomeAlsoWhenTheStageComesLate) {
  Talk().DontWant(0);  // the player had left the chapter before the program was started
  BattleNetMgr::Instance().ContinueChapterReq(nullptr);
  BattleNetMgr::Instance().RefuseContinueChapterReq(kChapter);
  OpenStage();
  EXPECT_FALSE(sys.IsRunningBattle());
  BattleNetMgr::Instance().StartChapterReq({.id = kChapter});
  OpenStage();
  EXPECT_TRUE(sys.IsRunningBattle());
}

// The line broke before the server had heard how the stage ended.
TEST_F(BattleFlow, WhatHasEndedIsFoughtAgainOnlyWhenItsResultIsRefused) {
  const auto refuseToGoOn = [](net::CSContinueChapterRes& reply) { reply.Result->Ret = 1; };
  OpenStage();
  sys.OnBattleEnd();
  const uint32_t echo = server.Sent.back()->Head->Echo;
  LogInAnew();
  ASSERT_TRUE(server.Last<net::CSLevelFinStageReq>());
  EXPECT_EQ(server.Sent.back()->Head->Echo, echo);
  Reply<net::CSLevelFinStageRes>([](auto& reply) { reply.Result->Ret = 1; });
  ASSERT_TRUE(server.Last<net::CSContinueChapterReq>());
  TellResult();
  Reply<net::CSContinueChapterRes>(refuseToGoOn);
  EXPECT_TRUE(sys.IsRunningBattle()) << "he reads its result";
}

TEST_F(BattleFlow, NothingMoreHappensToWhoHasGivenUp) {
  OpenStage();
  const uint32_t before = core.CurFrameId();
  Seconds(1);
  ASSERT_GT(core.CurFrameId(), before);
  sys.StopBattle(true);
  const uint32_t last = core.CurFrameId();
  Seconds(1);
  EXPECT_EQ(core.CurFrameId(), last);
}

struct WaitingPlayer : BattleFlow {
  WaitingPlayer() {
    GameEvent::AddListener<&WaitingPlayer::OnWait>(ICommUI_Event::ShowWaitUI, this);
    GameEvent::AddListener<&WaitingPlayer::OnWaitEnd>(ICommUI_Event::FinWaitUI, this);
  }
  ~WaitingPlayer() override {
    GameEvent::RemoveListener<&WaitingPlayer::OnWait>(ICommUI_Event::ShowWaitUI, this);
    GameEvent::RemoveListener<&WaitingPlayer::OnWaitEnd>(ICommUI_Event::FinWaitUI, this);
  }
  void OnWait(uint32_t id) { seesIt = seesIt || id == kPatientWait; }
  void OnWaitEnd(uint32_t id) { seesIt = seesIt && id != kPatientWait && id != 0; }  // 0 ends all

  bool seesIt = false;
};

TEST_F(WaitingPlayer, SeesThatHisResultIsOnItsWayWhenHeHasGivenUp) {
  OpenStage();
  Seconds(0.1f);
  EXPECT_FALSE(seesIt);
  sys.StopBattle(true);
  Seconds(0.1f);
  EXPECT_TRUE(seesIt);
  Reply<net::CSLevelFinStageRes>([](auto& reply) { reply.IsFinChapter = 1; });
  Seconds(0.1f);
  EXPECT_TRUE(seesIt) << "the result isn't there yet";
  TellResult();
  Seconds(0.1f);
  EXPECT_FALSE(seesIt);
}

TEST_F(WaitingPlayer, SeesThatTheRelayConnectsAlsoWhenTheLineToTheServerBreaks) {
  relay.emplace(std::vector{kRole});
  relay->IsLate = true;
  TellStage(true);
  EXPECT_TRUE(seesIt);
  GameEvent::Get<ICommUI>().FinWaitUI(0);  // as when the line breaks
  Seconds(0.1f);
  EXPECT_TRUE(seesIt);
  relay->IsLate = false;
  Seconds(0.1f);
  EXPECT_FALSE(seesIt);
}

TEST_F(BattleFlow, WhoHasGivenUpGoesHomeThoughTheServerIsSilent) {
  OpenStage();
  sys.StopBattle(true);
  Silence(15);
  EXPECT_FALSE(sys.IsRunningBattle());
  const auto told = [] {
    return std::ranges::count_if(
        server.Sent, [](const auto& packet) { return packet->Head->Cmd == net::CSLevelFinStageReq::kCommand; });
  };
  const auto before = told();
  Silence(15);
  EXPECT_GT(told(), before);
}

TEST_F(BattleFlow, HisResultComesOnceThoughTheLineBreaksAfterTheYes) {
  const auto accept = [this] { Reply<net::CSLevelFinStageRes>([](auto& reply) { reply.IsFinChapter = 1; }); };
  for (const bool hasGivenUp : {false, true}) {
    heard.clear();
    OpenStage();
    sys.StopBattle(hasGivenUp);
    accept();
    const size_t sent = server.Sent.size();
    Seconds(6);
    ASSERT_EQ(server.Sent.size(), sent) << "it is on its way";
    GameClient::Instance().SetStatus(GameClientStatus::StatusClose);
    sys.OnUpdate();
    GameClient::Instance().SetStatus(GameClientStatus::StatusEnter);
    Seconds(1);
    ASSERT_EQ(server.Sent.size(), sent + 1);
    ASSERT_TRUE(server.Last<net::CSLevelFinStageReq>());
    for (int32_t copies = 0; copies < 2; ++copies) {
      accept();
      TellResult();
    }
    sys.BackToHome();
    TellResult();
    EXPECT_EQ(heard, hasGivenUp ? "loading last result loading " : "loading result loading ");
    Seconds(6);
    EXPECT_EQ(server.Sent.size(), sent + 1);
  }
}

TEST_F(BattleFlow, WhatIsPaidForIsGivenThoughTheAnswerIsLate) {
  OpenStage();
  std::string answers;
  BattleNetMgr::Instance().ReliveReq(
      1, 1, false, {[] { return 100; }, 30},
      Delegate<void(bool)>::Fn(this, [&](bool isPaid) { answers += isPaid ? "+" : "-"; }));
  const uint32_t number = server.Sent.back()->Head->Echo;
  Silence(12);
  EXPECT_EQ(answers, "");
  const auto reply = ProtoUtil::BuildCSMsg(net::CSLevelReliveRes::kCommand);
  reply->Head->Echo = number;
  server.Receive(reply);
  EXPECT_EQ(answers, "+");
  EXPECT_TRUE(sys.Offers.IsDue(BattleOffers::Paid::Revival));
  sys.Offers.ForgetPaid();
}

TEST_F(BattleFlow, ALateAnswerEndsNoLaterRequest) {
  const auto answer = [](int32_t command, uint32_t number) {
    const auto packet = ProtoUtil::BuildCSMsg(command);
    packet->Head->Echo = number;
    server.Receive(packet);
  };
  OpenStage();
  sys.StopBattle(false);
  Reply<net::CSLevelFinStageRes>();
  const uint32_t asked = server.Sent.back()->Head->Echo;
  OpenStage();
  sys.StopBattle(true);
  const uint32_t told = server.Sent.back()->Head->Echo;
  answer(net::CSLevelOpenNextStageRes::kCommand, asked);
  EXPECT_TRUE(sys.IsRunningBattle());
  answer(net::CSLevelFinStageRes::kCommand, told);
  EXPECT_FALSE(sys.IsRunningBattle());
}

TEST_F(BattleFlow, WhatHasEndedIsNotGivenUpWhileItsResultIsAwaited) {
  OpenStage();
  sys.OnBattleEnd();
  const size_t sent = server.Sent.size();
  sys.StopBattle(true);
  EXPECT_EQ(server.Sent.size(), sent);
  EXPECT_EQ(server.Last<net::CSLevelFinStageReq>()->IsFin, 1);
}

TEST_F(BattleFlow, ANewcomerIsAskedInUntilHisFirstBattleComes) {
  const auto asked = [] {
    return std::ranges::count_if(
        server.Sent, [](const auto& packet) { return packet->Head->Cmd == net::CSStartChapterReq::kCommand; });
  };
  const auto before = asked();
  sys.BeginFirstBattle(1);
  EXPECT_EQ(asked(), before + 1);
  Silence(12);
  EXPECT_EQ(asked(), before + 2) << "without an answer";
  BreakLine();
  EXPECT_EQ(asked(), before + 3) << "the line was lost";
  Reply<net::CSStartChapterRes>();
  BreakLine();
  EXPECT_EQ(asked(), before + 4) << "the server has said yes, but the stage was lost with the line";
  OpenStage();
  BreakLine();
  Silence(12);
  EXPECT_EQ(asked(), before + 4) << "he is in it";
}

TEST_F(BattleFlow, GoesAsFastAsThePlayerWantsUntilSomethingPausesIt) {
  InGame_battle_control();
  OpenStage();
  sys.Speed.SetGameSpeedLv(9, false);
  EXPECT_EQ(sys.Speed.GameSpeedLv(), 2) << "three needs a card";
  EXPECT_EQ(Clock::Scale(), 2);
  sys.Speed.ManuallyForceAddSpeed(4, true);
  EXPECT_EQ(Clock::Scale(), 4);
  BattlePause window;
  {
    BattlePause above;
    window.Hold();
    above.Hold();
    sys.Speed.PauseGame4Relive(true);
    window.LetGo();
    EXPECT_EQ(Clock::Scale(), 0);
    sys.Speed.PauseGame4Relive(false);
    EXPECT_EQ(Clock::Scale(), 0) << "the other window is still open";
    Features().PauseBattle(BattleHold::LostConnection, true);
    Features().PauseBattle(BattleHold::ExitQuestion, true);
    Features().PauseBattle(BattleHold::ExitQuestion, false);
  }
  EXPECT_EQ(Clock::Scale(), 0) << "the line is still lost";
  Features().PauseBattle(BattleHold::LostConnection, false);
  EXPECT_EQ(Clock::Scale(), 4);
  sys.LeaveBattle({});
  EXPECT_EQ(Clock::Scale(), 1);
  sys.Speed.ManuallyForceAddSpeed(1, false);
}

int64_t EffectsOnTheGround(std::string_view path) {
  return std::ranges::count_if(EffectSys::Instance().WorldEffectRoot().Children(),
                               [&](const auto& effect) { return effect->Name == path; });
}

TEST_F(BattleFlow, TheGroundShowsWhereMonstersComeFromAndWhereTheyJump) {
  OpenStage();
  EXPECT_EQ(EffectsOnTheGround("Effect/Map/Portal"), 2) << "three waves on two ways";
  const BattleCore::EntityJumpPointParam jump{.curPathID = 1, .isForward = true};
  for (int32_t i = 0; i < 3; ++i) GameEvent::Get<IBattleLogicEvent>().OnEntityJumpPoint(&jump);
  EXPECT_EQ(EffectsOnTheGround("Effect/Map/Jump"), 2) << "of one way and direction at a time";
  sys.BackToHome();
  Seconds(0.1f);
  EXPECT_EQ(EffectsOnTheGround("Effect/Map/Portal") + EffectsOnTheGround("Effect/Map/Jump"), 0);
}

TEST_F(BattleFlow, AMarkTellsWhereABossWillStandUntilHeComes) {
  const auto open = [this] {
    TellStage(false, [](auto& stage) { stage.LevelID = 50011, stage.Chapter->ChapterID = 5001; });
    Seconds(1);
    EXPECT_EQ(EffectsOnTheGround("Effect/Map/BossMarker"), 1);
  };
  open();
  Seconds(10);
  EXPECT_EQ(EffectsOnTheGround("Effect/Map/BossMarker"), 0);
  open();
  sys.BackToHome();
  Seconds(0.1f);
  EXPECT_EQ(EffectsOnTheGround("Effect/Map/BossMarker"), 0) << "he has left before";
}

TEST_F(BattleFlow, SkillsToBeginWithAreShown) {
  OpenStage();
  std::string shown;
  const EventLink link = GameEvent::AddListener(
      IBattleUI_Event::ShowStartRandomSkillUI,
      Delegate<void(const BattleCore::BattleRollSkillEventParam*)>::Fn(this, [&shown](auto* param) {
        shown += param ? std::to_string(param->SkillList[0].SkillID) : " none";
      }));
  BattleCore::BattleLevelLogic& logic = *core.CurrentBattle()->Context().logic;
  constexpr auto kEvent = BattleCore::EntityVisualEvent::LEVEL_START_GET_RANDOM_SKILL;
  logic.SendVisualRecord<BattleCore::BattleRollSkillEventParam>(
      kEvent, [](auto& record) { record.SkillList = {{.SkillID = 9, .SkillLv = 1}}; });
  logic.SendVisualEvent(kEvent);
  logic.FlushVisualEvent();
  EXPECT_EQ(shown, "9 none");
  GameEvent::RemoveListener(link);
}

TEST_F(BattleFlow, HeroesAndPlantsStayInSightUntilTheNextStageIsThere) {
  OpenStage();
  TellStage();
  EXPECT_TRUE(Scene::Find("FakeDestroyMgrRoot"));
  Seconds(1);
  EXPECT_EQ(sys.CurBattleState(), ClientBattleState::InBattle);
  EXPECT_FALSE(Scene::Find("FakeDestroyMgrRoot"));
}

BattleCore::StartLevelParam StartOf(int32_t mode) {
  BattleCore::StartLevelParam start;
  start.m_levelLogicType = mode;
  start.m_levelID = 2;
  start.m_mapID = 1;
  BattleCore::BattlePlayerCreateParam& role = start.m_battlePlayerCreateParam.emplace_back();
  role.roleId = kRole;
  role.m_baseAttrData.Hp = 100;
  role.FuWenList.resize(64);  // empty places of the list are sent, too
  return start;
}

TEST_F(BattleFlow, AStickLetsTheHeroWalkWhereHeMay) {
  constexpr int32_t kCommon = 1, kWhereHeWalks = 12;
  Node* root = new Node("CameraRoot");
  root->Rotation = Quat::FromEuler({90, 0, 0});
  root->Add<Camera>();
  root->EnterScene();
  sys.Camera().Init(root);
  UISys::Instance().WorldCamera = sys.Camera().GetCamera();
  InPutSys& input = InPutSys::Instance();
  input.MoveCtrlUI = Delegate<bool(Vec2&)>::Fn(root, [](Vec2& direction) {
    direction = {1, 0};
    return true;
  });
  for (int32_t mode : {kCommon, kWhereHeWalks}) {
    ASSERT_TRUE(core.InitBattle(StartOf(mode), 7));
    const BattleCore::ActorEntity& hero = *core.GetCurBattlePlayer()->MainPlayerEntity();
    const float before = hero.Position().x.AsFloat();
    for (int32_t i = 0; i < 30; ++i) {
      input.OnUpdate();
      Seconds(0.03f);
    }
    EXPECT_EQ(hero.Position().x.AsFloat() > before, mode == kWhereHeWalks) << mode;
    core.DestroyBattle();
  }
  Destroy(root);
}

TEST_F(BattleFlow, TheCameraTrailsTheHeroAndComesBackForTheNextBattle) {
  Node* root = new Node("CameraRoot");
  root->Add<Camera>();
  Node* hero = new Node("Hero");
  hero->SetPosition({0, 0, 9});
  for (Node* node : {root, hero}) node->EnterScene();
  CameraMgr camera;
  camera.Init(root);
  camera.OnEnterBattle();
  camera.SetControllActor(hero);
  camera.UpdateCamera();
  EXPECT_NEAR(root->Position().z, 9, 0.6);
  camera.OnEnterBattle();
  camera.UpdateCamera();
  EXPECT_EQ(root->Position().z, 0);
  for (Node* node : {root, hero}) Destroy(node);
}

TEST_F(BattleFlow, KnowsBeforeAStageWhatItShows) {
  TestTables tables;
  tables.Add<ResDef::ModelConfig>("ModelID\tModelFile\tHitEffect\n3\trat\tEffect/Hit\n");
  tables.Add<ResDef::FashionConfig>("FashionID\n7\n");
  tables.Add<ResDef::PlayerModelPairConfig>("BodyType\tClothId\tModelID\n1\t7\t21\n");
  tables.Add<ResDef::WeaponClothModelConfig>("ModelID\tModelData.ModelFile\n21\tbow\n");
  const BattleCore::ConfigFolder garden("content/battle/garden/tables");
  const BattleCore::ConfigSet config(garden);
  BattleCore::StartLevelParam start = StartOf(1);
  start.m_battlePlayerCreateParam[0].mainGunFashionID = 7;
  const BattleCacheMetaData found = BattleCorePreCache::CollectPreloadList(config, start);
  EXPECT_TRUE(found.m_iconList.contains("rat"));
  EXPECT_TRUE(found.m_iconList.contains("bow"));
  EXPECT_TRUE(found.m_iconList.contains("range"));
  EXPECT_TRUE(found.m_resList.contains("Effect/Hit"));
}

}  // namespace
