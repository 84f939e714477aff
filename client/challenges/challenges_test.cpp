#include <gtest/gtest.h>

#include <functional>

#include "base/console.h"
#include "base/format.h"
#include "client/battle/control/battle_result_data_mgr.h"
#include "client/battle/control/battle_sys.h"
#include "client/challenges/challenge_data_mgr.h"
#include "client/challenges/element_tower_data_mgr.h"
#include "client/challenges/element_tower_net_mgr.h"
#include "client/challenges/elite_challenge_data_mgr.h"
#include "client/challenges/great_adventure_data_mgr.h"
#include "client/challenges/res_level_data_mgr.h"
#include "client/challenges/res_level_net_mgr.h"
#include "client/challenges/world_boss_data_mgr.h"
#include "config/rows/challenge.h"
#include "config/rows/chapter.h"
#include "config/rows/element.h"
#include "config/rows/elite_challenge.h"
#include "config/rows/function.h"
#include "config/tables/test_tables.h"
#include "core/service/upcalls.h"
#include "core/time/game_time.h"
#include "engine/frame/frame.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/event/ICommLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/net/owed_answers.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/save/save_records.h"
#include "game/tables/level_cfg_mgr.h"
#include "proto/chapter_result.h"
#include "proto/chapter_run.h"
#include "proto/dice.h"
#include "proto/element_tower.h"
#include "proto/game_play.h"
#include "proto/game_play_notify.h"
#include "proto/item.h"
#include "proto/level.h"
#include "proto/login.h"

namespace {
using ResDef::FuncType;

constexpr int32_t kWater = 402, kFirstFloor = 6101;

struct Challenges : testing::Test, IUiUpcalls {
  static void SetUpTestSuite() {
    static TestTables tables;
    std::string chapters =
        "ChapterID\tChapterType\tChallengeID\tDifficult\tStageCount\tIsLocked\n5001\t5\t1\t1\t1\t0\n";
    for (int32_t floor = 0; floor < 9; ++floor)
      chapters += Format("{0}\t6\t{1}\t1\t1\t{2}\n", kFirstFloor + floor, kWater, floor == 5 ? 1 : 0);
    chapters += "6110\t6\t403\t1\t1\t0\n";  // the next tower begins where this one ends
    tables.Add<ResDef::ChapterConfig>(chapters);
    tables.Add<ResDef::ChallengeConfig>("ChallengeID\tSysOpenID\tActivityType\n402\t120\t130\n1\t107\t17\n");
    tables.Add<ResDef::ChallengeParamCfg>("ChapterType\tFuncID\tFuncVal\n6\t6\t2.9\n");
    tables.Add<ResDef::ElementTowerAchieveConfig>("ChallengeID\tChapterID\n402\t6103\n402\t6106\n");
    tables.Add<ResDef::ElementTowerSaoDangBootyConfig>("TotalFloor\n4\n20\n8\n");
    tables.Add<ResDef::EliteChallengeConfig>("ChapterID\n7001\n7002\n");
    tables.Add<ResDef::EliteChallengeSaoDangBootyConfig>("ChallengeStar\n3\n6\n");
  }
  void SetUp() override {
    console::SetPrinting(false);
    ChallengeNetMgr::Instance().Init();
    WorldBossNetMgr::Instance().Init();
    ResLevelNetMgr::Instance().Init();
    ElementTowerNetMgr::Instance().Init();
    EliteChallengeNetMgr::Instance().Init();
    GreatAdventureNetMgr::Instance().Init();
    BaseClsTemplate<IUiUpcalls>::RegistImp(this);
    auto player = MakeRef<PlayerData>();
    player->roleid = 7;
    SetCurPlayer(player);
    GameEvent::AddListener<&Challenges::OnResult>(IBattleUI_Event::ShowBattleResultUI, this);
    GameEvent::AddListener<&Challenges::OnReward>(ICommUI_Event::ShowGetRewardUI, this);
    TellLimits({{FuncType::FUNC_TYPE_WORLD_BOSS, 5001},
                {FuncType::FUNC_TYPE_ELEMENT_TOWER, 0},
                {FuncType::FUNC_TYPE_WATER_ELEMENT_TOWER, kFirstFloor}});
  }
  void OnResult(Ref<net::CSNotifyFinChapter> result, bool isBattle) {
    Heard += Format("result of {0}{1} ", result->Chapter->ChapterID, isBattle ? "" : ", swept");
  }
  void OnReward(Ref<net::CSBootyAwardList>, bool, bool) { Heard += "rewards "; }
  bool ShowWindow(std::string_view name, bool, const std::vector<int32_t>&) override {
    Heard += Format("{0} ", name);
    return true;
  }
  void ShowTipMsg(const std::string&, TipSign sign) override {
    if (sign == TipSign::Done) Heard += "done ";
  }
  std::string Take() { return std::exchange(Heard, ""); }

