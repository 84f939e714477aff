// What the client knows of a league: who may do what, what waits for the player, and what is left when he leaves.
#include <gtest/gtest.h>

#include "base/console.h"
#include "config/rows/function.h"
#include "config/rows/league.h"
#include "config/rows/plant.h"
#include "config/rows/player_level.h"
#include "config/tables/test_tables.h"
#include "core/service/upcalls.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ILeagueUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/grid_plans/battle_fight_plan_data.h"
#include "game/league/league_data_mgr.h"
#include "game/league/league_net_mgr.h"
#include "game/net/owed_answers.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/red_point/red_points.h"
#include "game/text/time_util.h"
#include "proto/duel.h"
#include "proto/game_play_notify.h"
#include "proto/guide.h"
#include "proto/league.h"
#include "proto/league_boss.h"
#include "proto/league_manage.h"
#include "proto/league_member.h"
#include "proto/pet.h"
#include "proto/plant.h"
#include "proto/role.h"

void InGame_game_league();

namespace {
constexpr uint64_t kMe = 7001;
constexpr uint32_t kNow = 200000, kShared = 2;
constexpr int32_t kLeader = 1, kElder = 3, kMember = 4;

struct LeagueTest : testing::Test, IUiUpcalls {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::LeagueParamConfig>("FuncID\tParam\n9\t86400\n");
    tables.Add<ResDef::LeagueBuildConfig>(
        "BuildID\tCostType\tCostCurrency\tCostCurrencyCnt\tDailyFrequencyLimit\n1\t1\t1\t100\t3\n2\t1\t2\t10\t1"
        "\n");
    tables.Add<ResDef::LeagueBuildRewardConfig>("Progress\n100\n200\n");
    tables.Add<ResDef::LeagueTaskRewardConfig>("Liveness\n20\n50\n");
    tables.Add<ResDef::LeagueSkillBaseConfig>(
        "SkillID\tSkillType\tPreSkillIdList\tLevelLimit\tSkillLine\n1\t1\t\t5\t1\n2\t1\t1\t5\t3\n3\t2\t\t5\t1\n");
    tables.Add<ResDef::LeagueSkillUpLevelConfig>(
        "SkillID\tSkillLevel\tNeedLeagueLevel\tNeedPreSkillLevel\tElementType\tTargetType\n"
        "1\t1\t0\t0\t4\t1\n1\t2\t0\t0\t4\t1\n2\t1\t0\t2\t0\t2\n3\t1\t3\t0\t4\t1\n");
    tables.Add<ResDef::LeagueSystemConfig>("ID\tOpenLevel\n305\t1\n306\t2\n");
    tables.Add<ResDef::LeagueBossFuncConfig>("FuncID\tFuncParam\n1\t1\n3\t600\n14\t72000\n");
    tables.Add<ResDef::LeagueBossBoxConfig>("BoxID\tScore\n1\t100\n2\t200\n3\t300\n");
  }
  void SetUp() override {
    console::SetPrinting(false);
    BaseClsTemplate<IUiUpcalls>::RegistImp(this);
    TimeUtil::SetServerTime(kNow, 0);
    SetCurPlayer(MakeRef<PlayerData>());
    CurPlayer()->roleid = kMe;
    LeagueNetMgr::Instance().Init();
  }
  void TearDown() override {
    Mine().OnRoleLogout();
    SetCurPlayer(nullptr);
  }
  void ShowTipMsg(const std::string& text, TipSign) override { Heard += text + " "; }
  static LeagueDataMgr& Mine() { return LeagueData(); }

