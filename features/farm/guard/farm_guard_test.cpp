#include "config/rows/goods.h"
#include "config/rows/home_farm.h"
#include "config/rows/player_level.h"
#include "config/tables/test_tables.h"
#include "core/singleton/game_parts.h"
#include "features/farm/guard/dog_pages.h"
#include "features/farm/guard/warning.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/farm/home_net_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/items/test_items.h"
#include "game/text/time_util.h"
#include "proto/farm_notify.h"
#include "proto/farm_own.h"
#include "proto/farm_state.h"
#include "proto/farm_visit.h"
#include "proto/result.h"
#include "ui/window/test_ui.h"

void InGame_farm_guard();

namespace {
constexpr uint32_t kNow = 1000000;
constexpr int32_t kCloak = 1, kBomb = 2, kBell = 3;  // 10 minutes for thieves, 3 thefts, an hour for the dog
constexpr uint32_t kMeat = 5;

struct GuardWindow : UIWindow {};

struct FarmGuardTest : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::HomeStealItemConfig>(
        "ItemID\tValidTime\tValidCnt\tBuffType\tIcon\n1\t600\t0\t1\tcloak\n2\t600\t3\t1\tbomb\n3\t3600\t0\t2\tbell"
        "\n"
        "5\t0\t0\t0\tmeat\n9\t0\t0\t3\tlock\n");
    tables.Add<ResDef::GoodsConfig>("ItemID\tQuality\n1\t4\n2\t3\n3\t2\n5\t2\n");
    tables.Add<ResDef::HomeConstantConfig>("Type\tParam\n45\t100\n49\t60\n52\t20\n62\t20\n");
    tables.Add<ResDef::HomeDogConfig>("DogID\tFindRatio\tBaseTiLi\tModelPath\n1\t0.3\t100\tFigure/Farm/hen\n");
    tables.Add<ResDef::HomeDogUpLvConfig>(
        "Level\tNeedItemID\tNeedItemCnt\tNeedMoneyType\tNeedMoneyCnt\tAddFindRatio\n1\t5\t1\t20\t50\t0\n2\t0\t0\t0"
        "\t0\t"
        "0.1\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/farm/guard");
    Layouts::AddText("farm_guard_test.ui", "window GuardWindow\n");
    InGame_farm_guard();
    for (const auto& [name, controller] : GameParts<IUiController>::All()) controller.Instance().RegUIMessage();
    SetCurPlayer(MakeRef<PlayerData>());
    TimeUtil::SetServerTime(kNow, 0);
    HomeNetMgr::Instance().Init();
    Farm.Init();
    UIManager::OpenTip = Delegate<void(const std::string&, TipSign)>::Fn(
        this, [this](const std::string& text, TipSign) { Tip = text; });
    GameEvent::AddListener<&FarmGuardTest::OnFightEnd>(IHomeUI_Event::OnHomePKUIClose, this);
  }
  void TearDown() override {
    UIManager::OpenTip = nullptr;
    TestUI::TearDown();
  }
  void OnFightEnd() { ++Fights; }

  struct Use {
    int32_t Item;
    uint32_t Until = 0, Uses = 0;
  };
  void TellDog(const std::vector<Use>& uses, int32_t level = 1, int32_t stamina = 30) {
    auto notify = MakeRef<net::CSFarmDataNotify>();
    notify->HaveGuardData = 1;
    net::CSFarmGuardData& dog = *notify->GuardData;
    dog.PetID = 1;
    dog.AlertLevel = level;
    dog.PetTiLi = stamina;
    dog.TotalCatchCnt = 2;
    for (const Use& use : uses) {
      net::CSFarmItemUseEntry& entry = *dog.ItemUseList[dog.ItemUseCnt++];
      entry.ItemID = use.Item;
      entry.ItemEndTime = use.Until;
      entry.ItemEndCnt = use.Uses;
    }
    Server.Receive(notify);
  }
  void Arrest(uint32_t until) {
    auto own = MakeRef<net::CSPlayerFarmDataNotify>();
    own->CatchFreeTime = until;
    Server.Receive(own);
  }
  void Own(uint32_t item, uint32_t coins) {
    OwnItem(item, 2);
    CurPlayer()->UpdatePlayerCurrencyData(20, coins);
  }
  template <class T>
  static void Tap(std::string_view button) {
    Run(0.5f);
    Pointer::Tap(*Mgr().GetWindow<T>()->m_go->FindBelow(button));
  }

  ScriptedConnection Server;
  HomeDataMgr& Farm = HomeData();
  std::string Tip;
  int32_t Fights = 0;
};

TEST_F(FarmGuardTest, OnlyWhatStillWorksIsShown) {
  const std::vector<Use> all = {
      {kCloak, kNow + 60}, {kBomb, 0, 3}, {kBell, kNow + 90}, {kBomb, kNow + 60, 0}, {kBell, kNow}};
  TellDog(all);
  const auto shown = [](FarmBuffView view) {
    std::string icons;
    for (const FarmBuff& buff : BuffsOf(view)) icons += buff.Row->Icon + " ";
    return icons;
  };
  EXPECT_EQ(shown({.WithArrest = true}), "cloak bomb bell ");
  EXPECT_EQ(shown({.Type = FarmBuffType::STEALL_ITEM_BUFF_TYPE_ATK}), "cloak bomb ");
  Arrest(kNow + 60);
  EXPECT_EQ(shown({.WithArrest = true}), "cloak bomb bell lock ");
  EXPECT_EQ(shown({.Role = 7, .WithArrest = true}), "") << "an unknown farm";
}

