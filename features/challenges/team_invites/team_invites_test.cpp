#include "config/rows/chapter.h"
#include "config/rows/param.h"
#include "config/tables/test_tables.h"
#include "core/singleton/game_parts.h"
#include "engine/ui/camera.h"
#include "engine/ui/canvas.h"
#include "engine/ui/keys.h"
#include "features/challenges/team_invites/invites.h"
#include "features/challenges/team_invites/match.h"
#include "game/event/ICommLogicEvent.h"
#include "game/event/ITeamUI.h"
#include "game/event/game_event.h"
#include "game/net/owed_answers.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/team/team_sys.h"
#include "game/team/teamwork_net_mgr.h"
#include "game/text/time_util.h"
#include "proto/friend.h"
#include "proto/level.h"
#include "proto/match.h"
#include "proto/matchmaking.h"
#include "proto/role.h"
#include "proto/team_room.h"
#include "ui/window/test_ui.h"

void InGame_team_invites();

namespace {
constexpr uint32_t kNow = 1'000'000;
constexpr int32_t kChapter = 7;

struct TeamInvitesTest : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::ChapterConfig>(
        "ChapterID\tChapterType\tDifficult\tName\tStartCostStma\n7\t2\t1\tPond\t5\n");
    // Invitations wait for a minute, their window for ten seconds; a found team is confirmed after 2 of 4.
    tables.Add<ResDef::FuncParamConfig>(
        "FuncID\tFuncVal\nInviteTipsBtnInactiveTime\t10\nTeamInviteRespondTime\t60\nMatchEntryBattleCntDown\t2\n"
        "MatchEntryBattleTimeOut\t4\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/challenges/team_invites");
    InGame_team_invites();
    for (const auto& [name, controller] : GameParts<IUiController>::All()) controller.Instance().RegUIMessage();
    SetCurPlayer(MakeRef<PlayerData>());
    CurPlayer()->roleid = 10001;
    TimeUtil::SetServerTime(kNow, 0);
    TeamworkNetMgr::Instance().Init();
    Team.OnEnterTeamRoom({kChapter, 1});
  }
  void Invite(uint64_t role) {
    auto invite = MakeRef<net::CSNotifyInviteBattle>();
    invite->InviteRoleBaseData->RoleID = role;
    Server.Receive(invite);
  }
  void FindTeam(int32_t players, uint64_t partner = 20001) {
    auto found = MakeRef<net::CSNotifyMatchSucc>();
    found->ChapterID = kChapter;
    found->TeamData->PlayerCount = players;
    found->TeamData->PlayerData[0]->PlayerData->RoleBaseShowData->RoleID = CurPlayer()->roleid;
    found->TeamData->PlayerData[1]->PlayerData->RoleBaseShowData->RoleID = partner;
    Server.Receive(found);
  }
  void TellOfTeam() {
    auto team = MakeRef<net::CSNotifyTeamPlayerData>();
    team->Chapter->ChapterID = kChapter;
    team->PlayerCount = 2;
    for (uint64_t i : {0, 1}) team->TeamPlayerData[i]->RoleBaseData->RoleID = 10001 + i;
    Server.Receive(team);
  }
  static void Tap(std::string_view window, std::string_view button) {
    Pointer::Tap(*Mgr().GetUIWindowByType(window)->m_go->FindBelow(button));
  }

  ScriptedConnection Server;
  TeamSys& Team = TeamSys::Instance();
};

TEST_F(TeamInvitesTest, WhoIsTiredCannotBeInvited) {
  List<Ref<net::CSOneFriendData>> players;
  for (uint32_t stamina : {5u, 4u}) {
    players.push_back(MakeRef<net::CSOneFriendData>());
    players.back()->RoleBaseData->RoleID = 20000 + stamina;
    players.back()->RoleBaseData->Stma = stamina;
  }
  Team.UpdateCanInvitePlayerList(players, net::InvitePlayerType::FRIEND_TYPE);
  GameEvent::Get<ITeamUI>().ShowTeamInviteInfoUI(kChapter, 1);
  Run(0.5f);
  int32_t buttons = 0;
  for (UIButton* each : Mgr().GetWindow<InviteFriendUI>()->m_go->GetAll<UIButton>(false)) {
    buttons += each->GetNode()->Name == "m_btnInvite";
  }
  EXPECT_EQ(buttons, 1);
  Tap("InviteFriendUI", "m_btnInvite");
  const auto asked = Server.Last<net::CSInviteFriendBattleReq>();
  ASSERT_TRUE(asked);
  EXPECT_EQ(asked->RoleList[0]->RoleID, 20005u);
  EXPECT_EQ(asked->Chapter->ChapterID, kChapter);
  TimeUtil::SetServerTime(kNow, 0);
  Server.Reply(MakeRef<net::CSInviteFriendBattleRes>());
  // On a busy machine some seconds may go by.
  EXPECT_NEAR(Team.GetCanInvitePlayerListByType(net::InvitePlayerType::FRIEND_TYPE).front()->CdTime,
              static_cast<int32_t>(kNow) + 60, 5);
}

