/*
 * Plays small games against a scripted server and two tiny scenes, and checks what the player
 * would see and what is sent. The fixture writes tips and the events of loading and going home
 * into Seen. Take reads and empties it, so an expectation covers only what has happened since the
 * last one. A load is held in Load until the test runs it, which leaves room to act in between.
 */
#include <algorithm>

#include "client/mini_games/mini_game_play_data_mgr.h"
#include "client/mini_games/mini_game_play_sys.h"
#include "config/tables/test_tables.h"
#include "engine/frame/frame.h"
#include "engine/prefs/prefs.h"
#include "engine/scene/scene.h"
#include "game/event/ICommUI.h"
#include "game/net/late_prizes.h"
#include "game/net/owed_answers.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "ui/window/test_ui.h"
#include "ui/window/window_classes.h"

void InGame_mini_games();

namespace {
const TestTables kNoTexts;
constexpr int32_t kGame = 10;

// The host of a small game, with a scene that the test lets finish loading.
struct MiniGames : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("client/mini_games");
    Layouts::AddText("home.ui", "asset Assets/Scenes/SceneHome.zunda\n  CameraRoot\n");
    Layouts::AddText("game.ui", "asset Assets/Scenes/MiniGame_10.zunda\n  Field\n");
    InGame_mini_games();
    // Tips go into the same text as the events, so their order can be checked as well.
    UIManager::OpenTip = Delegate<void(const std::string&, TipSign)>::Fn(
        this, [this](auto& text, TipSign) { Seen += text + "; "; });
    GameEvent::AddListener<&MiniGames::OnLoading>(ICommUI_Event::ShowLoadingUI, this);
    GameEvent::AddListener<&MiniGames::OnLoaded>(ICommUI_Event::CloseLoadingUI, this);
    GameEvent::AddListener<&MiniGames::OnHome>(ICommUI_Event::ShowGameMainUI, this);
    Data.Init();
  }
  void OnLoading(Delegate<void()> load) { Load = std::move(load); }
  void OnLoaded() { Seen += "begins; "; }
  void OnHome(Delegate<void()>) { Seen += "home; "; }
  std::string Take() { return std::exchange(Seen, ""); }

  // Goes on as soon as the loading window covers the screen.
  void RunLoad() {
    // Load is emptied before the call, so another load that is asked for during the call isn't
    // lost.
    std::exchange(Load, {})();
    Run(0.5f);
  }
  // Goes all the way into a game: the start, the load of its scene and the game's own word that it
  // is ready. Seen is empty afterwards.
  void Enter() {
    Games.StartGame(kGame);
    RunLoad();
    Games.InitComplete();
    EXPECT_EQ(Take(), "begins; ");
  }
  void TellProgress(int32_t won, int32_t open, int32_t left) {
    auto told = MakeRef<net::CSNotifyMiniGameData>();
    told->MiniGameCount = 1;
    told->MiniGameList[0]->GameID = kGame;
    told->MiniGameList[0]->MaxFinLevelID = won;
    told->MiniGameList[0]->MaxUnlockLevelID = open;
    told->MiniGameList[0]->LeftChallengeCnt = left;
    Server.Receive(told);
  }

  ScriptedConnection Server;
  MiniGamePlayDataMgr& Data = MiniGamePlayData();
  MiniGamePlaySys& Games = MiniGamePlaySys::Instance();
  Delegate<void()> Load;
  std::string Seen;
};

TEST_F(MiniGames, OneBeginsWhenItsSceneAndItselfAreReady) {
  Games.StartGame(kGame);
  Games.StartGame(kGame);  // a double tap starts it only once
  RunLoad();
  // The scene is there, but nothing begins before InitComplete.
  EXPECT_TRUE(Scene::Find("Field"));
  EXPECT_EQ(Take(), "");
  Games.InitComplete();
  EXPECT_EQ(Take(), "begins; ");
  EXPECT_TRUE(Games.GetUIRoot());
  Games.ExitGame();
  RunLoad();
  EXPECT_EQ(Take(), "home; ");
  EXPECT_TRUE(Scene::Find("CameraRoot"));
  EXPECT_FALSE(Games.IsRunning() || Games.GetUIRoot());
}

TEST_F(MiniGames, OneThatCannotBeginLeadsHomeWithATip) {
  Games.StartGame(kGame);
  RunLoad();
  // InitComplete is left out on purpose, and the host gives up within this time. The tip shows
  // only a number because the tests have no texts. The way home is a load too, so it needs a
  // RunLoad of its own.
  Run(4);
  EXPECT_EQ(Take(), "id:21210080; ");
  RunLoad();
  EXPECT_EQ(Take(), "home; ");
}

