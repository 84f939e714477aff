/*
 * Plays the league pages as a client would: tests say testers' lines, send requests and look at
 * the last packet of a kind or at the code of an answer, where 0 means success and anything above
 * it a refusal. Own is the device that speaks, and swapping it with another Device changes the
 * player while both share one server. What others do and what is delayed shows only after
 * PassSecond or Wait, so those calls must stand between an action and what is expected of it.
 */
#include "tools/stand_in_server/leagues.h"

#include "proto/chat.h"
#include "proto/friend.h"
#include "proto/league.h"
#include "proto/league_boss.h"
#include "proto/league_manage.h"
#include "proto/league_member.h"
#include "tools/stand_in_server/other_players.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, ALeagueWelcomesWhoComes) {
  Say("level 20");
  Send(MakeRef<net::CSLeagueRandEnterReq>());
  EXPECT_EQ(Last<net::CSChatNotifySpeak>()->ChatItemData[0]->Text, Player().Name);
  // A member greets 3 seconds after somebody joins. Until then the last words in the chat are the
  // newcomer's own name.
  Wait(4);
  EXPECT_GE(Last<net::CSChatNotifySpeak>()->ChatItemData[0]->RoleBaseData->RoleID, kFirstMember);
}

TEST_F(PagesTest, WhoHasLeftALeagueFindsAnotherOne) {
  // Joins any league that takes him and gives its name, so that two visits can be compared.
  const auto join = [this] {
    EXPECT_EQ(Ask<net::CSLeagueRandEnterRes>(MakeRef<net::CSLeagueRandEnterReq>()), 0);
    return Leagues::Of(Server).NameOfLeagueWith(kRole);
  };
  Say("level 20");
  const std::string before = join();
  Send(MakeRef<net::CSLeagueLeaveReq>());
  // Jumps past the wait that leaving has started; without it the second join would be refused.
  Server.Command("settime 2026-12-16 14:00:00");
  EXPECT_NE(join(), before);
}

TEST_F(PagesTest, WhoIsInALeagueMayNotApply) {
  const auto apply = MakeRef<net::CSLeagueApplyReq>();
  apply->LeagueID = 102;
  // Puts him into a league as a plain member, so both ways in must refuse him because of that.
  Say("league 4");
  EXPECT_GT(Ask<net::CSLeagueApplyRes>(apply), 0);
  EXPECT_GT(Ask<net::CSLeagueRandEnterRes>(MakeRef<net::CSLeagueRandEnterReq>()), 0);
  EXPECT_TRUE(IsThere());
}

TEST_F(PagesTest, NobodyPaysForANameThatALeagueHas) {
  Say("league 1");
  // Enough for two new names, so that the second "Rose" is not refused for want of money.
  Say("addmoney 3 1000");
  // Each name comes with what it should cost: his own league's name, another league's, a free one,
  // and the free one again once it is his own.
  for (auto [name, price] : {std::pair{"向日葵花园", 0u}, {"守夜人", 0u}, {"Rose", 500u}, {"Rose", 0u}}) {
    const uint32_t before = Player().Money.at(3);
    const auto rename = MakeRef<net::CSLeagueRenameReq>();
    rename->LeagueName = name;
    // A rename succeeds exactly when it costs something.
    EXPECT_EQ(Ask<net::CSLeagueRenameRes>(rename) == 0, price > 0) << name;
    EXPECT_EQ(before - Player().Money.at(3), price) << name;
  }
}

TEST_F(PagesTest, CardsOfMembersTellTheirLeague) {
  Say("league 4");
  // A made-up member and the player himself, as their cards should name the same league.
  for (uint64_t role : {kFirstMember, kRole}) {
    const auto asked = MakeRef<net::CSRoleDetailReq>();
    asked->RoleID = role;
    Send(asked);
    const auto card = Last<net::CSRoleDetailRes>()->RoleData->BaseData;
    EXPECT_EQ(card->RoleID, role);
    EXPECT_EQ(card->LeagueName, "向日葵花园");
  }
  const auto apply = MakeRef<net::CSFriendApplyReq>();
  apply->ApplyRoleID = kFirstMember;
  Send(apply);
  // A made-up player takes a while to accept, and the new friend is then the last in the list.
  Wait(12);
  const auto friends = Last<net::CSFriendDataRes>();
  EXPECT_EQ(friends->FriendData[static_cast<size_t>(friends->FriendCnt - 1)]->RoleBaseData->RoleID, kFirstMember);
}

