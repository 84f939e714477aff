#include "tools/stand_in_server/leagues.h"
#include "base/format.h"
#include "base/text.h"
#include "config/rows/goods.h"
#include "config/rows/league.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/league_config_mgr.h"
#include "proto/activity.h"
#include "proto/battle_request.h"
#include "proto/chapter_result.h"
#include "proto/chat.h"
#include "proto/friend.h"
#include "proto/league.h"
#include "proto/league_boss.h"
#include "proto/league_manage.h"
#include "proto/league_member.h"
#include "proto/plant.h"
#include "proto/role.h"
#include "proto/role_data.h"
#include "tools/stand_in_server/other_players.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, AYoungLeagueHasEnoughTasksForAllBoxes) {
  constexpr int32_t kFirstLevel = 1;
  int32_t most = 0;
  for (const auto& task : LeagueTables().GetLeagueTaskConfigs()) {
    const auto way = ItemConfigMgr::Instance().GetGetGoodsWayConfig(task->JumpID);
    const auto system = LeagueTables().GetLeagueSystemConfig(way ? static_cast<int32_t>(way->FuncID) : 0);
    if (!system || system->OpenLevel <= kFirstLevel) most += static_cast<int32_t>(task->Liveness);
  }
  for (const auto& box : LeagueTables().GetLeagueTaskRewardConfigs()) EXPECT_LE(box->Liveness, most);
}

// The boss comes anew each day with the first member who does, and that one hears of it.
TEST_F(PagesTest, TheFirstMemberOfADayMeetsTheBoss) {
  constexpr uint32_t kBoss = 189;
  Say("league 3");
  LogOut();
  Server.Command("nextday");
  Wait(1);
  Enter();
  const auto told = Last<net::CSNotifyActivityOpenConfig>();
  bool isOpen = false;
  for (int32_t i = 0; i < told->ActivityCount; ++i) isOpen |= told->ActivityList[i]->ActivityType == kBoss;
  EXPECT_TRUE(isOpen);
}

TEST_F(PagesTest, EachLevelOfALeaguePaysTheWagesThatItShows) {
  for (const auto& level : LeagueTables().GetAllConfig()) {
    Say(Format("league 4 {0}", level->Grade));
    net::CSBootyAwardList shown;
    AddRewards(shown, static_cast<uint32_t>(level->WeekBootyID));
    EXPECT_GE(Last<net::CSNotifyLeagueSalaryData>()->RecvValue, shown.AwardItem[0]->AwardItemCnt) << level->Grade;
  }
}

TEST_F(PagesTest, WhatMembersChargeAddsToTheWagesOfTheWeek) {
  const auto pool = [this] { return Last<net::CSNotifyLeagueSalaryData>(); };
  Say("league 4");
  const int32_t charged = pool()->ChargeSalaryPoolValue, count = pool()->ChargeCnt;
  Say("charge 30");
  Say("charge 6");
  EXPECT_EQ(pool()->ChargeSalaryPoolValue, charged + 36);
  EXPECT_EQ(pool()->ChargeCnt, count + 1);
  Server.Command("settime 2026-12-21 12:00:00");
  PassSecond();
  EXPECT_EQ(pool()->ChargeSalaryPoolValue, charged);
}

TEST_F(PagesTest, ALeagueWelcomesWhoComes) {
  Say("level 20");
  Send(MakeRef<net::CSLeagueRandEnterReq>());
  EXPECT_EQ(Last<net::CSChatNotifySpeak>()->ChatItemData[0]->Text, Player().Name);
  Wait(4);
  EXPECT_GE(Last<net::CSChatNotifySpeak>()->ChatItemData[0]->RoleBaseData->RoleID, kFirstMember);
}

TEST_F(PagesTest, WhoHasLeftALeagueFindsAnotherOne) {
  const auto join = [this] {
    EXPECT_EQ(Ask<net::CSLeagueRandEnterRes>(MakeRef<net::CSLeagueRandEnterReq>()), 0);
    return Server.LeagueOf(kRole);
  };
  Say("level 20");
  const std::string before = join();
  Send(MakeRef<net::CSLeagueLeaveReq>());
  Server.Command("settime 2026-12-16 14:00:00");
  EXPECT_NE(join(), before);
}

