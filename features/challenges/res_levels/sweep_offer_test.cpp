#include "features/challenges/res_levels/sweep_offer.h"

#include "base/format.h"
#include "client/challenges/challenge_data_mgr.h"
#include "client/challenges/res_level_data_mgr.h"
#include "config/rows/challenge.h"
#include "config/rows/chapter.h"
#include "config/rows/shop.h"
#include "config/tables/test_tables.h"
#include "engine/ui/camera.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/game_event.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/player_level_data.h"
#include "proto/game_play.h"
#include "proto/game_play_notify.h"
#include "proto/level.h"
#include "proto/role.h"
#include "ui/window/test_ui.h"

namespace {
constexpr int32_t kPages[] = {113, 114};

// Two pages with one free attempt each, and one that costs 50 diamonds.
struct SweepOfferTest : testing::Test {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::LadderPriceConfig>("PriceID\tNum\tCurrencyType\tCurrencyNum\n7\t1\t3\t50\n");
    tables.Add<ResDef::ChallengeConfig>("ChallengeID\tSysOpenID\tChapterType\n1\t113\t4\n2\t114\t4\n");
    tables.Add<ResDef::ChapterConfig>(
        "ChapterID\tChapterType\tChallengeID\tDifficult\tStageCount\n4001\t4\t1\t1\t1\n4101\t4\t2\t1\t1\n");
  }
  void SetUp() override {
    console::SetPrinting(false);
    SetCurPlayer(MakeRef<PlayerData>());
    auto limits = MakeRef<net::CSNotifyGamePlayCfg>();
    auto pages = MakeRef<net::CSNotifyReplicaChallengeData>();
    for (int32_t page : kPages) {
      net::CSGamePlayCfgEntry& limit = *limits->CfgList[limits->CfgCnt++];
      net::CSReplicaChallengeEntry& left = *pages->List[pages->Count++];
      limit.SystemID = left.SystemID = page;
      left.BattleCount = 1;
      limit.DailyFreeChallengeCnt = 1;
      limit.DailyBuyChallengeCnt = 1;
      limit.PriceID = 7;
    }
    ChallengeDataMgr::Instance().UpdateGamePlayCfg(limits);
    ResLevelDataMgr::Instance().UpdateResLevelData(pages);
  }
  void TearDown() override {
    ResLevelDataMgr::Instance().OnRoleLogout();
    SetCurPlayer(nullptr);
  }
  static void WinFirstLevels() {
    net::CSBattleSimpleRecordData won;
    for (int32_t challenge : {1, 2}) {
      net::CSSimpleChapterDataEntry& record = *won.SimpleChapterDataList[won.SimpleChapterDataCount++];
      record.ChapterType = 4;
      record.Difficult = record.MaxStage = 1;
      record.ChallengeID = challenge;
      record.ChapterID = challenge == 1 ? 4001 : 4101;
    }
    CurPlayer()->LevelData->InitBattleSimpleRecordData(won);
  }
  static std::string With(uint32_t diamonds) {
    net::CSRoleBaseData player;
    player.Diamond = diamonds;
    CurPlayer()->UpdateRoleBaseData(player, false);
    ChallengeConfigMgr::Cfgs pages;
    for (int32_t challenge : {1, 2}) pages.push_back(ChallengeConfigMgr::Instance().GetChallengeCfg(challenge));
    const SweepOffer offer = GetSweepOffer(pages);
    return offer.HasWon ? Format("{0} free, {1} for {2}", offer.Free, offer.Buys, offer.Cost) : "nothing";
  }
};

TEST_F(SweepOfferTest, ItBuysAsManyAsThePlayerCanPay) {
  EXPECT_EQ(With(100), "nothing");
  WinFirstLevels();
  EXPECT_EQ(With(100), "2 free, 2 for 100");
  EXPECT_EQ(With(99), "2 free, 1 for 50");
  EXPECT_EQ(With(49), "2 free, 2 for 100") << "he sees what he could have";
}

struct Shop {
  void Open(ShopSubPageType, int32_t) { ++Opened; }
  int Opened = 0;
};

TEST_F(SweepOfferTest, WhoLacksGoldIsLedToTheShop) {
  Shop shop;
  GameEvent::AddListener<&Shop::Open>(IShopLogicEvent_Event::JumpMainShop, &shop);
  net::CSRoleBaseData player;
  player.Gold = 10;
  CurPlayer()->UpdateRoleBaseData(player, false);
  EXPECT_TRUE(CanPayForLevels(ResDef::CurrencyType::CURRENCY_GOLD, 10));
  EXPECT_EQ(shop.Opened, 0);
  EXPECT_FALSE(CanPayForLevels(ResDef::CurrencyType::CURRENCY_GOLD, 11));
  EXPECT_EQ(shop.Opened, 1);
  GameEvent::RemoveListener<&Shop::Open>(IShopLogicEvent_Event::JumpMainShop, &shop);
}

// He taps through the same question each day.
TEST_F(TestUI, WhoLeavesOutBuyingAttemptsIsSparedThatUntilHeSweepsWithIt) {
  Layouts::AddFolder("features/challenges/res_levels");
  SetCurPlayer(MakeRef<PlayerData>());
  struct Day {
    int32_t Free;
    bool Switches;
    const char* Answer;
    const char* Buys;
    int32_t Cost = 0;
  };
  for (const Day& day : {Day{2, false, "m_btnConfirm", "yes"},
                         {2, true, "m_btnCancel", "-"},
                         {2, false, "m_btnConfirm", "no"},
                         {2, true, "m_btnCancel", "-"},  // he has only looked at the price
                         {2, false, "m_btnConfirm", "no"},
                         {0, true, "m_btnConfirm", "yes"},  // nothing else is left
                         {2, false, "m_btnConfirm", "no"},
                         {2, true, "m_btnConfirm", "-", 10},  // he can't pay
                         {2, false, "m_btnConfirm", "no"},
                         {2, true, "m_btnConfirm", "yes"},
                         {2, false, "m_btnConfirm", "yes"}}) {
    ScriptedConnection server;
    Mgr().ShowWindow<ResSweepTipUI>()->SetData({.Free = day.Free, .Buys = 1, .Cost = day.Cost});
    Run(0.7f);
    const Node& confirm = Pointer::Find("ResSweepTipUI/Panel/m_tfBtnNode/m_btnConfirm");
    EXPECT_EQ(Pointer::IsTooNew(confirm, MiddleOnScreen(confirm)), day.Free == 0) << "he may tap by habit";
    if (day.Switches) Pointer::Tap("ResSweepTipUI/Panel/m_toggleBtn");
    Pointer::Tap(Format("ResSweepTipUI/Panel/m_tfBtnNode/{0}", day.Answer));
    const auto request = server.Last<net::CSGamePlayOneKeySaoDangReq>();
    EXPECT_STREQ(!request ? "-" : request->IsUseBuy ? "yes" : "no", day.Buys) << day.Free << day.Switches;
  }
  SetCurPlayer(nullptr);
}
}  // namespace