TEST_F(PagesTest, TheListOfMembersIsAsTheyAreNow) {
  Say("league 4");
  // Looks in the list told last. The role must be in it, since nothing else ends the search.
  const auto shown = [this](uint64_t role) {
    const auto members = Last<net::CSNotifyLeagueMemberData>()->LeagueMemberData;
    size_t i = 0;
    while (members->MemberList[i]->RoleBaseData->RoleID != role) ++i;
    return members->MemberList[i]->RoleBaseData;
  };
  Say("plantlevel 9");
  const uint32_t strength = shown(kRole)->FightVal;
  Say("plantlevel 20");
  EXPECT_GT(shown(kRole)->FightVal, strength);

  // A second player in the same league. The swaps let him act and then give the word back to the
  // first, who is the one to be told.
  Device other{.Account = 8};
  std::swap(Own, other);
  Enter();
  Say("league 4");
  Say("level 33");
  std::swap(Own, other);
  // Changes made by others arrive with the next second, not at once.
  PassSecond();
  EXPECT_EQ(shown(801)->Level, 33u) << "another player";
  // Counts the lists told so far, to show that a change which members can't see sends no new one.
  const int64_t told = Count<net::CSNotifyLeagueMemberData>();
  Say("addmoney 2 100");
  PassSecond();
  EXPECT_EQ(Count<net::CSNotifyLeagueMemberData>(), told) << "members don't see his money";
}

// The leader of the league plays, and one of its members looks on.
struct LeaderTest : PagesTest {
  // The order matters: the first player joins as a plain member, then the second enters and takes
  // the lead of that league. From here on Own is the leader and Member holds the first player,
  // whose role is kRole.
  void SetUp() override {
    PagesTest::SetUp();
    Say("league 4");
    std::swap(Own, Member);
    Enter();
    Say("league 1");
  }
  Device Member{.Account = 8};
};

TEST_F(LeaderTest, WhoIsSentAwayPlaysOn) {
  const auto kick = MakeRef<net::CSLeagueKickReq>();
  kick->KickRoleID = kRole;
  EXPECT_EQ(Ask<net::CSLeagueKickRes>(kick), 0);
  std::swap(Own, Member);
  PassSecond();
  // He learns it with his own next second, because the leader's request was answered on another
  // device.
  EXPECT_EQ(Last<net::CSNotifyRoleLeagueData>()->LeagueID, 0u);
  // Being sent away starts no wait, unlike leaving, so he can join again at once.
  EXPECT_EQ(Ask<net::CSLeagueRandEnterRes>(MakeRef<net::CSLeagueRandEnterReq>()), 0);
}

TEST_F(PagesTest, ALeagueIsGoneOnceItsLeaderDissolvesIt) {
  Say("league 1");
  EXPECT_EQ(Ask<net::CSLeagueDissolveRes>(MakeRef<net::CSLeagueDissolveReq>()), 0);
  const auto role = Last<net::CSNotifyRoleLeagueData>();
  EXPECT_EQ(role->LeagueID, 0u);
  EXPECT_GT(role->LastLeaveTime, 0) << "he waits before he joins the next one";
  Send(MakeRef<net::CSRefreshLeagueListReq>());
  const auto leagues = Last<net::CSRefreshLeagueListRes>();
  // A dissolved league would show up here as one without members.
  for (int32_t i = 0; i < leagues->LeagueCnt; ++i)
    EXPECT_GT(leagues->LeagueList[static_cast<size_t>(i)]->MemberCnt, 0);
}

TEST_F(PagesTest, WhatHeHasEarnedInAllOutlivesHisLeague) {
  enum RankType { kNow = 1, kInAll = 3 };
  const auto earned = [this](RankType type) {
    const auto asked = MakeRef<net::CSGetLeagueMemberRankReq>();
    asked->RankType = type;
    Send(asked);
    const auto ranks = Last<net::CSGetLeagueMemberRankRes>();
    // Rank counts from 1, so his own row is at Rank - 1.
    return ranks->RankList[static_cast<size_t>(ranks->Rank - 1)]->SpecParam[0];
  };
  Say("league 1");
  Say("contribute 100");
  EXPECT_EQ(Ask<net::CSLeagueDissolveRes>(MakeRef<net::CSLeagueDissolveReq>()), 0);
  // Puts him into another league, where what he earned before must count only in the total.
  Say("league 4");
  EXPECT_EQ(earned(kNow), 0u);
  EXPECT_EQ(earned(kInAll), 100u);
}