TEST_F(PagesTest, WhoIsInALeagueMayNotApply) {
  const auto apply = MakeRef<net::CSLeagueApplyReq>();
  apply->LeagueID = 102;
  Say("league 4");
  EXPECT_GT(Ask<net::CSLeagueApplyRes>(apply), 0);
  EXPECT_GT(Ask<net::CSLeagueRandEnterRes>(MakeRef<net::CSLeagueRandEnterReq>()), 0);
  EXPECT_TRUE(IsThere());
}

TEST_F(PagesTest, NobodyPaysForANameThatALeagueHas) {
  Say("league 1");
  Say("addmoney 3 1000");
  for (auto [name, price] : {std::pair{"向日葵花园", 0u}, {"守夜人", 0u}, {"Rose", 500u}, {"Rose", 0u}}) {
    const uint32_t before = Player().Money.at(3);
    const auto rename = MakeRef<net::CSLeagueRenameReq>();
    rename->LeagueName = name;
    EXPECT_EQ(Ask<net::CSLeagueRenameRes>(rename) == 0, price > 0) << name;
    EXPECT_EQ(before - Player().Money.at(3), price) << name;
  }
}

TEST_F(PagesTest, WhomHeMeetsIsFoundByHisName) {
  for (uint64_t role : {uint64_t{15002}, uint64_t{6005}, kFirstMember}) {
    const auto search = MakeRef<net::CSFriendSearchReq>();
    search->Name = ToLower(FindOtherPlayer(role)->Name);
    EXPECT_EQ(Ask<net::CSFriendSearchRes>(search), 0);
    EXPECT_EQ(Last<net::CSFriendSearchRes>()->SearchRoleData->RoleBaseData->RoleID, role);
  }
}

TEST_F(PagesTest, OtherStrangersAreRecommendedEachTime) {
  const auto first = [this] {
    Send(MakeRef<net::CSFriendRecommendReq>());
    return Last<net::CSFriendRecommendRes>()->RecommendFriendList[0]->RoleBaseData->RoleID;
  };
  const uint64_t before = first();
  EXPECT_NE(first(), before);
}

TEST_F(PagesTest, CardsOfMembersTellTheirLeague) {
  Say("league 4");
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
  Wait(12);
  const auto friends = Last<net::CSFriendDataRes>();
  EXPECT_EQ(friends->FriendData[static_cast<size_t>(friends->FriendCnt - 1)]->RoleBaseData->RoleID, kFirstMember);
}

TEST_F(PagesTest, TheListOfMembersIsAsTheyAreNow) {
  Say("league 4");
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

  Device other{.Account = 8};
  std::swap(Own, other);
  Enter();
  Say("league 4");
  Say("level 33");
  std::swap(Own, other);
  PassSecond();
  EXPECT_EQ(shown(801)->Level, 33u) << "another player";
  const int64_t told = Count<net::CSNotifyLeagueMemberData>();
  Say("addmoney 2 100");
  PassSecond();
  EXPECT_EQ(Count<net::CSNotifyLeagueMemberData>(), told) << "members don't see his money";
}

// The leader of the league plays, and one of its members looks on.
struct LeaderTest : PagesTest {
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
  EXPECT_EQ(Last<net::CSNotifyRoleLeagueData>()->LeagueID, 0u);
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
    return ranks->RankList[static_cast<size_t>(ranks->Rank - 1)]->SpecParam[0];
  };
  Say("league 1");
  Say("contribute 100");
  EXPECT_EQ(Ask<net::CSLeagueDissolveRes>(MakeRef<net::CSLeagueDissolveReq>()), 0);
  Say("league 4");
  EXPECT_EQ(earned(kNow), 0u);
  EXPECT_EQ(earned(kInAll), 100u);
}

