#include "base/number.h"
#include "config/rows/effect.h"
#include "config/rows/goods.h"
#include "config/rows/param.h"
#include "config/rows/player_level.h"
#include "config/rows/text.h"
#include "config/tables/test_tables.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IShopUI.h"
#include "game/player/current_player.h"
#include "ui/currency/currency_display_block.h"
#include "ui/window/test_ui.h"

namespace {
using enum ResDef::CurrencyType;

struct BarWindow : UIWindow {
  void OnCreate() override { Bar = CreateWidgetByType<CurrencyDisplayBlock>(); }
  Handle<CurrencyDisplayBlock> Bar;
};
struct BarWindow2 : BarWindow {};

struct CurrencyBar : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    static TestTables s_tables;  // for the whole run, as the rows
    static const bool done = [] {
      s_tables.Add<ResDef::CurrencyTypeConfig>(
          "CurrencyType\tBootyType\tIcon\n1\t5\tstamina\n2\t2\tgold\n3\t3\tdiamond\n5\t6\tstone\n9\t12\ttooth\n12"
          "\t18\tflag\n");
      s_tables.Add<ResDef::CommonEffectConfig>(
          "ID\tDurTime\tEffectPath\tScale\n13\t0.2\tBurst\t1\n16\t0.3\tCoin\t1\n17\t0.1\tEnd\t1\n");
      s_tables.Add<ResDef::FuncParamConfig>("FuncID\tFuncVal\n50\t30000\n51\t40000\n");
      s_tables.Add<ResDef::TextConfig>("ID\tArgNum\tContent\n20010185\t1\t{0}W\n20010186\t1\t{0}Y\n");
      Layouts::AddText("currency_test.ui",
                       "window BarWindow\n\nwindow BarWindow2\n\nasset Burst\n\nasset Coin\n\nasset End\n");
      return true;
    }();
    ASSERT_TRUE(done);
    SetCurPlayer(MakeRef<PlayerData>());
    Window = Mgr().ShowWindow<BarWindow>();
    Run(0.5f);
  }
  void TearDown() override {
    TestUI::TearDown();
    SetCurPlayer(nullptr);
  }
  std::string Shown() const {
    std::string shown;
    for (Node* counter : Window->Bar->FindChild("top/layout")->Children()) {
      if (counter->ActiveSelf())
        shown += std::string(counter->Find("m_imgIcon")->Get<Image>()->Shows.Name()) + " ";
    }
    return shown;
  }
  static size_t Effects(BarWindow& window) { return window.Bar->m_tfEffectParent->Children().size(); }
  Handle<BarWindow> Window;
};

TEST_F(CurrencyBar, ShowsWhatItsWindowWants) {
  EXPECT_EQ(Shown(), "stamina gold diamond ");
  Window->Bar->SetShowType(12);
  EXPECT_EQ(Shown(), "gold diamond ");
  Window->Bar->SetShowType(CURRENCY_ORE, CURRENCY_GOLD, CURRENCY_GOLD);
  EXPECT_EQ(Shown(), "gold stone ");
  Window->Bar->AddGoodsType(CURRENCY_TEAMWORK);
  Window->Bar->AddGoodsType(CURRENCY_BOSS_COIN);  // stands before it
  EXPECT_EQ(Shown(), "gold stone tooth flag ");
  size_t counters = Window->Bar->FindChild("top/layout")->Children().size();
  Window->Bar->SetShowItemType(std::vector<int32_t>{0, 7});
  EXPECT_EQ(Window->Bar->FindChild("top/layout")->Children().size(), counters + 1) << "item 0 is none";
}

TEST_F(CurrencyBar, ShowsLargeSumsShortly) {
  for (auto [gold, shown] : {std::pair{99990u, "9.99W"},
                             {125999, "12.5W"},
                             {1259999, "125W"},
                             {125900000, "1.25Y"},
                             {1259999999, "12.5Y"},
                             {4294967295, "42.9Y"}}) {
    CurPlayer()->UpdatePlayerCurrencyData(ToInt(CURRENCY_GOLD), gold);
    GameEvent::Get<IActorLogicEvent>().OnMainPlayerGoldChange(gold, gold);
    EXPECT_EQ(Window->Bar->FindChild("top/layout/GoldDisplayBlockItem/m_textVal")->Get<Text>()->GetText(), shown);
  }
}

TEST_F(CurrencyBar, CoinsFlyInTheNewestBar) {
  CurPlayer()->UpdatePlayerCurrencyData(ToInt(CURRENCY_GOLD), 20000);
  Handle<BarWindow2> second = Mgr().ShowWindow<BarWindow2>();
  GameEvent::Get<IActorLogicEvent>().OnMainPlayerGoldChange(0, 20000);
  EXPECT_EQ(Effects(*second), 1u);
  second->Close();
  Run(1);
  EXPECT_EQ(Effects(*Window), 0u);
  GameEvent::Get<IActorLogicEvent>().OnMainPlayerGoldChange(100, 50);
  EXPECT_EQ(Effects(*Window), 0u);
  GameEvent::Get<IActorLogicEvent>().OnMainPlayerGoldChange(50, 100);
  EXPECT_EQ(Effects(*Window), 1u);
  Run(0.8f);
  EXPECT_EQ(Window->Bar->m_tfEffectParent->Children().back()->Name, "End");
}

TEST_F(CurrencyBar, NothingFliesToAHiddenCounter) {
  Window->Bar->SetShowType(CURRENCY_DIAMOND);
  GameEvent::Get<IActorLogicEvent>().OnMainPlayerGoldChange(50, 100);
  EXPECT_EQ(Effects(*Window), 0u);
}

struct Shop {
  void Open() { ++Opened; }
  int Opened = 0;
};

TEST_F(CurrencyBar, TapsLeadToTheShopUnlessBlocked) {
  Shop shop;
  GameEvent::AddListener<&Shop::Open>(IShopUI_Event::ShowQuickBuyUI, &shop);
  auto tap = [&] { Pointer::Tap(*Window->Bar->FindChild("top/layout/DiamondDisplayBlockItem/m_imgIcon")); };
  tap();
  Window->Bar->BlockClickCB(CURRENCY_DIAMOND, true);
  tap();
  EXPECT_EQ(shop.Opened, 1);
  GameEvent::RemoveListener<&Shop::Open>(IShopUI_Event::ShowQuickBuyUI, &shop);
}
}  // namespace
