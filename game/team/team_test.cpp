// The room for two as the server tells it, what a player may do there, and the invitations that lead to it.
#include <gtest/gtest.h>

#include "base/console.h"
#include "config/rows/chapter.h"
#include "config/rows/param.h"
#include "config/tables/test_tables.h"
#include "core/service/upcalls.h"
#include "core/time/game_time.h"
#include "core/time/game_timer.h"
#include "game/event/ICommUI.h"
#include "game/event/ITeamUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/game_event.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/team/team_sys.h"
#include "game/team/teamwork_net_mgr.h"
#include "game/text/time_util.h"
#include "proto/friend.h"
#include "proto/level.h"
#include "proto/login.h"
#include "proto/role.h"
#include "proto/team_room.h"

namespace {
constexpr uint64_t kMe = 7001, kMoss = 7002;
constexpr int32_t kChapter = 2001, kWait = 15, kRenewed = 30;

struct TeamTest : testing::Test {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::ChapterConfig>(
        "ChapterID\tDifficult\tChapterType\tChapterGroupID\n2001\t1\t2\t1\n10001\t1\t10\t1\n");
    tables.Add<ResDef::FuncParamConfig>(
        "FuncID\tFuncVal\nTeamInviteRespondTime\t15\nAutoRefeshTeamInviteListCD\t30\n");
  }
  void SetUp() override {
    Team().OnInit();
    TeamworkNetMgr::Instance().Init();
    console::SetPrinting(false);
    TimeUtil::SetServerTime(100000, 0);
    SetCurPlayer(MakeRef<PlayerData>());
    CurPlayer()->roleid = kMe;
    GameEvent::AddListener<&TeamTest::OnQuestion>(ICommUI_Event::ShowTipTitleConfirmUI, this);
    GameEvent::AddListener<&TeamTest::OnArrive>(ITeamUI_Event::CloseTeamInviteInfoUI, this);
  }
  void TearDown() override {
    GameEvent::RemoveListener<&TeamTest::OnQuestion>(ICommUI_Event::ShowTipTitleConfirmUI, this);
    GameEvent::RemoveListener<&TeamTest::OnArrive>(ITeamUI_Event::CloseTeamInviteInfoUI, this);
    Team().OnRoleLogout();
    SetCurPlayer(nullptr);
  }
  void OnQuestion(Ref<ButtonTipTitleConfirmUIParam> question) { Question = question; }
  void OnArrive() { ++Arrived; }

  void TellRoom(int32_t chapter, std::initializer_list<uint64_t> players, uint64_t captain = kMe) {
    auto told = MakeRef<net::CSNotifyTeamPlayerData>();
    told->Chapter->ChapterID = chapter;
    told->Chapter->Difficult = 1;
    for (uint64_t role : players) {
      const auto entry = told->TeamPlayerData[told->PlayerCount++];
      entry->RoleBaseData->RoleID = role;
      entry->IsCaptain = role == captain ? 1 : 0;
    }
    Server.Receive(told);
  }
  void Invite(uint64_t from) {
    auto told = MakeRef<net::CSNotifyInviteBattle>();
    told->InviteRoleBaseData->RoleID = from;
    told->Chapter->ChapterID = kChapter;
    Server.Receive(told);
  }
  static void Pass(int32_t seconds) {
    for (int32_t i = 0; i < seconds; ++i) {
      GameTime::time += 1;
      GameTime::unscaledTime += 1;
      GameTimerMgr::Instance().Update();
    }
  }

  Ref<ButtonTipTitleConfirmUIParam> Question;
  int32_t Arrived = 0;
  ScriptedConnection Server;
};

TEST_F(TeamTest, WhoIsAloneLeadsAndAGuestDoesNot) {
  struct Case {
    std::initializer_list<uint64_t> Players;
    uint64_t Captain;
    bool HasRoom, HasOthers, Leads;
  };
  const Case cases[] = {{{}, 0, false, false, true},
                        {{kMe}, kMe, true, false, true},
                        {{kMe, kMoss}, kMe, true, true, true},
                        {{kMoss, kMe}, kMoss, true, true, false},
                        {{kMe}, kMe, true, false, true}};  // the other one has left
  for (const Case& c : cases) {
    TellRoom(kChapter, c.Players, c.Captain);
    EXPECT_EQ(Team().IsHasRoom(), c.HasRoom);
    EXPECT_EQ(Team().IsCurRoomHasOtherPlayers(), c.HasOthers);
    EXPECT_EQ(Team().CheckCurPlayerIsCaptain(), c.Leads);
    EXPECT_EQ(Team().CurTeamPlayerDatas().Count(), 2);
  }
  EXPECT_EQ(Arrived, 1) << "he was there already in the last notice";
}