  // Gives each mode two free fights and one that can be bought, and the same number of sweeps.
  void TellLimits(std::initializer_list<std::pair<FuncType, int32_t>> modes) {
    auto notify = MakeRef<net::CSNotifyGamePlayCfg>();
    for (auto [mode, chapter] : modes) {
      net::CSGamePlayCfgEntry& limits = *notify->CfgList[notify->CfgCnt++];
      limits.SystemID = static_cast<int32_t>(mode);
      limits.InitChapterID = chapter;
      limits.DailyFreeChallengeCnt = limits.TodayFreeSaoDangCnt = 2;
      limits.DailyBuyChallengeCnt = 1;
      limits.TodayBuySaoDangCnt = 1;
    }
    Server.Receive(notify);
  }
  void Climbed(int32_t floors, int32_t claimed = 0, int32_t sweeps = 0, int32_t bought = 0) {
    auto notify = MakeRef<net::CSNotifyElementTowerData>();
    notify->WaterTowerFloor = floors;
    notify->SaoDangCnt = sweeps;
    notify->TodayBuySaoDangCnt = bought;
    notify->TowerAchieveCnt = 1;
    notify->TowerAchieveList[0]->ChallengeID = kWater;
    notify->TowerAchieveList[0]->ChapterID = claimed;
    Server.Receive(notify);
  }
  static Ref<net::CSNotifyFinChapter> Finished(int32_t chapter, bool isWon = true) {
    auto result = MakeRef<net::CSNotifyFinChapter>();
    result->Chapter->ChapterID = chapter;
    result->IsFinChapter = isWon;
    return result;
  }
  // Lets time pass in which the server answers only heartbeats.
  void WaitInVain() {
    for (int32_t seconds = 0; seconds < 1500; ++seconds) {
      if (Server.Last<net::CSHeatBeatReq>()) Server.Reply(MakeRef<net::CSHeatBeatRes>());
      Frame::Run(1);
      GameTime::StartFrame();
      GameClient::Instance().OnUpdate();
    }
  }
  size_t Starts() const {
    return static_cast<size_t>(std::ranges::count_if(
        Server.Sent, [](const auto& packet) { return packet->Head->Cmd == net::CSStartChapterReq::kCommand; }));
  }

  ScriptedConnection Server;
  std::string Heard;
};

std::string Text(const Attempts& attempts) {
  return Format("{0} left, {1} to buy", attempts.Left(), attempts.LeftToBuy());
}
}  // namespace