// Rows that others move take no tap at first. Those of another tab have come because he wants them.
TEST_F(TeamInvitesTest, WhoTurnsToOtherPlayersInvitesThemAtOnce) {
  for (const auto type : {net::InvitePlayerType::FRIEND_TYPE, net::InvitePlayerType::ONLINE_PLAYER_TYPE}) {
    auto player = MakeRef<net::CSOneFriendData>();
    player->RoleBaseData->RoleID = 20001 + static_cast<uint64_t>(type);
    player->RoleBaseData->Stma = 5;
    Team.UpdateCanInvitePlayerList({player}, type);
  }
  GameEvent::Get<ITeamUI>().ShowTeamInviteInfoUI(kChapter, 1);
  Run(1);
  Pointer::Tap("InviteFriendUI/Panel/m_tfTabs/m_itemTab[1]");
  Run(0.1f);
  InputState input;
  const Vec2 at = MiddleOnScreen(*Mgr().GetWindow<InviteFriendUI>()->m_go->FindBelow("m_btnInvite"));
  input.Touches = {{1, Touch::Phase::Began, at}, {1, Touch::Phase::Ended, at}};
  Pointer::Read(input);
  const auto asked = Server.Last<net::CSInviteFriendBattleReq>();
  ASSERT_TRUE(asked);
  EXPECT_EQ(asked->RoleList[0]->RoleID, 20002u);
}

TEST_F(TeamInvitesTest, ManyRefusalsDoNotKeepOtherTipsWaiting) {
  const auto openTip = UIManager::OpenTip;
  int32_t tips = 0;
  UIManager::OpenTip =
      Delegate<void(const std::string&, TipSign)>::Fn(this, [&](const std::string&, TipSign) { ++tips; });
  for (int32_t wave : {1, 2}) {
    for (int32_t i = 0; i < 20; ++i) Server.Receive(MakeRef<net::CSNotifyRefuseInviteBattle>());
    EXPECT_EQ(tips, 3 * wave);
    Run(4);
  }
  UIManager::OpenTip = openTip;
}

TEST_F(TeamInvitesTest, MoreInvitationsKeepTheTipOpen) {
  Invite(20001);
  Run(6);
  Invite(20002);
  Run(6);
  EXPECT_TRUE(Mgr().GetWindow<MainInviteTipUI>());
  Team.RemoveInviteData(20002);
  Invite(20003);  // as many as before
  Run(5);
  EXPECT_FALSE(Mgr().GetWindow<MainInviteTipUI>());

  Invite(20004);
  InputState input;
  input.Pressed[static_cast<size_t>(Key::K)] = true;
  Keys::Read(input);
  Run(0.05f);
  EXPECT_FALSE(Mgr().GetWindow<MainInviteTipUI>()) << "sent away by the key";
}

TEST_F(TeamInvitesTest, TheSecondTapOpensTheList) {
  Invite(20001);
  Run(3);  // the tip has come out by itself, and gone back
  const auto panel = Mgr().GetWindow<MainInviteTipUI>()->m_goPanel;
  Tap("MainInviteTipUI", "m_btnInviteTips");
  Run(0.3f);
  EXPECT_FALSE(panel->Active());
  Tap("MainInviteTipUI", "m_btnInviteTips");
  Run(0.5f);
  EXPECT_TRUE(panel->Active());
  Tap("MainInviteTipUI", "m_btnNo");
  EXPECT_EQ(Server.Last<net::CSRefuseInviteBattleReq>()->RoleID, 20001u);
  Run(0.1f);
  EXPECT_FALSE(Mgr().GetWindow<MainInviteTipUI>()) << "nobody else waits";
}