  template <class Change>
  void TellRole(Change change) {
    auto told = MakeRef<net::CSNotifyRoleLeagueData>();
    told->LeagueID = 5;
    change(*told);
    Server.Receive(told);
  }
  void TellLeague(int32_t ownPos, int32_t level, int32_t applications = 0) {
    auto told = MakeRef<net::CSNotifyLeagueData>();
    told->LeagueBaseData->Level = level;
    told->LeagueBaseData->BuildProgress = 150;
    told->LeagueBaseData->LeagueMoney = 30;
    told->LeagueMemberData->MemberCnt = 1;
    told->LeagueMemberData->MemberList[0]->Pos = ownPos;
    told->LeagueMemberData->MemberList[0]->Contribute = 40;
    told->LeagueMemberData->MemberList[0]->RoleBaseData->RoleID = kMe;
    told->LeagueApplyData->ApplyCnt = applications;
    told->LeagueSkillData->LeagueSkillCnt = 1;
    told->LeagueSkillData->LeagueSkillList[0]->SkillID = 9;  // no table knows it
    Server.Receive(told);
  }
  void OpenFunction(ResDef::FuncType function) {
    static const bool done = (InGame_game_league(), true);
    ASSERT_TRUE(done);
    FuncOpenMgr::Instance().Init();
    auto opened = MakeRef<net::CSGuideFuncOpenedRes>();
    opened->FuncOpenedList[opened->FuncOpenedCnt++] = static_cast<uint32_t>(function);
    Server.Receive(opened);
  }
  ScriptedConnection Server;
  std::string Heard;
};

TEST_F(LeagueTest, WithTheLeagueAllThatBelongsToItGoes) {
  TellRole([](auto& role) { role.PersonSkillCnt = 0; });
  TellLeague(kElder, 1, 1);
  EXPECT_TRUE(Mine().HaveManageRed());
  const auto contribution = [] {
    return CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_LEAGUE_CONTRIBUTION);
  };
  EXPECT_EQ(contribution(), 40);
  auto members = MakeRef<net::CSNotifyLeagueMemberData>();
  Mine().LeagueMemberData()->CopyTo(members->LeagueMemberData);
  members->LeagueMemberData->MemberList[0]->Contribute = 25;
  Server.Receive(members);
  EXPECT_EQ(contribution(), 25) << "he has paid for something";
  EXPECT_FALSE(Mine().Levels(kShared).Empty());

  TellRole([](auto& role) {
    role.LeagueID = 0;
    role.LastLeaveTime = kNow - 3600;
  });
  EXPECT_FALSE(Mine().HaveOwnLeagueData() || Mine().LeagueBaseData() || Mine().HaveManageRed());
  EXPECT_TRUE(Mine().Levels(kShared).Empty());
  EXPECT_EQ(contribution(), 0);
  EXPECT_EQ(Mine().GetJoinTime(), 82800);
}

TEST_F(LeagueTest, WhoLosesItReadsSoOnce) {
  const auto tell = [this](uint64_t league) {
    TellRole([=](auto& role) { role.LeagueID = league; });
    return std::exchange(Heard, {});
  };
  constexpr std::pair<uint64_t, const char*> kNews[] = {{0, ""}, {5, ""}, {5, ""}, {0, "id:21210162 "},
                                                        {0, ""}, {5, ""}};
  for (const auto& [league, heard] : kNews) EXPECT_EQ(tell(league), heard);
  Mine().OnRoleLogout();
  EXPECT_EQ(tell(0), "") << "another player follows, who has none";
}

TEST_F(LeagueTest, OnlyThoseWhoLeadSeeWhoWantsToJoin) {
  for (const auto& [pos, sees] : {std::pair{kLeader, true}, {kElder, true}, {kMember, false}}) {
    TellLeague(pos, 1, 1);
    EXPECT_EQ(Mine().HaveManageRed(), sees) << pos;
  }
}

TEST_F(LeagueTest, WhoJoinsSeesAtOnceWhatWaitsForHim) {
  OpenFunction(ResDef::FuncType::FUNC_TYPE_LEAGUE_DATING);
  EXPECT_FALSE(IsRed(ResDef::FuncType::FUNC_TYPE_LEAGUE));
  TellRole([](auto&) {});
  TellLeague(kLeader, 1, 1);
  EXPECT_TRUE(IsRed(ResDef::FuncType::FUNC_TYPE_LEAGUE));
}

TEST_F(LeagueTest, BuildingsThatAreStillClosedAreNotRed) {
  constexpr auto kStore = ResDef::FuncType::FUNC_TYPE_LEAGUE_KANYIDAO;
  OpenFunction(kStore);
  TellRole([](auto&) {});
  auto store = MakeRef<net::CSNotifyLeagueDiscountStoreData>();
  store->LeagueDiscountStoreData->MaxDiscountCnt = 5;
  Server.Receive(store);
  for (const auto& [level, isRed] : {std::pair{1, false}, {2, true}}) {
    TellLeague(kMember, level);
    EXPECT_EQ(IsRed(kStore), isRed) << level;
  }
}