TEST_F(TeamTest, ARestartedServerHasNoRooms) {
  TellRoom(kChapter, {kMe, kMoss});
  auto login = MakeRef<net::CSActLoginRes>();
  login->Reconnect = 1;
  Server.Receive(login);
  EXPECT_TRUE(Team().IsCurRoomHasOtherPlayers()) << "only the line was away";
  login->Reconnect = 0;
  Server.Receive(login);
  EXPECT_FALSE(Team().IsHasRoom() || Team().IsCurRoomHasOtherPlayers());
}

TEST_F(TeamTest, OneLeavesARoomToEnterAnother) {
  TellRoom(kChapter, {kMe, kMoss});
  Team().TryEnterTeamRoomByTeamPlayType(TeamPlayType::Team);
  EXPECT_FALSE(Question);
  Team().TryEnterTeamRoomByTeamPlayType(TeamPlayType::EmTeam);
  ASSERT_TRUE(Question);
  EXPECT_EQ(Team().CurrentTeamPlayType(), TeamPlayType::Team);
  Question->m_arrBtnAction[1]();
  EXPECT_EQ(Team().CurrentTeamPlayType(), TeamPlayType::EmTeam);
  ASSERT_TRUE(Server.Last<net::CSRecycleTeamCardReq>());
}

TEST_F(TeamTest, WhoLeavesJoinsTheNextTeamEvenIfHeIsRefused) {
  bool hasJoined = false;
  TellRoom(kChapter, {kMoss, kMe}, kMoss);
  EXPECT_TRUE(Team().CheckCurHasRoomAndLeaveToJoinNew([&] { hasJoined = true; }, 9000, [] { return true; }));
  Question->m_arrBtnAction[1]();
  EXPECT_FALSE(hasJoined) << "before the server has answered";
  auto reply = MakeRef<net::CSLeaveBattleTeamRes>();
  reply->Result->Ret = 7;
  Server.Reply(reply);
  EXPECT_TRUE(hasJoined);
  hasJoined = false;
  TellRoom(kChapter, {kMe});
  Question->m_arrBtnAction[1]();
  EXPECT_TRUE(hasJoined) << "nobody is left to part from";
}

TEST_F(TeamTest, InvitationsEndAfterTheirTime) {
  Invite(kMoss);
  Pass(kWait - 5);
  Invite(kMoss);  // takes the place of the first one
  Pass(kWait - 1);
  EXPECT_EQ(Team().GetAllInvites().Count(), 1);
  Pass(2);
  EXPECT_TRUE(Team().GetAllInvites().Empty());
}

TEST_F(TeamTest, WhoHasFoundAPartnerLooksForNobodyMore) {
  TeamworkNetMgr::Instance().SendRefreshFriendListReq({kChapter, 1, false, false, {}});
  TellRoom(kChapter, {kMe, kMoss});
  Server.Reply(MakeRef<net::CSFriendInviteDataRes>());
  EXPECT_FALSE(Server.Last<net::CSRefreshOnlineListReq>());
}

TEST_F(TeamTest, AnOpenListIsRenewedAlsoAfterATimeWithoutALine) {
  struct OpenList : IUiUpcalls {
    OpenList() { BaseClsTemplate<IUiUpcalls>::RegistImp(this); }
    ~OpenList() override { BaseClsTemplate<IUiUpcalls>::RegistImp(nullptr); }
    bool HasWindow(std::string_view name) override { return IsOpen && name == "InviteFriendUI"; }
    bool IsOpen = true;
  } list;
  TeamworkNetMgr::Instance().SendRefreshFriendListReq({.ChapterID = kChapter});
  Server.Reply(MakeRef<net::CSFriendInviteDataRes>());
  Server.Reply(MakeRef<net::CSRefreshOnlineListRes>());
  GameClient::Instance().SetStatus(GameClientStatus::StatusClose);
  Pass(kRenewed + 1);
  GameClient::Instance().SetStatus(GameClientStatus::StatusEnter);
  EXPECT_TRUE(Server.Last<net::CSRefreshOnlineListReq>());
  Pass(kRenewed + 1);
  EXPECT_TRUE(Server.Last<net::CSFriendInviteDataReq>());

  const EventLink link = GameEvent::AddListener(
      ITeamUI_Event::ShowTeamInviteInfoUI,
      Delegate<void(int32_t, int32_t)>::Fn(this, [&](int32_t, int32_t) { EXPECT_TRUE(list.IsOpen); }));
  Server.Reply(MakeRef<net::CSFriendInviteDataRes>());
  list.IsOpen = false;  // he doesn't wait for the rest
  Server.Reply(MakeRef<net::CSRefreshOnlineListRes>());
  GameEvent::RemoveListener(link);
}