TEST_F(MiniGames, WhateverClosesItsWindowEndsIt) {
  Enter();
  Mgr().CloseAllWindow(true);  // a logout
  EXPECT_FALSE(Games.IsRunning());
  EXPECT_TRUE(Scene::Find("CameraRoot")) << "a battle may begin at once";
  Run(0.2f);
  EXPECT_EQ(Take(), "") << "nobody is there to be led home";

  Games.StartGame(kGame);
  // Takes the load away from the fixture, so that it can arrive after the windows are closed.
  Delegate<void()> late = std::exchange(Load, {});
  Mgr().CloseAllWindow(true);
  late();
  Run(0.5f);
  EXPECT_FALSE(Scene::Find("Field")) << "it was called off before it was loaded";

  Enter();
  // The part above had no current player and so led nobody home. With one, the same closing ends
  // in the main window.
  SetCurPlayer(MakeRef<PlayerData>());
  Games.GetUIRoot()->Close();  // the back key
  Run(0.2f);
  EXPECT_EQ(Take(), "home; ");
  SetCurPlayer(nullptr);
}

TEST_F(MiniGames, EachPlayerHasHisOwnTexts) {
  // Makes a new player object with this role number current for the next call. The second as(5) is
  // a different object from the first, so the text can only be found by its role number, as the
  // key 5_k shows.
  const auto as = [this](uint64_t role) -> MiniGamePlaySys& {
    SetCurPlayer(MakeRef<PlayerData>());
    CurPlayer()->roleid = role;
    return Games;
  };
  as(5).SetStorageString("k", "five");
  EXPECT_EQ(as(6).GetStorageString("k"), "");
  EXPECT_EQ(as(5).GetStorageString("k"), "five");
  EXPECT_EQ(Prefs::GetText("5_k"), "five");
  // The current player isn't part of the fixture, so the test takes him away itself.
  SetCurPlayer(nullptr);
}

TEST_F(MiniGames, ProgressIsWhatTheServerToldLast) {
  std::string heard;
  // Kept in a variable because the same delegate is needed again to remove it.
  const auto listener = Delegate<void()>::Fn(&heard, [&heard] { heard += "change; "; });
  Games.AddDataChgCallback(listener);
  EXPECT_EQ(Games.GetMaxUnLockLevel(kGame), 0);
  TellProgress(3, 4, 2);
  EXPECT_TRUE(Games.IsLevelFinish(kGame, 3));
  EXPECT_FALSE(Games.IsLevelFinish(kGame, 4));
  Ref<MiniGameSvrData> data;
  Games.GetMiniGameSvrData(kGame, data);
  EXPECT_FALSE(data) << "which levels there are isn't known yet";

  auto config = MakeRef<net::CSNotifyMiniGameConfig>();
  config->MiniGameCount = 2;
  config->MiniGameList[0]->GameID = kGame;
  config->MiniGameList[1]->GameID = 11;
  // The levels come out of order to show that the list gets sorted. LevelCount serves as the index
  // of the next free slot and ends at 3.
  for (int32_t level : {3, 1, 2}) {
    config->MiniGameList[0]->LevelList[config->MiniGameList[0]->LevelCount++]->LevelID = level;
  }
  Server.Receive(config);
  Games.GetMiniGameSvrData(kGame, data);
  Games.GetMiniGameSvrData(kGame, data);  // asking twice doesn't double the levels
  ASSERT_EQ(data->ListMiniGameLevelSvrData.Count(), 3);
  for (int32_t i = 0; i < 3; ++i) EXPECT_EQ(data->ListMiniGameLevelSvrData[i]->LevelId, i + 1);
  EXPECT_EQ(data->LeftChallengeCnt, 2);
  MiniGameSvrData copy;
  copy.CloneForm(*data);
  EXPECT_NE(copy.GetLevelData(2), data->GetLevelData(2));

  Games.RmvDataChgCallback(listener);
  Data.OnRoleLogout();
  EXPECT_TRUE(Data.GetAllNeedShowOriMiniGameCfg().empty());
  EXPECT_EQ(Games.GetLeftChallengeCnt(kGame), 0);
  // One change came with the progress and one with the levels. The listener was gone before the
  // logout.
  EXPECT_EQ(heard, "change; change; ");
}

TEST_F(MiniGames, OnlyAnAcceptedReportIsTheEndOfALevel) {
  int32_t ends = 0;
  Games.SetFinLevelResCB(Delegate<void()>::Fn(&ends, [&ends] { ++ends; }));
  Games.ReqFinLevel(kGame, 5, false);
  EXPECT_EQ(Server.Last<net::CSFinMiniGameReq>()->FinLevelID, 0) << "a lost one has no number";
  Server.Reply(MakeRef<net::CSFinMiniGameRes>());
  Games.ReqFinLevel(kGame, 5, true);
  EXPECT_EQ(Server.Last<net::CSFinMiniGameReq>()->FinLevelID, 5);
  auto refusal = MakeRef<net::CSFinMiniGameRes>();
  // With this result the report is refused: a tip appears, and `ends` keeps the 1 from the first
  // answer.
  refusal->Result->Ret = 21001204;
  Server.Reply(refusal);
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(Take(), "Error msg not in textConf, id:21001204; ");
}