TEST_F(FarmGuardTest, TheBalloonGoesWithTheLastBuff) {
  TellDog({{kCloak, kNow + 60}});
  Handle<HomeStealUsingItemListWidget> strip;
  Mgr().ShowWindowAsync<GuardWindow>(
      [&](auto window) { strip = window->template CreateWidgetByType<HomeStealUsingItemListWidget>(); });
  strip->InitWidget({.IsTop = true});
  Run(0.1f);
  Pointer::Tap(*strip->m_tfIcons->Children().at(0));
  ASSERT_TRUE(Mgr().GetWindow<HomeStealUseItemTipsUI>());
  TellDog({});
  GameEvent::Get<IHomeUI>().OnHomeFarmDataChange();
  EXPECT_FALSE(Mgr().GetWindow<HomeStealUseItemTipsUI>());
}

TEST_F(FarmGuardTest, AFightLastsUntilThePlayerHasSeenIt) {
  auto outcome = MakeRef<net::CSFarmStealVegetableRes>();
  outcome->IsStealFail = 1;
  GameEvent::Get<IHomeUI>().ShowHomePKUI(outcome);
  const auto window = Mgr().GetWindow<HomePKUI>();
  const auto close = window->m_btnClose->GetNode();
  Run(1);
  EXPECT_FALSE(window->m_goPKFailNode->ActiveSelf()) << "nobody has won yet";
  Run(1);
  EXPECT_TRUE(window->m_goPKFailNode->ActiveSelf());
  for (int32_t theft = 0; theft < 2; ++theft) {
    GameEvent::Get<IHomeUI>().ShowHomePKUI(outcome);  // another one is answered
    Run(1);
    EXPECT_FALSE(close->ActiveSelf());
    Run(2);
  }
  EXPECT_EQ(Fights, 0);
  Pointer::Tap(*close);
  Run(0.1f);
  EXPECT_EQ(Fights, 1);
}

// The server answers slowly, and the player has gone from the farm into a battle.
TEST_F(FarmGuardTest, WhatIsStolenIsShownAlsoWithoutTheFarm) {
  Layouts::AddFolder("ui/reward");
  auto outcome = MakeRef<net::CSFarmStealVegetableRes>();
  outcome->BootyList->AwardItemCnt = 1;
  GameEvent::Get<IHomeUI>().OnFarmStealCropRes(outcome, 1);
  Run(0.5f);
  EXPECT_TRUE(Mgr().GetUIWindowByType("GetRewardUI"));
}

TEST_F(FarmGuardTest, WarningsGoByThemselves) {
  Handle<HomePageTopWarningTip> warning;
  Mgr().ShowWindowAsync<GuardWindow>([&](auto window) {
    warning = window->template CreateWidgetByType<HomePageTopWarningTip>(window->m_go, false);
  });
  warning->ShowTip(HomePageTopWarningTipType::Dangerous);
  Run(2);
  warning->ShowTip(HomePageTopWarningTipType::Dangerous);
  Run(2);
  EXPECT_TRUE(warning->Visible()) << "the second one begins anew";
  Run(1.2f);
  EXPECT_FALSE(warning->Visible());
}

TEST_F(FarmGuardTest, FreedomIsBoughtOrServed) {
  Arrest(kNow + 60);
  Own(kMeat, 99);
  GameEvent::Get<IHomeUI>().ShowHomeArrestedUI();
  Tap<HomeArrestedUI>("m_btnRecover");
  EXPECT_FALSE(Server.Last<net::CSFarmCatchFreeReq>()) << "it costs 100";
  Own(kMeat, 100);
  Tap<HomeArrestedUI>("m_btnRecover");
  EXPECT_TRUE(Server.Last<net::CSFarmCatchFreeReq>());
  Tip = "";
  TimeUtil::SetServerTime(kNow + 60, 0);
  Run(1.2f);
  EXPECT_FALSE(Mgr().GetWindow<HomeArrestedUI>());
  EXPECT_NE(Tip.find("21180040"), Tip.npos) << Tip;
}

TEST_F(FarmGuardTest, TheDogGrowsAndEats) {
  Own(kMeat, 10);
  TellDog({});
  GameEvent::Get<IHomeUI>().ShowHomeDogFosterUI();
  const auto page = [](std::string_view name) {
    return Mgr().GetWindow<HomeDogFosterUI>()->m_go->FindBelow(name);
  };
  Run(0.1f);
  EXPECT_FALSE(page("m_tfUpRedPoint")->ActiveSelf()) << "too dear";
  CurPlayer()->UpdatePlayerCurrencyData(20, 60);
  GameEvent::Get<IActorLogicEvent>().OnPlayerOtherCurrencyChange(static_cast<ResDef::CurrencyType>(20), 60);
  Run(0.1f);
  EXPECT_TRUE(page("m_tfUpRedPoint")->ActiveSelf());
  Tap<HomeDogFosterUI>("m_btnUpLv");
  EXPECT_TRUE(Server.Last<net::CSFarmAlterLevelUpReq>());
  TellDog({}, 2);
  Run(0.1f);
  EXPECT_FALSE(page("m_goCost")->ActiveSelf()) << "the last level";
  EXPECT_TRUE(page("m_goMaxLv")->ActiveSelf());
  for (const Node* gain : page("m_rectAttrContent")->Children())
    EXPECT_FALSE(gain->Active() && gain->FindBelow("m_imgArrow")->ActiveSelf()) << "nothing more follows";
  Pointer::Tap(*Mgr().GetWindow<HomeDogFosterUI>()->m_tfTabContent->Children().back());
  Tap<HomeDogFosterUI>("m_btnFeed");
  ASSERT_TRUE(Server.Last<net::CSFarmUseStealItemReq>());
  EXPECT_EQ(Server.Last<net::CSFarmUseStealItemReq>()->ItemID, kMeat);
}
}  // namespace