TEST_F(TeamTest, WhoWantsToLeaveIsNotCalledBackUntilHeHas) {
  TellRoom(kChapter, {kMe, kMoss});
  Team().LeaveRoom();
  TellRoom(kChapter, {kMe, kMoss});  // a notice on its way
  EXPECT_TRUE(Team().HasQuitTeamOperation);
  TellRoom(0, {});
  EXPECT_FALSE(Team().HasQuitTeamOperation) << "the next partner waits for him";
}

TEST_F(TeamTest, WhoCantLeaveWithoutALineIsCalledBack) {
  TellRoom(kChapter, {kMe, kMoss});
  GameClient::Instance().SetStatus(GameClientStatus::StatusClose);
  Team().LeaveRoom();
  GameTimerMgr::Instance().Update();
  EXPECT_FALSE(Team().HasQuitTeamOperation);
  EXPECT_EQ(Team().CurrentTeamPlayType(), TeamPlayType::Team) << "the way back leads nowhere";
  EXPECT_EQ(Team().CurSelectCpInfo().ChapterID, kChapter);
}

// He has gone on to the other kind of room, but his partner arrives in this one, or nobody has heard that he left.
TEST_F(TeamTest, TheWindowIsThatOfTheRoomInWhichTheyAre) {
  struct Windows : IUiUpcalls {
    Windows() { BaseClsTemplate<IUiUpcalls>::RegistImp(this); }
    ~Windows() override { BaseClsTemplate<IUiUpcalls>::RegistImp(nullptr); }
    bool HasWindow(std::string_view name) override { return name == Open; }
    void CloseWindow(std::string_view name) override {
      if (name == Open) Open = "";
    }
    std::string_view Open;
  } windows;
  const auto isInOwn = [&] {
    return windows.Open.empty() && Team().CurrentTeamPlayType() == TeamPlayType::Team &&
           Team().CurSelectCpInfo().ChapterID == kChapter;
  };
  TellRoom(kChapter, {kMe});
  Team().ShowTeamRoomUIByTeamPlayType(TeamPlayType::EmTeam, false);
  windows.Open = "EmTeamworkUI";
  TellRoom(kChapter, {kMe, kMoss});
  EXPECT_TRUE(isInOwn());

  TellRoom(kChapter, {kMoss, kMe}, kMoss);
  Team().TryEnterTeamRoomByTeamPlayType(TeamPlayType::EmTeam);
  GameClient::Instance().SetStatus(GameClientStatus::StatusClose);
  Question->m_arrBtnAction[1]();
  windows.Open = "EmTeamworkUI";
  GameTimerMgr::Instance().Update();
  EXPECT_TRUE(isInOwn());
}

// What the server hasn't confirmed doesn't look as if it were so.
TEST_F(TeamTest, StrangersAreRefusedOnceTheServerSaysSo) {
  int32_t answers = 0;
  for (int32_t refusal : {5, 0}) {
    TeamworkNetMgr::Instance().SendNotAcptNotFrdInviteReq(false, [&](bool isRefusing) {
      ++answers;
      EXPECT_EQ(isRefusing, refusal == 0);
    });
    EXPECT_EQ(Server.Last<net::CSSetNotAcceptInviteReq>()->IsSetAccept, 0);
    auto reply = MakeRef<net::CSSetNotAcceptInviteRes>();
    reply->Result->Ret = refusal;
    reply->IsNotAccept = 1;
    Server.Reply(reply);
  }
  EXPECT_EQ(answers, 2);
}

TEST_F(TeamTest, WhoWasInvitedRests) {
  auto friends = MakeRef<net::CSFriendInviteDataRes>();
  friends->InviteCnt = 1;
  friends->InviteData[0]->RoleBaseData->RoleID = kMoss;
  TeamworkNetMgr::Instance().SendRefreshFriendListReq({kChapter, 1, true, false, {}});
  Server.Reply(friends);
  Server.Reply(MakeRef<net::CSRefreshOnlineListRes>());
  ASSERT_TRUE(Server.Last<net::CSInviteFriendBattleReq>());
  EXPECT_EQ(Server.Last<net::CSInviteFriendBattleReq>()->RoleCnt, 1);
  Server.Reply(MakeRef<net::CSInviteFriendBattleRes>());

  const auto moss = Team().GetCanInvitePlayerListByType(net::InvitePlayerType::FRIEND_TYPE)[0];
  EXPECT_EQ(moss->CdTime, 100000 + kWait);
  TeamworkNetMgr::Instance().SendRefreshFriendListReq({kChapter, 1, true, false, {}});
  Server.Reply(friends);
  EXPECT_EQ(Team().GetCanInvitePlayerListByType(net::InvitePlayerType::FRIEND_TYPE)[0]->CdTime, 100000 + kWait);
  EXPECT_EQ(Team().OneClickInvite.Left(), kWait);
  Pass(kWait + 1);
  EXPECT_EQ(moss->CdTime, 0);
  EXPECT_EQ(Team().OneClickInvite.Left(), 0);
}
}  // namespace