TEST_F(LeagueTest, DonationsAndBoxesAreCountedByDay) {
  ResDef::LeagueBuildConfig gold, diamonds;
  gold.BuildID = 1;
  gold.DailyFrequencyLimit = 3;
  diamonds.BuildID = 2;
  diamonds.DailyFrequencyLimit = 1;
  TellLeague(kMember, 1);
  TellRole([](auto& role) {
    role.DailyBuildCnt = 1;
    role.DailyBuildList[0]->BuildID = 1;
    role.DailyBuildList[0]->BuildCnt = 3;
    role.DailyBuildList[1]->BuildID = 2;  // not counted: it is of another day
    role.DailyBuildList[1]->BuildCnt = 1;
  });
  EXPECT_EQ(Mine().DonationsLeft(gold), 0);
  EXPECT_EQ(Mine().DonationsLeft(diamonds), 1);
  EXPECT_TRUE(Mine().HaveLeagueBuildRed()) << "the first box";
  TellRole([](auto& role) {
    role.AwardBuildCnt = 1;
    role.AwardBuildList[0] = 100;
    role.TaskActive = 60;
    role.TaskActiveCnt = 1;
    role.TaskActiveList[0] = 50;
  });
  EXPECT_FALSE(Mine().HaveLeagueBuildRed()) << "he can't pay for any donation";
  EXPECT_TRUE(Mine().CheckTaskActiveCanGet(20));
  EXPECT_FALSE(Mine().CheckTaskActiveCanGet(50));
}

TEST_F(LeagueTest, SkillsWaitForThoseBeforeThemAndForTheLeague) {
  const auto own = [this](uint32_t level) {
    TellRole([level](auto& role) {
      role.PersonSkillCnt = 1;
      role.PersonSkillList[0]->SkillID = 1;
      role.PersonSkillList[0]->SkillLevel = level;
    });
  };
  own(1);
  EXPECT_TRUE(Mine().CheckSkillCanLvUp(1));
  EXPECT_FALSE(Mine().CheckSkillCanLvUp(2)) << "the first one has to be at level 2";
  EXPECT_EQ(Mine().GetLeagueSkillPlantGlobalAttr().Count(), 1);
  own(2);
  EXPECT_FALSE(Mine().CheckSkillCanLvUp(1)) << "no table has a third level";
  EXPECT_TRUE(Mine().CheckSkillCanLvUp(2));

  struct Case {
    int32_t Pos, Level;
    bool Can;
  };
  for (const Case& c : {Case{kLeader, 3, true}, {kLeader, 2, false}, {kElder, 3, false}}) {
    TellLeague(c.Pos, c.Level);
    EXPECT_EQ(Mine().CheckSkillCanLvUp(3), c.Can) << c.Pos << " " << c.Level;
  }
}

TEST_F(LeagueTest, TheBossHasBoxesAndPauses) {
  auto boss = MakeRef<net::CSNotifyLeagueBossData>();
  boss->HasPlantCnt = 1;
  boss->HasPlantList[0] = 101;
  boss->RecvBoxAwardCnt = 1;
  boss->RecvBoxAwardList[0] = 100;
  boss->LastLeaveTime = kNow - 500;
  Server.Receive(boss);
  auto all = MakeRef<net::CSNotifyGlobalLeagueBossData>();
  all->LeagueBossData->TotalScore = 250;
  Server.Receive(all);

  EXPECT_TRUE(Mine().CheckBossBoxRed()) << "the second box";
  EXPECT_FALSE(Mine().CanPlantUpLeagueBossPlan(101));
  EXPECT_TRUE(Mine().CanPlantUpLeagueBossPlan(102));
  EXPECT_NEAR(Mine().BossCoolDown(), 100, 5);
  Mine().FightPlanData->OriginalInPvpPlanPlantId[102] = 0;
  EXPECT_FALSE(Mine().CanStartBattle());
  TimeUtil::SetServerTime(kNow + 100, 0);
  EXPECT_TRUE(Mine().CanStartBattle());
  Mine().FightPlanData->OriginalInPvpPlanPlantId[101] = 4;
  EXPECT_FALSE(Mine().CanStartBattle()) << "one of them has fought already";

  TellRole([](auto& role) { role.LeagueID = 0; });  // as after each application
  EXPECT_FALSE(Mine().LeagueGlobalBossData());
  EXPECT_TRUE(Mine().LeagueBossData());
  EXPECT_EQ(Mine().FightPlanData->OriginalInPvpPlanPlantId.Count(), 2);
}