TEST_F(PagesTest, WhoComesLaterJoinsAsTheLeaderWantsIt) {
  Say("league 1");
  const auto league = Last<net::CSNotifyLeagueData>();
  const int32_t members = league->LeagueMemberData->MemberCnt, waiting = league->LeagueApplyData->ApplyCnt;
  const auto passHour = [this](uint8_t check) {
    const auto conditions = MakeRef<net::CSLeagueChangeInfoReq>();
    conditions->JoinCondition->CheckType = check;
    EXPECT_EQ(Ask<net::CSLeagueChangeInfoRes>(conditions), 0);
    constexpr uint32_t kStep = 300;  // somebody comes at the end of one, whatever the time zone
    for (int32_t i = 0; i < 12; ++i) {
      Server.SetTime(Server.Now() / kStep * kStep + kStep - 1);
      Wait(2);
    }
  };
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
  Wait(31);
  EXPECT_EQ(membersWithAll(), 4);
  std::swap(Own, other);
  EXPECT_EQ(membersWithAll(), 1);
}

// It would never answer.
TEST_F(PagesTest, AFullLeagueTakesNoApplication) {
  constexpr int32_t kFull = 21210160;
  Say("level 30");
  const auto search = MakeRef<net::CSSearchLeagueReq>();
  search->LeagueName = "守夜人";
  Ask<net::CSSearchLeagueRes>(search);
  const auto league = Last<net::CSSearchLeagueRes>()->LeagueList[0];
  ASSERT_EQ(league->MemberCnt, 50);
  ASSERT_EQ(league->JoinCondition->CheckType, 1);
  const auto apply = MakeRef<net::CSLeagueApplyReq>();
  apply->LeagueID = league->LeagueID;
  EXPECT_EQ(Ask<net::CSLeagueApplyRes>(apply), kFull);
}

TEST_F(PagesTest, ALeagueMayEndBeforeItAnswersAnApplication) {
  struct Log {
    std::string Lines;
    void Hear(ConsoleKind, const std::string& line, const std::string&) { Lines += line; }
  } log;
  Device leader{.Account = 8};
  std::swap(Own, leader);
  Enter();
  Say("league 1");
  const auto conditions = MakeRef<net::CSLeagueChangeInfoReq>();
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
  Wait(25);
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
  EXPECT_GT(members->MemberList[static_cast<size_t>(members->MemberCnt) - 1]->LastOnlineTime, 0u);
  EXPECT_EQ(Ask<net::CSLeagueKickRes>(kick), 0);
  EXPECT_EQ(Ask<net::CSLeagueLeaderTransferRes>(handOver), 0);
  std::swap(Own, Member);
  Told.clear();
  PassSecond();
  ASSERT_TRUE(Last<net::CSNotifyLeagueBaseData>());
  EXPECT_EQ(Last<net::CSNotifyLeagueBaseData>()->LeagueBaseData->LeagueName, "Ferns");
  const auto log = Last<net::CSNotifyLeagueLogData>()->LeagueLogData;
  using enum net::LEAGUE_LOG_TYPE;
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
  apply->LeagueID = look->LeagueID = kick->KickRoleID = handOver->TransferRoleID = kNobody;
  EXPECT_GT(Ask<net::CSLeagueApplyRes>(apply), 0);
  EXPECT_GT(Ask<net::CSGetLeagueDataRes>(look), 0);
  Say("league 1");
  EXPECT_GT(Ask<net::CSLeagueKickRes>(kick), 0);
  EXPECT_GT(Ask<net::CSLeagueLeaderTransferRes>(handOver), 0);
  EXPECT_GT(Ask<net::CSLeagueLeaveRes>(MakeRef<net::CSLeagueLeaveReq>()), 0) << "he leads it";
  EXPECT_TRUE(IsThere());
}

TEST_F(PagesTest, MembersLowerThePriceEachDayAndThePlayerOnce) {
  const auto cut = [this] {
    return Ask<net::CSLeagueDiscountStoreDiscountRes>(MakeRef<net::CSLeagueDiscountStoreDiscountReq>());
  };
  const auto cuts = [this] {
    return Last<net::CSNotifyLeagueDiscountStoreData>()->LeagueDiscountStoreData->DiscountRecordNum;
  };
  Say("league 4");
  EXPECT_EQ(cuts(), 4);
  EXPECT_EQ(cut(), 0);
  EXPECT_GT(cut(), 0) << "he is refused, and stays there";
  EXPECT_EQ(cuts(), 5);
  Say("settime 2026-12-17 12:00:00");
  Wait(1);
  EXPECT_EQ(cut(), 0);
  EXPECT_EQ(cuts(), 5);
}

