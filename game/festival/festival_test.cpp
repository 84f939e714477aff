#include <gtest/gtest.h>

#include "base/console.h"
#include "config/rows/activity.h"
#include "config/rows/goods.h"
#include "config/tables/test_tables.h"
#include "core/service/upcalls.h"
#include "game/data/open_activities.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/festival/festival_look.h"
#include "game/festival/holiday_act_data_mgr.h"
#include "game/festival/holiday_act_net_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/player_data.h"
#include "proto/activity.h"
#include "proto/festival_mission.h"
#include "proto/festival_pass.h"
#include "proto/festival_recharge.h"
#include "proto/item.h"
#include "proto/time_luck.h"

using ResDef::ActivityType;
using enum net::FestivalZhanLingLevelAwardType;

namespace {
struct Festival : testing::Test, IUiUpcalls {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::GoodsConfig>("ItemID\tQuality\n8001\t2\n8002\t5\n8003\t2\n");
  }
  void SetUp() override {
    console::SetPrinting(false);
    BaseClsTemplate<IUiUpcalls>::RegistImp(this);
    HolidayActNetMgr::Instance().Init();
    GameEvent::AddListener<&Festival::OnRewards>(ICommUI_Event::ShowGetRewardUI, this);
  }
  void ShowTipMsg(const std::string& text, TipSign) override { Seen += "tip " + text + "; "; }
  void OnRewards(Ref<net::CSBootyAwardList> rewards, bool showsExp, bool) {
    Seen += std::to_string(rewards->AwardItemCnt) + (showsExp ? " with experience; " : " rewards; ");
  }

  struct Claims {
    int32_t Level;
    uint8_t Free, Extra;
  };
  // Levels from 1 to `count`.
  void TellPass(int32_t count, int32_t level, bool isBought, std::vector<Claims> claims) {
    auto config = MakeRef<net::CSFestivalZLLevelConfig>();
    for (int32_t i = 1; i <= count; ++i) {
      net::CSFestivalZLLevelCfgEnrty& entry = *config->CfgList[static_cast<size_t>(config->CfgCnt++)];
      entry.Level = i;
      entry.NeedExp = i == count ? 0 : 100 * i;
      const auto add = [](net::CSBootyAwardList& list, int32_t id, int32_t amount) {
        net::CSBootyAwardItem& item = *list.AwardItem[static_cast<size_t>(list.AwardItemCnt++)];
        item.AwardItemType = 1;
        item.AwardItemID = id;
        item.AwardItemCnt = amount;
      };
      add(*entry.FreeBootyList, i % 2 == 0 ? 8003 : 8001, i);
      add(*entry.ExtraBootyList, 8002, 10);
      add(*entry.ExtraBootyList, 8001, 1);
    }
    Server.Receive(config);
    auto data = MakeRef<net::CSFestivalZhanLingData>();
    data->Level = level;
    data->BuyZhanlingTime = isBought;
    for (const Claims& claim : claims) {
      auto& list = *data->FestivalZhanLingAwardData;
      net::CSFestivalZhanLingAwardEntry& entry = *list.AwardList[static_cast<size_t>(list.AwardCnt++)];
      entry.Level = claim.Level;
      entry.IsGetFreeAward = claim.Free;
      entry.IsGetExtraAward = claim.Extra;
    }
    Server.Receive(data);
  }

  HolidayActDataMgr& Mine = HolidayActData();
  ScriptedConnection Server;
  std::string Seen;
};

TEST_F(Festival, ItsPassCallsForWhatIsReachedAndUnclaimed) {
  EXPECT_EQ(Mine.GetFestivalZlLevel(), 1);
  EXPECT_FALSE(Mine.IsShowFestivalZlRed()) << "nothing is known yet";
  const struct {
    int32_t Level;
    bool IsBought;
    std::vector<Claims> Claimed;
    int32_t FirstToClaim, ListBegins;
  } cases[] = {
      {2, false, {}, 0, 0},
      {2, false, {{1, 1, 0}}, 1, 1},
      {2, false, {{1, 1, 0}, {2, 1, 0}}, -1, 2},
      {2, true, {{1, 1, 0}, {2, 1, 0}}, 0, 0},
      {2, true, {{1, 1, 1}, {2, 1, 1}}, -1, 2},
      {3, true, {{1, 1, 1}, {2, 1, 1}, {3, 1, 1}}, -1, 3},  // the last level, in place of its index
  };
  for (const auto& each : cases) {
    TellPass(3, each.Level, each.IsBought, each.Claimed);
    EXPECT_EQ(Mine.GetFirstCanGetIndex(), each.FirstToClaim) << &each - cases;
    EXPECT_EQ(Mine.GetCanRecIndex(), each.ListBegins) << &each - cases;
  }
  EXPECT_EQ(Mine.GetFestivalZlNeedExp(), 0);
  EXPECT_TRUE(Mine.IsCheckMaxLevel());
  TellPass(2, 2, false, {});
  EXPECT_FALSE(Mine.IsCheckMaxLevel()) << "a shorter pass doesn't lower the highest level";
}