TEST_F(LeagueTest, TheBossIsFoughtWithThePetsOfDuels) {
  constexpr uint8_t kSlot = 2;
  constexpr int32_t kPlant = 201;
  auto told = MakeRef<net::CSNotifyPvpDuelFightData>();
  told->PlanCnt = 1;
  net::CSNotifyPvpDuelFightEntry& duels = *told->PlanList[0];
  duels.PlantCnt = 1;
  duels.PlantList[0]->ItemID = kPlant;
  duels.PetCnt = 1;
  duels.PetList[0]->SlotID = kSlot;
  duels.PetList[0]->PetID = 8;
  Server.Receive(told);
  const BattleFightPlanData& plan = *Mine().FightPlanData;
  EXPECT_EQ(plan.InPvpPlanPetId.Get(kSlot), 8u);
  EXPECT_FALSE(plan.CheckOriginalPlanAlreadyChanged()) << "there is nothing to save";
  EXPECT_FALSE(plan.CheckPlantIdIsInPvpPlan(kPlant)) << "its plants are others";
}

// kNow is 7:33 in the morning of its day, he comes at eight in the evening.
TEST_F(LeagueTest, TheBossComesAtTheNextSuchTimeOfDay) {
  constexpr int32_t kDay = 86400, kComes = 72000, kToday = kNow % kDay;
  EXPECT_EQ(Mine().CheckLeagueBossWaitOpenTime(), kComes - kToday);
  TimeUtil::SetServerTime(kNow - kToday + kComes + 100, 0);
  EXPECT_EQ(Mine().CheckLeagueBossWaitOpenTime(), kDay - 100);
}

TEST_F(LeagueTest, RanksForWhichNobodyWaitsComeOverTheNextLine) {
  const auto lineIs = [](GameClientStatus status) {
    GameClient::Instance().SetStatus(status);
    OwedAnswers::Instance().OnUpdate();
  };
  struct : Object {
    int32_t Ranks = 0;
    void OnRanks(Ref<net::CSGetLeagueMemberRankRes> reply) { Ranks += reply->Cnt; }
  } window;
  GameEvent::AddListener<&decltype(window)::OnRanks>(ILeagueUI_Event::LeagueLeagueRankChange, &window);
  LeagueNetMgr::Instance().LeagueSalaryRankReq(2, true);
  lineIs(GameClientStatus::StatusClose);
  Server.Sent.clear();
  lineIs(GameClientStatus::StatusEnter);
  ASSERT_TRUE(Server.Last<net::CSGetLeagueMemberRankReq>());
  auto ranks = MakeRef<net::CSGetLeagueMemberRankRes>();
  ranks->Cnt = 3;
  Server.Reply(ranks);
  EXPECT_EQ(window.Ranks, 3);
  EXPECT_EQ(Heard, "") << "he hasn't asked";
}

// Who has done nothing isn't among them; those who are equal are told apart by their second value.
TEST_F(LeagueTest, MembersAreRankedByWhatTheyHaveDone) {
  constexpr int32_t kContribution = 1, kHistory = 3;
  net::CSGetLeagueMemberRankRes ranking;
  const auto add = [&ranking](uint64_t role, std::initializer_list<uint64_t> values) {
    net::CSLeagueMemBerRankListEntry& member = *ranking.RankList[static_cast<size_t>(ranking.Cnt++)];
    member.RoleBaseData->RoleID = role;
    for (uint64_t value : values) member.SpecParam[static_cast<size_t>(member.SpecParamCnt++)] = value;
  };
  add(1, {50, 1});
  add(2, {0, 9});
  add(3, {50, 7});
  add(4, {80});
  const auto roles = [&ranking](int32_t type) {
    ranking.RankType = type;
    List<uint64_t> ids;
    for (const auto& member : LeagueDataMgr::RankedMembers(ranking)) ids.push_back(member->RoleBaseData->RoleID);
    return ids;
  };
  EXPECT_EQ(roles(kContribution), (List<uint64_t>{3, 1})) << "the fourth lacks a value";
  EXPECT_EQ(roles(kHistory), (List<uint64_t>{4, 1, 3})) << "one value is enough";
}
}  // namespace