TEST_F(PagesTest, APlantRaisedByTwoLevelsCountsTwiceForItsLeague) {
  constexpr size_t kRaisePlants = 3;  // its place among the tasks
  Say("league 4");
  const auto raise = MakeRef<net::CSPlantUpLevelReq>();
  raise->PlantID = 101;
  raise->UpCnt = 2;
  Say("additem 2102 100");
  Say("addmoney 2 10000");
  ASSERT_EQ(Ask<net::CSPlantUpLevelRes>(raise), 0);
  EXPECT_EQ(Last<net::CSNotifyRoleLeagueData>()->TaskList[kRaisePlants]->Progress, 2);
}

TEST_F(PagesTest, TasksShowHowActiveAMemberIsThisWeek) {
  const auto active = [this] {
    const auto asked = MakeRef<net::CSGetLeagueMemberRankReq>();
    asked->RankType = 1;
    Send(asked);
    const auto ranking = Last<net::CSGetLeagueMemberRankRes>();
    return ranking->RankList[static_cast<size_t>(ranking->Rank) - 1]->SpecParam[1];
  };
  Say("league 4");
  EXPECT_EQ(active(), 0u);
  EXPECT_EQ(Ask<net::CSLeagueTaskAwardRes>(MakeRef<net::CSLeagueTaskAwardReq>()), 0);
  EXPECT_EQ(active(), 10u) << "he has logged in";
  for (const auto& [day, points] : {std::pair(20, 10u), {21, 0u}}) {
    Server.Command(Format("settime 2026-12-{0} 12:00:00", day));
    PassSecond();
    EXPECT_EQ(active(), points) << day;
  }
}

TEST_F(PagesTest, TasksOfALeagueCountForItsWages) {
  const auto contribution = [this] { return Last<net::CSNotifyLeagueSalaryData>()->Contribution; };
  Say("league 4");
  EXPECT_EQ(contribution(), 0);
  EXPECT_EQ(Ask<net::CSLeagueTaskAwardRes>(MakeRef<net::CSLeagueTaskAwardReq>()), 0);
  EXPECT_GT(contribution(), 0);
}

struct LeagueBossTest : PagesTest {
  static constexpr int32_t kBoss = 11001;
  int32_t LineUp(std::initializer_list<int32_t> plants) {
    const auto request = MakeRef<net::CSGridFightEnterReq>();
    request->Plan = 13;
    for (int32_t plant : plants) {
      net::CSPvpDuelGridPlantData& entry = *request->PlantList[static_cast<size_t>(request->PlantCnt++)];
      entry.ItemID = plant;
      entry.GridIdx = 16 + request->PlantCnt;
    }
    return Ask<net::CSGridFightEnterRes>(request);
  }
};

// However the fight ends.
TEST_F(LeagueBossTest, MeetsEachPlantOnce) {
  constexpr int32_t kTooFew = 21001077, kHasFought = 21210156;
  Say("league 4");
  EXPECT_EQ(Start(kBoss), kTooFew);
  EXPECT_EQ(LineUp({}), kTooFew);
  ASSERT_EQ(LineUp({201}), 0);
  ASSERT_EQ(Start(kBoss), 0);
  Enter();
  ASSERT_EQ(Start(kBoss), 0) << "the same fight";
  ASSERT_EQ(End(false, false), 0);
  const auto later = [this] {
    Server.Command("settime 2026-12-16 13:00:00");
    Wait(1);
  };
  later();
  EXPECT_EQ(Start(kBoss), kHasFought);
  ASSERT_EQ(LineUp({201, 202}), 0);
  EXPECT_EQ(Start(kBoss), kHasFought);
  ASSERT_EQ(LineUp({202}), 0);
  Strikers = 0;
  ASSERT_EQ(Start(kBoss), 0);
  ASSERT_EQ(End(false, false), 0);  // nobody has fought
  Server.Command("settime 2026-12-16 14:00:00");
  Wait(1);
  ASSERT_EQ(Start(kBoss), 0);
  Send(MakeRef<net::CSHeatBeatReq>());
  Enter();
  Send(MakeRef<net::CSRefuseContinueChapterReq>());
  EXPECT_EQ(Start(kBoss), kHasFought);
  const int32_t next = Last<net::CSNotifyLeagueBossData>()->NextChapterID;
  EXPECT_NE(next, Last<net::CSNotifyLeagueBossData>()->ChapterID);
  Server.Command("nextday");
  Wait(1);
  EXPECT_EQ(Last<net::CSNotifyLeagueBossData>()->ChapterID, next);
  EXPECT_EQ(Start(next), 0);
}