TEST_F(PagesTest, WhoComesLaterJoinsAsTheLeaderWantsIt) {
  Say("league 1");
  const auto league = Last<net::CSNotifyLeagueData>();
  // Copied now, to be compared with what later packets say.
  const int32_t members = league->LeagueMemberData->MemberCnt, waiting = league->LeagueApplyData->ApplyCnt;
  const auto passHour = [this](uint8_t check) {
    const auto conditions = MakeRef<net::CSLeagueChangeInfoReq>();
    conditions->JoinCondition->CheckType = check;
    EXPECT_EQ(Ask<net::CSLeagueChangeInfoRes>(conditions), 0);
    constexpr uint32_t kStep = 300;  // somebody comes at the end of one, whatever the time zone
    for (int32_t i = 0; i < 12; ++i) {
      // Goes to the last second of the present step, and the wait crosses into the next one: from
      // 1000 to 1199 and on past 1200. Somebody may come at every second such crossing, so twelve
      // steps give six chances.
      Server.SetTime(Server.Now() / kStep * kStep + kStep - 1);
      Wait(2);
    }
  };
  // With a check, whoever comes waits for an answer; without one, below, he becomes a member right
  // away.
  passHour(1);
  EXPECT_GT(Last<net::CSNotifyLeagueApplyData>()->LeagueApplyData->ApplyCnt, waiting);
  passHour(0);
  EXPECT_GT(Last<net::CSNotifyLeagueMemberData>()->LeagueMemberData->MemberCnt, members);
}

TEST_F(PagesTest, WhoHasAppliedToTwoLeaguesJoinsOne) {
  const auto found = [this](const char* name) {
    Say("addmoney 3 1000");
    const auto league = MakeRef<net::CSCreateLeagueReq>();
    league->LeagueName = name;
    EXPECT_EQ(Ask<net::CSCreateLeagueRes>(league), 0);
  };
  // Accepts everybody who waits and gives the number of members afterwards.
  const auto membersWithAll = [this] {
    const auto answer = MakeRef<net::CSLeagueApplyProcReq>();
    answer->IsAll = answer->Proc = 1;
    EXPECT_EQ(Ask<net::CSLeagueApplyProcRes>(answer), 0);
    Send(MakeRef<net::CSGetLeagueMemberRankReq>());
    return Last<net::CSGetLeagueMemberRankRes>()->Cnt;
  };
  found("Rose");
  Device other{.Account = 8};
  std::swap(Own, other);
  Enter();
  found("Fern");
  // A new league gets its applicants after 30 seconds. Both leagues are asked by the same three.
  Wait(31);
  // The founder and the three applicants. They then have a league, so the other leader is left
  // alone in his, although he accepts them as well.
  EXPECT_EQ(membersWithAll(), 4);
  std::swap(Own, other);
  EXPECT_EQ(membersWithAll(), 1);
}

// It would never answer.
TEST_F(PagesTest, AFullLeagueTakesNoApplication) {
  constexpr int32_t kFull = 21210160;
  // High enough that the refusal can't be about his level, which is checked before the room.
  Say("level 30");
  const auto search = MakeRef<net::CSSearchLeagueReq>();
  search->LeagueName = "守夜人";
  Ask<net::CSSearchLeagueRes>(search);
  const auto league = Last<net::CSSearchLeagueRes>()->LeagueList[0];
  // The test means something only if the league is full and asks its leader; otherwise it stops
  // here.
  ASSERT_EQ(league->MemberCnt, 50);
  ASSERT_EQ(league->JoinCondition->CheckType, 1);
  const auto apply = MakeRef<net::CSLeagueApplyReq>();
  apply->LeagueID = league->LeagueID;
  EXPECT_EQ(Ask<net::CSLeagueApplyRes>(apply), kFull);
}

TEST_F(PagesTest, ALeagueMayEndBeforeItAnswersAnApplication) {
  // Collects what the console reports while the application runs out.
  struct Log {
    std::string Lines;
    void Hear(ConsoleKind, const std::string& line, const std::string&) { Lines += line; }
  } log;
  Device leader{.Account = 8};
  std::swap(Own, leader);
  Enter();
  Say("league 1");
  const auto conditions = MakeRef<net::CSLeagueChangeInfoReq>();
  // Without a check the player would join at once and no application would be waiting.
  conditions->JoinCondition->CheckType = 1;
  EXPECT_EQ(Ask<net::CSLeagueChangeInfoRes>(conditions), 0);
  const auto apply = MakeRef<net::CSLeagueApplyReq>();
  apply->LeagueID = Last<net::CSNotifyRoleLeagueData>()->LeagueID;
  std::swap(Own, leader);
  EXPECT_EQ(Ask<net::CSLeagueApplyRes>(apply), 0);
  std::swap(Own, leader);
  EXPECT_EQ(Ask<net::CSLeagueDissolveRes>(MakeRef<net::CSLeagueDissolveReq>()), 0);
  std::swap(Own, leader);
  console::OnMessage.Add<&Log::Hear>(&log);
  // Longer than the 20 seconds that an application waits, so its timer runs when the league is
  // already gone.
  Wait(25);
  // The log is a local object, so it has to be taken off before the test returns.
  console::OnMessage.Remove<&Log::Hear>(&log);
  EXPECT_EQ(log.Lines, "");
  EXPECT_EQ(Last<net::CSNotifyRoleLeagueData>()->ApplyLeagueCnt, 0);
}