TEST_F(Challenges, EveryModeCountsItsAttemptsInItsOwnWay) {
  TellLimits({{FuncType::FUNC_TYPE_WORLD_BOSS, 5001},
              {FuncType::FUNC_TYPE_CROSS_WORLD_BOSS, 8001},
              {FuncType::FUNC_TYPE_THREE_STAR, 0},
              {FuncType::FUNC_TYPE_REPLICA_GOLD, 0}});
  EXPECT_EQ(Text(WorldBossDataMgr::Instance().GetAttempts()), "2 left, 1 to buy") << "before the first notice";
  EXPECT_EQ(CrossWorldBossDataMgr::Instance().ChapterID(), 8001);

  auto boss = MakeRef<net::CSNotifyWorldBossData>();
  boss->ChallengeCnt = 3;
  boss->ItemAddChallengeCnt = boss->BuyChallengeCnt = 1;
  Server.Receive(boss);
  EXPECT_EQ(Text(WorldBossDataMgr::Instance().GetAttempts()), "1 left, 0 to buy") << "what items add counts, too";

  auto other = MakeRef<net::CSNotifyCrossWorldBossData>();
  other->BattleCount = 2;
  other->GmAddBattleCnt = 5;
  other->ChapterID = 8002;
  Server.Receive(other);
  EXPECT_EQ(Text(CrossWorldBossDataMgr::Instance().GetAttempts()), "0 left, 1 to buy");
  EXPECT_EQ(CrossWorldBossDataMgr::Instance().ChapterID(), 8002);

  auto levels = MakeRef<net::CSNotifyReplicaChallengeData>();
  levels->Count = 1;
  levels->List[0]->SystemID = static_cast<int32_t>(FuncType::FUNC_TYPE_REPLICA_GOLD);
  levels->List[0]->BattleCount = 1;
  levels->List[0]->BuyBattleNum = 1;
  Server.Receive(levels);
  const ResLevelDataMgr& resources = ResLevelDataMgr::Instance();
  EXPECT_EQ(Text(resources.GetAttempts(FuncType::FUNC_TYPE_REPLICA_GOLD)), "1 left, 0 to buy")
      << "it tells the rest";
  EXPECT_EQ(Text(resources.GetAttempts(FuncType::FUNC_TYPE_REPLICA_ITEM)), "0 left, 0 to buy")
      << "nobody has told";

  auto stars = MakeRef<net::CSNotifyEliteChallengeData>();
  stars->BattleCount = 1;
  stars->TodaySaoDangCnt = 2;
  stars->TodayBuySaoDangCnt = 1;
  Server.Receive(stars);
  EXPECT_EQ(Text(EliteChallengeData().GetAttempts()), "1 left, 1 to buy");
  EXPECT_EQ(Text(EliteChallengeData().GetSweeps()), "0 left, 0 to buy");

  TellLimits({});
  EXPECT_FALSE(ChallengeDataMgr::Instance().GetGamePlayCfgBySysOpenID(FuncType::FUNC_TYPE_WORLD_BOSS));
  EXPECT_TRUE(ChallengeDataMgr::Instance().GetChallengeActSystemIds().empty());
}

TEST_F(Challenges, NewStarsAreAGainOnlyAfterTheFirstNotice) {
  EliteChallengeDataMgr& stars = EliteChallengeData();
  const auto tell = [&](int32_t first, int32_t second) {
    auto notify = MakeRef<net::CSNotifyEliteChallengeData>();
    notify->ChapterDataCount = 2;
    notify->ChapterDataList[0]->Chapter = 7001;
    notify->ChapterDataList[0]->BattleStar = first;
    notify->ChapterDataList[1]->Chapter = 7002;
    notify->ChapterDataList[1]->BattleStar = second;
    Server.Receive(notify);
    return Format("{0} of {1}", stars.TotalStarCnt - stars.OldTotalStarCnt, stars.TotalStarCnt);
  };
  EXPECT_EQ(tell(7, -5), "0 of 3");
  EXPECT_TRUE(stars.CheckChapterMaxStar(7001));
  EXPECT_EQ(tell(7, 4), "1 of 4");
  EXPECT_TRUE(stars.HasStar(7002, 2));
  EXPECT_FALSE(stars.HasStar(7002, 0));
  EXPECT_EQ(tell(7, 4), "0 of 4");
  stars.OnRoleLogout();
  EXPECT_EQ(tell(1, 0), "0 of 1") << "somebody else's";
}

TEST_F(Challenges, BossesThatAreSweptEndLikeABattle) {
  const auto sweep = [&](int32_t chapter, ResLevelNetMgr::Swept onSwept = nullptr) {
    ResLevelNetMgr::Instance().ChapterSaoDangReq(chapter, 0, onSwept);
    Server.Reply(MakeRef<net::CSGamePlaySaoDangRes>());
    return Take();
  };
  EXPECT_EQ(sweep(5001), "result of 5001, swept ");
  EXPECT_EQ(sweep(kFirstFloor), "rewards ");
  EXPECT_EQ(sweep(99), "rewards ") << "an unknown chapter";
  EXPECT_EQ(sweep(5001, ResLevelNetMgr::Swept::Fn(this, [this](const auto&) { Heard += "own window "; })),
            "own window ");
}