TEST_F(LeagueBossTest, IsNotWonByWhoHasOnlyReachedHim) {
  Say("league 4");
  ASSERT_EQ(LineUp({201}), 0);
  ASSERT_EQ(Start(kBoss), 0);
  ASSERT_EQ(End(true), 0);
  Send(MakeRef<net::CSLevelOpenNextStageReq>());
  ASSERT_EQ(End(false), 0);
  EXPECT_EQ(Last<net::CSNotifyFinChapter>()->Stage, 1);
}

TEST_F(LeagueBossTest, ComesAtEightByTheCalendar) {
  Server.Command("bosshours 1");
  Say("league 4");
  ASSERT_EQ(LineUp({201}), 0);
  const auto startAt = [this](const char* time) {
    Server.Command(std::string("settime 2026-12-17 ") + time);
    Wait(2);
    return Start(Last<net::CSNotifyLeagueBossData>()->ChapterID);
  };
  EXPECT_GT(startAt("07:59:50"), 0);
  EXPECT_EQ(startAt("08:00:00"), 0);
  constexpr uint32_t kActivity = 189;
  EXPECT_EQ(Last<net::CSNotifyLeagueBossData>()->NextChapterTime, Server.EndOf(kActivity));
}

TEST_F(LeagueBossTest, ShowsWhatPlayersHaveDoneUntilTheNextOneComes) {
  Server.Command("bosshours 1");
  Say("league 4");
  const auto scoreAt = [this](const char* time) {
    Server.Command(std::string("settime ") + time);
    Wait(2);
    return Last<net::CSNotifyLeagueData>()->LeagueBossData->TotalScore;
  };
  const uint64_t byMembers = scoreAt("2026-12-17 20:00:00");
  Say("bossscore 100");
  EXPECT_EQ(scoreAt("2026-12-18 00:10:00"), byMembers + 100);
  EXPECT_EQ(scoreAt("2026-12-18 08:00:00"), byMembers);
}

TEST_F(LeagueBossTest, ListsTheNewestFightFirst) {
  Say("league 4");
  for (const uint32_t score : {100u, 200u}) {
    Say(Format("bossscore {0}", score));
    const auto log = Last<net::CSNotifyLeagueLogData>()->LeagueLogData;
    ASSERT_GT(log->BossLogCnt, 1);
    EXPECT_EQ(log->BossLogList[0]->Score, score);
  }
}

TEST_F(LeagueBossTest, WhoWasKickedEndsHisBattleWithTheBoss) {
  Say("league 4");
  ASSERT_EQ(LineUp({201}), 0);
  ASSERT_EQ(Start(kBoss), 0);
  Say("kicked");
  EXPECT_EQ(End(false), 0);
  EXPECT_TRUE(Last<net::CSNotifyFinChapter>());
  EXPECT_GT(Start(kBoss), 0);
  const auto donation = MakeRef<net::CSLeagueBuildReq>();
  donation->BuildID = 1;
  EXPECT_GT(Ask<net::CSLeagueBuildRes>(donation), 0);
  EXPECT_TRUE(IsThere());
}