TEST_F(TeamInvitesTest, ATapForAnInvitationThatHasJustEndedHitsNothingElse) {
  struct Shop : UIWindow {};
  Layouts::AddText("shop", "window Shop\n  Draw @c 0,0 750x1334 img=panel +UIButton\n");
  int32_t draws = 0;
  Mgr().ShowWindow<Shop>()->m_go->Find("Draw")->Get<Button>()->OnClick.Add(
      Delegate<void()>::Fn(this, [&] { ++draws; }));
  const auto open = [&](std::initializer_list<uint64_t> roles) {
    for (const uint64_t role : roles) Invite(role);
    Mgr().GetWindow<MainInviteTipUI>()->SetDisplayUI(true);
    Run(1);
  };
  const auto placeOf = [](const char* button) {
    return MiddleOnScreen(*Mgr().GetWindow<MainInviteTipUI>()->m_go->FindBelow(button));
  };
  const auto tapAfter = [](float seconds, Vec2 at) {
    Run(seconds);
    InputState input;
    input.Touches = {{1, Touch::Phase::Began, at}, {1, Touch::Phase::Ended, at}};
    Pointer::Read(input);
  };
  open({20001});
  const Vec2 yes = placeOf("m_btnYes"), no = placeOf("m_btnNo");
  Team.RemoveInviteData(20001);
  tapAfter(0.1f, yes);
  EXPECT_EQ(draws, 0);
  tapAfter(0.5f, yes);
  EXPECT_EQ(draws, 1);

  open({20002, 20003});
  Team.RemoveInviteData(20002);
  tapAfter(0.1f, no);
  EXPECT_FALSE(Server.Last<net::CSRefuseInviteBattleReq>()) << "he means the one who is gone";
  tapAfter(0.5f, no);
  EXPECT_TRUE(Server.Last<net::CSRefuseInviteBattleReq>());
  tapAfter(0.1f, no);
  EXPECT_EQ(draws, 1) << "that was the second of two quick taps";
  tapAfter(0, {100, 100});
  EXPECT_EQ(draws, 2) << "he has closed the list himself";

  open({20004});
  TellOfTeam();
  tapAfter(0.1f, yes);
  EXPECT_FALSE(Server.Last<net::CSAccpetInviteBattleReq>()) << "he would leave the partner who has just come";
  EXPECT_EQ(draws, 2);
  EXPECT_TRUE(Mgr().GetWindow<MainInviteTipUI>()->m_btnBackTeam->GetNode()->Active());
}

TEST_F(TeamInvitesTest, InvitationsWaitForGuidesAndTheSmallGame) {
  struct MiniGameRoot : UIWindow {
    ModalType GetModalType() override { return ModalType::NoneType; }
  };
  Layouts::AddText("small_game", "window MiniGameRoot\n");
  static bool isGuided = false;
  Features().IsGuided = [] { return isGuided; };
  for (const bool isGuide : {true, false}) {
    isGuided = isGuide;
    if (!isGuide) Mgr().ShowWindow<MiniGameRoot>();
    Invite(20001);
    const auto takesTaps = [] {
      return Mgr().GetWindow<MainInviteTipUI>()->m_go->GetOrAdd<CanvasGroup>().BlocksTaps;
    };
    Run(15);  // longer than the tip stays elsewhere
    EXPECT_FALSE(takesTaps()) << isGuide;
    isGuided = false;
    Mgr().CloseWindow<MiniGameRoot>();
    Run(0.5f);
    EXPECT_TRUE(takesTaps());
    Team.RemoveInviteData(20001);
  }

  Invite(20001);
  Mgr().GetWindow<MainInviteTipUI>()->SetDisplayUI(true);
  Mgr().ShowWindow<MiniGameRoot>();
  Run(1);
  Team.RemoveInviteData(20001);
  EXPECT_FALSE(Mgr().GetWindowInReach()->IsNew()) << "he plays on: he hasn't seen the list that has closed";
}

// The server tells of the team whenever one of the two gets stronger.
TEST_F(TeamInvitesTest, TheWayBackToATeamComesOutOnlyForANewPartner) {
  const auto tellOfTeam = [&] {
    TellOfTeam();
    Run(1);
    return Mgr().GetWindow<MainInviteTipUI>()->m_btnBackTeam->GetNode()->Position().x;
  };
  const float out = tellOfTeam();
  Run(3);
  EXPECT_GT(tellOfTeam(), out + 100);
}

TEST_F(TeamInvitesTest, AFoundTeamIsConfirmedOnceAndNeverStays) {
  for (int32_t players : {1, 2}) {
    FindTeam(players);
    Run(1);
    const size_t before = Server.Sent.size();
    Run(3);
    EXPECT_EQ(Server.Sent.size() - before, players == 2 ? 1u : 0u) << players;
    EXPECT_EQ(static_cast<bool>(Server.Last<net::CSConfirmMatchReq>()), players == 2);
    EXPECT_TRUE(Mgr().GetWindow<TeamMatchSuccessUI>());
    Run(4);
    EXPECT_FALSE(Mgr().GetWindow<TeamMatchSuccessUI>()) << players;
  }
}