TEST_F(Challenges, WhatASweepBroughtIsShownOnceHoweverLateItsAnswerIs) {
  ResLevelNetMgr& sweeps = ResLevelNetMgr::Instance();
  const auto crushed = ResLevelNetMgr::Swept::Fn(this, [this](const auto&) { Heard += "own window "; });
  struct Case {
    std::function<void()> Sweep;
    uint16_t Answer;
    std::string Shown;
  };
  const Case cases[] = {
      {[&] { sweeps.ChapterSaoDangReq(5001); }, net::CSGamePlaySaoDangRes::kCommand, "result of 5001, swept "},
      {[&] { sweeps.ChapterSaoDangReq(5001, 7, crushed); }, net::CSGamePlaySaoDangRes::kCommand, "own window "},
      {[&] { sweeps.SendOneKeySweep({}, false); }, net::CSGamePlayOneKeySaoDangRes::kCommand, "rewards "}};
  for (const Case& c : cases) {
    const auto sweep = [&] {
      c.Sweep();
      const Ref<net::CSPkg> answer = ProtoUtil::BuildCSMsg(c.Answer);
      answer->Head->Echo = Server.Sent.back()->Head->Echo;
      return answer;
    };
    const auto told = [&](const Ref<net::CSPkg>& answer) {
      Server.Receive(answer);
      return Take();
    };
    const Ref<net::CSPkg> late = sweep();
    WaitInVain();
    Take();
    const Ref<net::CSPkg> next = sweep();
    for (const Ref<net::CSPkg>& answer : {late, next}) {
      EXPECT_EQ(told(answer), c.Shown);
      EXPECT_EQ(told(answer), "")
          << "he has seen it, though the line was lost then, and the server tells it again";
    }
  }
}

TEST_F(Challenges, WhatAServerThatBeganAnewDoesntTellOfASweepTheBossTells) {
  const auto tell = [this](int16_t fights) {
    auto boss = MakeRef<net::CSNotifyWorldBossData>();
    boss->ChallengeCnt = fights;
    Server.Receive(boss);
    return Take();
  };
  for (const bool isSwept : {false, true}) {
    tell(1);
    ResLevelNetMgr::Instance().ChapterSaoDangReq(5001);
    WaitInVain();
    Take();
    EXPECT_EQ(tell(isSwept ? 2 : 1), "") << "its answer may still come";
    GameEvent::Get<ICommLogicEvent>().OnRoleReconnected();
    EXPECT_EQ(Take(), isSwept ? "done " : "");
    GameEvent::Get<IBattleLogicEvent>().AfterBattleStart();
    EXPECT_EQ(tell(3), "") << "he has fought himself";
  }
  const auto fight = [this] {
    WaitInVain();
    GameEvent::Get<IBattleLogicEvent>().AfterBattleStart();
  };
  const auto logOut = [this](bool isLate) {
    if (!isLate) WaitInVain();
    const Ref<PlayerData> player = CurPlayer();
    ResLevelNetMgr::Instance().OnRoleLogout();
    SetCurPlayer(nullptr);
    if (isLate) WaitInVain();
    SetCurPlayer(player);
  };
  for (const int32_t end : {0, 1, 2}) {
    tell(1);
    ResLevelNetMgr::Instance().ChapterSaoDangReq(5001);
    end == 0 ? fight() : logOut(end == 1);
    tell(2);
    Take();
    GameEvent::Get<ICommLogicEvent>().OnRoleReconnected();
    EXPECT_EQ(Take(), "") << end << ": these attempts are of something else";
  }
}

TEST_F(Challenges, ATowerShowsTheFloorsAroundTheNextOne) {
  const auto shown = [](int32_t floor) {
    std::string floors;
    for (auto row : ElementTowerDataMgr::Instance().GetDisPlayChapterConfig(kWater, kFirstFloor + floor - 1))
      floors += Format("{0} ", row->ChapterID - kFirstFloor + 1);
    return floors;
  };
  EXPECT_EQ(shown(1), "4 3 2 1 ");
  EXPECT_EQ(shown(5), "8 7 5 4 3 ") << "the sixth is locked";
  EXPECT_EQ(shown(9), "9 8 7 6 ");
  EXPECT_EQ(shown(50), "");
}