TEST_F(LeaderTest, MembersHearWhatHeDoes) {
  Say("addmoney 3 1000");
  const auto rename = MakeRef<net::CSLeagueRenameReq>();
  rename->LeagueName = "Ferns";
  const auto appoint = MakeRef<net::CSLeagueAppointReq>();
  appoint->RoleID = kRole;
  appoint->Pos = Leagues::kElder;
  const auto demote = MakeRef<net::CSLeagueAppointReq>();
  demote->RoleID = kRole;
  demote->Pos = Leagues::kMember;
  const auto accept = MakeRef<net::CSLeagueApplyProcReq>();
  // One of the applicants that the line `league 1` leaves waiting.
  accept->RoleID = 15001;
  accept->Proc = 1;
  const auto kick = MakeRef<net::CSLeagueKickReq>();
  kick->KickRoleID = 15001;
  const auto handOver = MakeRef<net::CSLeagueLeaderTransferReq>();
  handOver->TransferRoleID = kRole;
  EXPECT_EQ(Ask<net::CSLeagueRenameRes>(rename), 0);
  EXPECT_EQ(Ask<net::CSLeagueAppointRes>(appoint), 0);
  EXPECT_EQ(Ask<net::CSLeagueAppointRes>(demote), 0);
  EXPECT_EQ(Ask<net::CSLeagueApplyProcRes>(accept), 0);
  const auto members = Last<net::CSNotifyLeagueMemberData>()->LeagueMemberData;
  // Whoever was just accepted is last, and his time has to be carried over from the application.
  EXPECT_GT(members->MemberList[static_cast<size_t>(members->MemberCnt) - 1]->LastOnlineTime, 0u);
  EXPECT_EQ(Ask<net::CSLeagueKickRes>(kick), 0);
  EXPECT_EQ(Ask<net::CSLeagueLeaderTransferRes>(handOver), 0);
  std::swap(Own, Member);
  // Forgets earlier packets, so that what follows can only come from the next second.
  Told.clear();
  PassSecond();
  ASSERT_TRUE(Last<net::CSNotifyLeagueBaseData>());
  EXPECT_EQ(Last<net::CSNotifyLeagueBaseData>()->LeagueBaseData->LeagueName, "Ferns");
  const auto log = Last<net::CSNotifyLeagueLogData>()->LeagueLogData;
  using enum net::LEAGUE_LOG_TYPE;
  // The log may hold older entries, so only the last six are compared, in the order of the
  // requests above.
  auto at = static_cast<size_t>(log->LogCnt) - 6;
  for (const auto type : {LEAGUE_LOG_TYPE_RENAME, LEAGUE_LOG_TYPE_APPOINT, LEAGUE_LOG_TYPE_MOVE_POS,
                          LEAGUE_LOG_TYPE_MEMBER_JOIN, LEAGUE_LOG_TYPE_KICK, LEAGUE_LOG_TYPE_TRANSFER}) {
    EXPECT_EQ(log->LogList[at++]->Type, static_cast<int32_t>(type));
  }
  Told.clear();
  PassSecond();
  EXPECT_EQ(Count<net::CSNotifyLeagueBaseData>() + Count<net::CSNotifyLeagueLogData>(), 0) << "it is no news now";
}

// What he sees may be a second old, and his questions wait for him even longer.
TEST_F(PagesTest, WhoComesTooLateInALeagueIsRefused) {
  constexpr uint64_t kNobody = 99;
  const auto apply = MakeRef<net::CSLeagueApplyReq>();
  const auto look = MakeRef<net::CSGetLeagueDataReq>();
  const auto kick = MakeRef<net::CSLeagueKickReq>();
  const auto handOver = MakeRef<net::CSLeagueLeaderTransferReq>();
  // Neither a league nor a member has this number, so each request is about somebody or something
  // that is gone.
  apply->LeagueID = look->LeagueID = kick->KickRoleID = handOver->TransferRoleID = kNobody;
  EXPECT_GT(Ask<net::CSLeagueApplyRes>(apply), 0);
  EXPECT_GT(Ask<net::CSGetLeagueDataRes>(look), 0);
  Say("league 1");
  EXPECT_GT(Ask<net::CSLeagueKickRes>(kick), 0);
  EXPECT_GT(Ask<net::CSLeagueLeaderTransferRes>(handOver), 0);
  EXPECT_GT(Ask<net::CSLeagueLeaveRes>(MakeRef<net::CSLeagueLeaveReq>()), 0) << "he leads it";
  EXPECT_TRUE(IsThere());
}
}  // namespace
}  // namespace stand_in