TEST_F(PagesTest, DonationsStandInTheLog) {
  const auto donation = MakeRef<net::CSLeagueBuildReq>();
  donation->BuildID = 2;
  Say("addmoney 2 5000");
  Say("league 4");
  for (int32_t i = 0; i < 3; ++i) EXPECT_EQ(Ask<net::CSLeagueBuildRes>(donation), 0);
  donation->BuildID = 1;
  EXPECT_EQ(Ask<net::CSLeagueBuildRes>(donation), 0);
  const auto log = Last<net::CSNotifyLeagueLogData>()->LeagueLogData;
  ASSERT_EQ(log->BuildLogCnt, log->BuildLogList.Max());
  EXPECT_EQ(log->BuildLogList[0]->DailyAddGangExp, 20);
  EXPECT_EQ(log->BuildLogList[2]->DailyAddGangExp, 10) << "the newest";
}
TEST_F(PagesTest, MembersGiveSomethingEachDayWhenTheyAreThere) {
  const auto firstBox = static_cast<int32_t>(LeagueTables().GetAllDonateRewardCfgs()[0]->Progress);
  const auto expectGifts = [=, this] {
    const auto league = Last<net::CSNotifyLeagueData>();
    EXPECT_EQ(league->LeagueBaseData->BuildProgress, firstBox);
    const auto members = league->LeagueMemberData;
    const auto gift = league->LeagueLogData->BuildLogList[2];
    size_t giver = 0;
    while (members->MemberList[giver]->RoleBaseData->RoleName != gift->RoleName) ++giver;
    EXPECT_EQ(members->MemberList[giver]->LastOnlineTime, gift->BuildTime);
  };
  Say("league 4");
  expectGifts();
  Server.Command("nextday");
  Wait(1);
  expectGifts();
}
TEST_F(PagesTest, WhoWasJustSentAwayPaysForNoDonation) {
  const auto donation = MakeRef<net::CSLeagueBuildReq>();
  donation->BuildID = 2;
  Say("addmoney 2 5000");
  const uint32_t gold = Player().Money.at(2);
  EXPECT_GT(Ask<net::CSLeagueBuildRes>(donation), 0);
  EXPECT_EQ(Player().Money.at(2), gold);
}
TEST_F(PagesTest, WhoWasJustSentAwayGetsHisWagesInTheNextLeague) {
  const auto wages = MakeRef<net::CSLeagueRecvWeekSalaryReq>();
  wages->SalaryType = 1;  // for his position
  EXPECT_GT(Ask<net::CSLeagueRecvWeekSalaryRes>(wages), 0);
  Say("league 4");
  EXPECT_EQ(Ask<net::CSLeagueRecvWeekSalaryRes>(wages), 0);
}

// Also his place among the members counts.
TEST_F(PagesTest, APlaceWithTheBossIsPaidForWhoHasFought) {
  constexpr int32_t kBossScore = 602;
  Say("league 4");
  const auto letters = [&] {
    const auto asked = MakeRef<net::CSGetLeagueRankReq>();
    asked->RankID = kBossScore;
    Send(asked);
    const int32_t place = Last<net::CSGetLeagueRankRes>()->SelfRanking;
    Server.Command("nextday");
    Wait(1);
    return Letters(Format("联盟首领积分：第{0}名", place)).size();
  };
  const auto contribution = [this] { return Last<net::CSNotifyLeagueSalaryData>()->Contribution; };
  EXPECT_EQ(letters(), 0u);
  EXPECT_EQ(contribution(), 0);
  Say("bossscore 1200");
  EXPECT_EQ(letters(), 1u);
  EXPECT_EQ(contribution(), 100);
  EXPECT_EQ(letters(), 1u) << "another day";
  EXPECT_EQ(contribution(), 100);
}

TEST_F(PagesTest, TheWagesOfAWeekAreThoseThatTheirPageTells) {
  constexpr uint32_t kMoney = 3;
  Say("league 4");
  Say("bossscore 50000");
  Say("contribute 100");
  const int32_t told = Last<net::CSNotifyLeagueSalaryData>()->RecvValue;
  const uint32_t before = Player().Money.at(kMoney);
  ASSERT_EQ(Ask<net::CSLeagueRecvWeekSalaryRes>(MakeRef<net::CSLeagueRecvWeekSalaryReq>()), 0);
  EXPECT_EQ(Player().Money.at(kMoney) - before, static_cast<uint32_t>(told));
  EXPECT_GT(told, 0);
}
}  // namespace
}  // namespace stand_in