// Who was found stands in the room once the server has both.
TEST_F(TeamInvitesTest, AFriendWhoComesFirstStays) {
  for (uint64_t found : {20001, 10002}) {
    FindTeam(2, found);
    TellOfTeam();
    Run(3);
    EXPECT_EQ(!Server.Last<net::CSConfirmMatchReq>(), found == 20001);
    EXPECT_EQ(!Mgr().GetWindow<TeamMatchSuccessUI>(), found == 20001);
    if (found == 20001) Server.Reply(MakeRef<net::CSCancelMatchRes>());
  }
}

TEST_F(TeamInvitesTest, NobodyIsSearchedOnceAFriendIsThere) {
  TeamworkNetMgr::Instance().ReqStartMatch(kChapter);
  TellOfTeam();
  Server.Reply(MakeRef<net::CSStartMatchRes>());
  EXPECT_FALSE(Mgr().GetWindow<TeamMatchUI>());
  EXPECT_TRUE(Server.Last<net::CSCancelMatchReq>());
}

TEST_F(TeamInvitesTest, AFriendStaysAlsoIfTheSearchBeginsAfterHim) {
  TellOfTeam();
  FindTeam(2);
  EXPECT_FALSE(Mgr().GetWindow<TeamMatchSuccessUI>());
  EXPECT_TRUE(Server.Last<net::CSCancelMatchReq>());
}

TEST_F(TeamInvitesTest, ASearchBeginsAnewWithANewLogin) {
  const auto tell = [] { GameEvent::Get<ICommLogicEvent>().OnRoleReconnected(); };
  Mgr().ShowWindowAsync<TeamMatchUI>([](auto window) { window->InitUI(kChapter); });
  tell();
  ASSERT_TRUE(Server.Last<net::CSStartMatchReq>());
  EXPECT_EQ(Server.Last<net::CSStartMatchReq>()->ChapterID, uint32_t{kChapter});
  tell();
  EXPECT_EQ(Server.Sent.size(), 1u) << "it hasn't begun yet";
  auto begun = MakeRef<net::CSStartMatchRes>();
  begun->ChapterID = kChapter;
  Server.Reply(begun);
  tell();
  EXPECT_EQ(Server.Sent.size(), 2u);
  Mgr().CloseWindow<TeamMatchUI>();
  EXPECT_EQ(Server.Sent.size(), 2u) << "there is nothing to cancel";
}

TEST_F(TeamInvitesTest, ASearchThatIsCalledOffWithoutALineEndsWhenItIsBack) {
  Mgr().ShowWindowAsync<TeamMatchUI>([](auto window) { window->InitUI(kChapter); });
  GameClient::Instance().SetStatus(GameClientStatus::StatusReconnect);
  Mgr().CloseWindow<TeamMatchUI>();
  Run(0.5f);
  GameClient::Instance().SetStatus(GameClientStatus::StatusEnter);
  FindTeam(2);  // the server hasn't heard of it yet
  EXPECT_FALSE(Mgr().GetWindow<TeamMatchSuccessUI>());
  OwedAnswers::Instance().OnUpdate();
  ASSERT_TRUE(Server.Last<net::CSCancelMatchReq>());
  Server.Reply(MakeRef<net::CSCancelMatchRes>());
  FindTeam(2);
  EXPECT_TRUE(Mgr().GetWindow<TeamMatchSuccessUI>()) << "of the next search";
}

TEST_F(TeamInvitesTest, ASearchGoesOnThoughTheServerReadsLateThatTheLastOneWasCalledOff) {
  const auto search = [this] {
    TeamworkNetMgr::Instance().ReqStartMatch(kChapter);
    auto begun = MakeRef<net::CSStartMatchRes>();
    begun->ChapterID = kChapter;
    Server.Reply(begun);
  };
  search();
  TeamworkNetMgr::Instance().ReqCancelMatch();
  search();
  Server.Receive(MakeRef<net::CSCancelMatchRes>());
  EXPECT_TRUE(Server.Last<net::CSStartMatchReq>()) << "that has ended the new one";
  EXPECT_EQ(Server.Sent.size(), 4u);
  TeamworkNetMgr::Instance().ReqCancelMatch();
  Server.Reply(MakeRef<net::CSCancelMatchRes>());
  EXPECT_TRUE(Server.Last<net::CSCancelMatchReq>());
}

TEST_F(TeamInvitesTest, OnlyASearchIsCancelled) {
  for (bool isSearching : {false, true}) {
    Mgr().ShowWindowAsync<TeamMatchUI>(
        [&](auto window) { isSearching ? window->InitUI(kChapter) : window->InitError(kChapter, "nobody"); });
    Run(0.5f);
    Mgr().CloseWindow<TeamMatchUI>();  // by its button, the back key, or a way to another window
    EXPECT_EQ(static_cast<bool>(Server.Last<net::CSCancelMatchReq>()), isSearching);
    Run(0.5f);
  }
}
}  // namespace