TEST_F(Challenges, HeightsGiveRewardsAndSweeps) {
  const ElementTowerDataMgr& towers = ElementTowerDataMgr::Instance();
  const auto state = [&] {
    return Format("{0} {1} tier {2}", towers.CheckHasRewardCanGet(), towers.CheckHasFreeSaoDangCnt(),
                  towers.GetSaoDangFloor());
  };
  Climbed(2);
  EXPECT_EQ(state(), "False False tier 0");
  Climbed(5);
  EXPECT_EQ(state(), "True True tier 4");
  Climbed(9, 6103, 2);
  EXPECT_EQ(state(), "True False tier 8") << "the last row that fits";
  Climbed(9, 6106, 2, 1);
  EXPECT_EQ(state(), "False False tier 8") << "a bought sweep brings no free one";
  Climbed(9, 6106);
  EXPECT_EQ(state(), "False True tier 8");
  const ElementTower& water = *ElementTower::Find(kWater);
  Climbed(3);
  EXPECT_TRUE(towers.CheckTowerChapterIdIsPassed(water, 6103));
  EXPECT_TRUE(towers.CheckTowerChapterCanChallenge(water, 6104));
  EXPECT_FALSE(towers.CheckTowerChapterCanChallenge(water, 6105));
}

TEST_F(Challenges, AWonFloorLeadsToTheNextOne) {
  ElementTowerNetMgr& tower = ElementTowerNetMgr::Instance();
  EXPECT_FALSE(tower.StartNextChapterReq(nullptr));
  EXPECT_FALSE(tower.StartNextChapterReq(Finished(6102, false))) << "lost";
  EXPECT_FALSE(tower.StartNextChapterReq(Finished(5001))) << "no tower";
  EXPECT_FALSE(tower.StartNextChapterReq(Finished(6109))) << "the highest floor, though another tower follows";
  const auto won = Finished(6102);
  BattleResultDataMgr::Instance().UpdateFinData(won);
  ASSERT_TRUE(tower.StartNextChapterReq(won));
  const auto start = Server.Last<net::CSStartChapterReq>();
  ASSERT_TRUE(start);
  EXPECT_EQ(start->Chapter->ChapterID, 6103);
  EXPECT_EQ(start->IsBegin, 0);

  auto refusal = MakeRef<net::CSStartChapterRes>();
  refusal->Result->Ret = 7;
  Server.Reply(refusal);
  EXPECT_EQ(Take(), "BattleResultUI ") << "not by the event, which would ask again";

  ASSERT_TRUE(tower.StartNextChapterReq(won));
  BattleResultDataMgr::Instance().ClearFinData();
  Server.Reply(refusal);
  EXPECT_EQ(Take(), "") << "the player has left that battle";
}

TEST_F(Challenges, TheNextFloorIsAskedForUntilItIsThere) {
  ElementTowerNetMgr& tower = ElementTowerNetMgr::Instance();
  const auto won = Finished(6102);
  BattleResultDataMgr::Instance().UpdateFinData(won);
  const auto comeBack = [] {
    GameClient::Instance().SetStatus(GameClientStatus::StatusClose);
    OwedAnswers::Instance().OnUpdate();
    GameClient::Instance().SetStatus(GameClientStatus::StatusEnter);
    OwedAnswers::Instance().OnUpdate();
  };
  ASSERT_TRUE(tower.StartNextChapterReq(won));
  comeBack();
  EXPECT_EQ(Starts(), 2u);
  Server.Reply(MakeRef<net::CSStartChapterRes>());
  comeBack();
  EXPECT_EQ(Starts(), 3u) << "the server has said yes, but the stage was lost with the line";
  WaitInVain();
  EXPECT_GT(Starts(), 20u) << "he sees nothing else";
  EXPECT_EQ(Take(), "");
  BattleSys::Instance().LeaveBattle({});
  const size_t before = Starts();
  comeBack();
  EXPECT_EQ(Starts(), before) << "he has left the tower";
}

TEST_F(Challenges, NewTiersOfTheAdventuresShopAreMarked) {
  GreatAdventureDataMgr& adventure = GreatAdventureDataMgr::Instance();
  Saved<GreatAdventureRedSaveData>().LastChooseIndexs = {};
  const auto tell = [&](bool isAll, int32_t top) {
    auto shop = MakeRef<net::CSJiangHuExchangeShopData>();
    shop->bIsAll = isAll;
    shop->CurUnlockFloos = 1;
    shop->UnlockFloosData[0]->Floos = top;
    Server.Receive(shop);
    std::string marked;
    for (int32_t tier : adventure.m_shopUnlockTierIsRed) marked += Format("{0} ", tier);
    return marked;
  };
  EXPECT_EQ(tell(true, 3), "");
  EXPECT_EQ(tell(false, 5), "4 5 ");
  EXPECT_EQ(tell(false, 5), "4 5 ");
  EXPECT_LT(tell(false, 2'000'000'000).size(), 1000u);
}