TEST_F(Festival, RewardsOfManyLevelsAreSummedAndTheBestComeFirst) {
  TellPass(4, 1, false, {});
  const auto shown = [](const FestivalPass::Rewards& rewards) {
    std::string text;
    for (const auto& item : rewards)
      text += std::to_string(item->AwardItemID) + " x" + std::to_string(item->AwardItemCnt) + "; ";
    return text;
  };
  EXPECT_EQ(shown(Mine.GetBootyListPreview(FZLLAT_FREE)), "8001 x4; 8003 x6; ");
  EXPECT_EQ(shown(Mine.GetBootyList(2, 3, {FZLLAT_FREE, FZLLAT_EXTRA})), "8002 x20; 8001 x5; 8003 x2; ");
  EXPECT_EQ(shown(Mine.GetBootyListPreview(FZLLAT_FREE)), "8001 x4; 8003 x6; ") << "the levels are as they were";
}

TEST_F(Festival, ChargesOfRealMoneyCanBeClaimedWhileTheirActivityIsOpen) {
  auto steps = MakeRef<net::CSGetFestRmbCumuKJConfRes>();
  steps->EntryNum = 2;
  steps->CumuKJActEntries[0]->CumuMoneyNum = 600;
  steps->CumuKJActEntries[1]->CumuMoneyNum = 3000;
  auto charged = MakeRef<net::CSGetFestRmbCumuKJDataRes>();
  charged->CumuMoneyNum = 600;
  Server.Receive(steps);
  Server.Receive(charged);
  EXPECT_FALSE(Mine.CheckIsCanGetRmbChargeEntry());
  OpenActivities({ActivityType::ACTIVITY_TYPE_FEST_RMB_CUMU_KJ});
  EXPECT_TRUE(Mine.CheckIsCanGetRmbChargeEntry());
  charged->RecordNum = 1;
  charged->CumuKJActAwardRecord[0]->CumuMoney = 600;
  Server.Receive(charged);
  EXPECT_FALSE(Mine.CheckIsCanGetRmbChargeEntry());
}

TEST_F(Festival, AClaimCountsForTheStepOfSpendingAsItWasThen) {
  auto steps = MakeRef<net::CSGetFestCumuConsumeConfRes>();
  steps->EntryNum = 1;
  net::CSFestCumuConsumeActEntry& step = *steps->FestCumuConsumeActEntries[0];
  step.CumuMoneyLevel = 1;
  step.CumuMoneyType = 3;
  step.CumuMoneyNum = 1000;
  auto spent = MakeRef<net::CSGetFestCumuConsumeDataRes>();
  spent->CumuRecordNum = spent->AwardRecordNum = 1;
  spent->FestCumuConsumeMoneyRecord[0]->CumuMoneyType = 3;
  spent->FestCumuConsumeMoneyRecord[0]->CumuMoney = 1000;
  net::CSFestCumuConsumeActAwardRecord& claim = *spent->FestCumuConsumeActAwardRecord[0];
  claim.CumuMoneyLevel = 1;
  claim.CumuMoneyType = 3;
  for (int32_t claimedAt : {500, 1000}) {
    claim.CumuMoney = claimedAt;
    Server.Receive(steps);
    Server.Receive(spent);
    EXPECT_EQ(Mine.IsCumuConsumeHaveDoneActive(), claimedAt == 500);
  }
}

TEST_F(Festival, WhatWillBeConvertedIsKnownUntilTheLogout) {
  for (uint32_t converted : {8002u, 8001u, 8003u}) {
    auto exchanges = MakeRef<net::CSNotifyFestivalJiziCfg>();
    exchanges->ConfigCnt = exchanges->ItemConvertCfgCnt = 1;
    exchanges->ConfigList[0]->ConsumeCnt = 1;
    exchanges->ConfigList[0]->ConsumeList[0]->ItemID = 8001;
    exchanges->ItemConvertCfgList[0]->ItemID = converted;
    Server.Receive(exchanges);
    EXPECT_EQ(Mine.IsShowConvertTips, converted != 8002) << converted;
  }
  Mine.OnRoleLogout();
  EXPECT_FALSE(Mine.IsShowConvertTips);
}