TEST_F(MiniGames, AVictoryIsToldUntilTheServerHasIt) {
  // Sets the state of the connection first, because the update that follows decides by it whether
  // an owed report goes out.
  const auto update = [](GameClientStatus status) {
    GameClient::Instance().SetStatus(status);
    OwedAnswers::Instance().OnUpdate();
  };
  OwedAnswers::Instance().BeginRole(7);
  GameClient::Instance().SetStatus(GameClientStatus::StatusClose);
  // Reported while the line is closed, so it is owed by role 7 and goes out at the first update
  // after StatusEnter.
  Games.ReqFinLevel(kGame, 5, true);
  update(GameClientStatus::StatusClose);
  EXPECT_TRUE(Server.Sent.empty());
  update(GameClientStatus::StatusEnter);
  ASSERT_EQ(Server.Sent.size(), 1u);
  EXPECT_EQ(Server.Last<net::CSFinMiniGameReq>()->FinLevelID, 5);
  Data.OnRoleLogout();
  for (const uint64_t role : {0, 8}) {
    OwedAnswers::Instance().BeginRole(role);
    update(GameClientStatus::StatusEnter);
    EXPECT_EQ(Server.Sent.size(), 1u) << "another player hasn't won it";
  }
  OwedAnswers::Instance().BeginRole(7);
  update(GameClientStatus::StatusEnter);
  EXPECT_EQ(Server.Sent.size(), 2u) << "he is back";
  // The answer settles the debt, so another break and return of the line send nothing more.
  Server.Reply(MakeRef<net::CSFinMiniGameRes>());
  update(GameClientStatus::StatusClose);
  update(GameClientStatus::StatusEnter);
  EXPECT_EQ(Server.Sent.size(), 2u);
  // The singleton outlives the test, so role 7 is taken back.
  OwedAnswers::Instance().BeginRole(0);
}

TEST_F(MiniGames, ALevelEndsThoughItsAnswerIsLost) {
  int32_t ends = 0;
  Games.SetFinLevelResCB(Delegate<void()>::Fn(&ends, [&ends] { ++ends; }));
  // Lets time pass without a reply, then gives the owed answers the update in which they notice
  // it.
  const auto loseAnswer = [] {
    Frame::Run(60);
    OwedAnswers::Instance().OnUpdate();
  };
  Games.ReqFinLevel(kGame, 5, false);
  for (int32_t i = 0; i < 3; ++i) loseAnswer();
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(Server.Sent.size(), 1u) << "a defeat told twice costs two tries";

  Games.ReqFinLevel(kGame, 5, false);
  // The line goes down and comes back before a reply. The count rises from 1 to 2 through the new
  // report alone, as a defeat isn't repeated.
  for (const auto status : {GameClientStatus::StatusClose, GameClientStatus::StatusEnter}) {
    GameClient::Instance().SetStatus(status);
    OwedAnswers::Instance().OnUpdate();
  }
  EXPECT_EQ(ends, 2) << "the line breaks before the answer";
  EXPECT_EQ(Server.Sent.size(), 2u);

  // The highest level won is 4, so the server doesn't know of a victory in level 5 yet.
  TellProgress(4, 5, 2);
  Games.ReqFinLevel(kGame, 5, true);
  for (int32_t i = 0; i < 3; ++i) loseAnswer();
  // Two defeats, this victory and its three repeats: 2 + 1 + 3 = 6.
  EXPECT_EQ(Server.Sent.size(), 6u) << "the victory is told again";
  EXPECT_EQ(ends, 3) << "he goes on meanwhile";
  // Progress that counts level 5 as won settles the report just as an answer would.
  TellProgress(5, 6, 1);
  loseAnswer();
  EXPECT_EQ(Server.Sent.size(), 6u) << "it has arrived";
  EXPECT_EQ(ends, 3);

  // A call would set `ends` to 0, so the 3 at the end proves that the listener stayed silent.
  const auto link = decltype(OnLatePrizes)::Listener::Fn(&ends, [&ends](const auto&) { ends = 0; });
  OnLatePrizes.Add(link);
  const Ref<net::CSPkg> answer = ProtoUtil::BuildCSMsg(net::CSFinMiniGameRes::kCommand);
  // The echo ties this late answer to the last report that was sent.
  answer->Head->Echo = Server.Sent.back()->Head->Echo;
  for (int32_t i = 0; i < 30; ++i) GameClient::Instance().OnUpdate();  // gives it up
  Server.Receive(answer);
  EXPECT_EQ(ends, 3) << "he has seen his prizes with the victory";
  OnLatePrizes.Remove(link);
}
}  // namespace