TEST_F(Festival, WordsAreExchangedAsOftenAsAllOfThemLast) {
  auto exchanges = MakeRef<net::CSNotifyFestivalJiziCfg>();
  exchanges->ConfigCnt = 1;
  net::CSFestivalJiziCfgEntry& exchange = *exchanges->ConfigList[0];
  exchange.DangWei = 7;
  exchange.ExchangeCnt = 5;
  exchange.ConsumeCnt = 2;
  exchange.ConsumeList[0]->ItemID = 8001;
  exchange.ConsumeList[0]->ItemCnt = 3;
  exchange.ConsumeList[1]->ItemID = 8002;
  exchange.ConsumeList[1]->ItemCnt = 1;
  EXPECT_EQ(Mine.CanExchangeMaxCnt(exchange), 0u) << "nobody is logged in";
  Server.Receive(exchanges);
  OpenActivities({ActivityType::ACTIVITY_TYPE_FESTIVAL_JIZI});
  SetCurPlayer(MakeRef<PlayerData>());
  const struct {
    uint32_t First, Second, Made, Most;
  } cases[] = {{5, 9, 0, 1}, {6, 1, 0, 1}, {2, 9, 0, 0}, {60, 60, 0, 5}, {60, 60, 3, 2}, {60, 60, 5, 0}};
  for (const auto& each : cases) {
    auto bag = MakeRef<net::CSBagData>();
    bag->IsAll = 1;
    for (auto [item, count] : {std::pair(8001u, each.First), std::pair(8002u, each.Second)}) {
      net::CSItemData& entry = *bag->ItemData[static_cast<size_t>(bag->ItemCnt++)];
      entry.ItemGID = entry.ItemID = item;
      entry.ItemType = 1;
      entry.StackCnt = count;
    }
    CurPlayer()->UpdateBagItemData(*bag);
    auto made = MakeRef<net::CSNotifyFestivalJiziData>();
    made->GiftCnt = 1;
    made->GiftList[0]->DangWei = 7;
    made->GiftList[0]->ExchangeCnt = each.Made;
    Server.Receive(made);
    EXPECT_EQ(Mine.CanExchangeMaxCnt(exchange), each.Most) << &each - cases;
    EXPECT_EQ(Mine.CheckCanGetFestivalExchange(), each.Most > 0) << &each - cases;
  }
}

TEST_F(Festival, TasksChangeOneByOne) {
  auto tasks = MakeRef<net::CSNotifyFestivalMissionData>();
  tasks->FullList = 1;
  tasks->FestivalMissionCnt = 2;
  tasks->FestivalMissionList[0]->MissionID = 1;
  tasks->FestivalMissionList[1]->MissionID = 2;
  Server.Receive(tasks);
  EXPECT_FALSE(Mine.CheckIsMissionHasRed());
  auto change = MakeRef<net::CSNotifyFestivalMissionData>();
  change->FestivalMissionCnt = 1;
  change->FestivalMissionList[0]->CompleteTime = 5;
  for (uint32_t id : {9u, 2u}) {
    change->FestivalMissionList[0]->MissionID = id;
    Server.Receive(change);
    EXPECT_EQ(Mine.CheckIsMissionHasRed(), id == 2) << "who isn't in the list stays out of it";
  }
  EXPECT_FALSE(Mine.GetHolidayMissionEntry(9));
  EXPECT_EQ(Mine.GetHolidayMissionEntry(1)->CompleteTime, 0u);
}

TEST_F(Festival, RewardsAreShownWhenThereAreAny) {
  const auto answer = [this](auto reply, int32_t ret, int32_t count) {
    reply->Result->Ret = ret;
    reply->BootyList->AwardItemCnt = count;
    Server.Reply(reply);
    return std::exchange(Seen, "");
  };
  HolidayActNetMgr& net = HolidayActNetMgr::Instance();
  net.ReqZlGetAllAward();
  EXPECT_EQ(answer(MakeRef<net::CSFestivalZhanLingGetAwardRes>(), 20010158, 0), "") << "a refusal says nothing";
  net.ReqZlGetAward(3, FZLLAT_EXTRA);
  EXPECT_EQ(Server.Last<net::CSFestivalZhanLingGetAwardReq>()->AwardTpye, 2);
  EXPECT_EQ(answer(MakeRef<net::CSFestivalZhanLingGetAwardRes>(), 0, 2), "2 with experience; ");
  net.SendFestivalDrawnAwardReq(4);
  EXPECT_EQ(answer(MakeRef<net::CSDrawnFestivalMissionAwardRes>(), 0, 0), "");
  net.SendFestivalDrawnAwardReq(4);
  EXPECT_TRUE(answer(MakeRef<net::CSDrawnFestivalMissionAwardRes>(), 20010158, 1).starts_with("tip "));
}

TEST_F(Festival, TheNextPlayerFindsItsLookOnly) {
  EXPECT_EQ(FestivalPicture("bn"), "");
  auto look = MakeRef<net::CSNotifyFestActCfg>();
  look->BottomFrame = "lantern";
  Server.Receive(look);
  TellPass(3, 3, true, {});
  Mine.OnRoleLogout();
  EXPECT_EQ(FestivalPicture("bn"), "lantern_bn");
  EXPECT_TRUE(Mine.GetFestivalZlLevelConfigs().empty());
  EXPECT_FALSE(Mine.HaveBuyFestivalZl());
}
}  // namespace
