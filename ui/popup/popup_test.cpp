#include "engine/frame/clock.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/player/current_player.h"
#include "ui/popup/celebration.h"
#include "ui/popup/common_activity_rule_ui.h"
#include "ui/popup/common_buy_lv_ui.h"
#include "ui/popup/common_ui_controller.h"
#include "ui/popup/currency_get_effect_ui.h"
#include "ui/popup/fight_info.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/test_ui.h"

namespace {
struct Popups : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    static const bool listens = [] {
      (new CommonUIController)->RegUIMessage();
      return true;
    }();
    ASSERT_TRUE(listens);
  }
  void TearDown() override {
    TestUI::TearDown();
    SetCurPlayer(nullptr);
  }
};

// The handbook's prizes come while the battle below stands still.
TEST_F(Popups, ACelebrationClosesOverAPausedBattle) {
  struct Birthday : Celebration<Birthday> {};
  Layouts::AddText("celebration_test.ui", "window Birthday\n");
  SetCurPlayer(MakeRef<PlayerData>());
  int32_t celebrated = 0;
  for (int32_t i = 0; i < 2; ++i) Birthday::Celebrate([&](Birthday&) { ++celebrated; });
  Clock::SetScale(0);
  for (int32_t each = 1; each <= 2; ++each) {
    EXPECT_EQ(celebrated, each);
    Mgr().GetWindow<Birthday>()->OnClickCloseBtn();
    ASSERT_TRUE(Mgr().GetWindow<Birthday>()) << "a hasty tap";
    Run(1.1f);
    Mgr().GetWindow<Birthday>()->OnClickCloseBtn();
    Run(0.1f);
  }
  EXPECT_FALSE(Mgr().GetWindow<Birthday>());
  Clock::SetScale(1);
}

TEST_F(Popups, ACelebrationBelowRewardsIsSeenOnceTheyAreTappedAway) {
  struct Jubilee : Celebration<Jubilee> {};
  struct Prizes : UIWindow {
    UIWindowType GetWindowType() override { return UIWindowType::WindowTop; }
  };
  Layouts::AddText("jubilee_test.ui", "window Jubilee\nwindow Prizes\n");
  const Handle<Prizes> prizes = Mgr().ShowWindow<Prizes>();
  Jubilee::Celebrate([](Jubilee&) {});
  Run(3);
  prizes->Close();
  for (bool isOpen : {true, false}) {
    Run(0.6f);
    Mgr().GetWindow<Jubilee>()->OnClickCloseBtn();
    EXPECT_EQ(Mgr().GetWindowIsExist<Jubilee>(), isOpen);
  }
}

TEST_F(Popups, CelebrationsWaitForTheEndOfABattleThatBegins) {
  struct Harvest : Celebration<Harvest> {};
  Layouts::AddText("harvest_test.ui", "window Harvest\n");
  SetCurPlayer(MakeRef<PlayerData>());
  for (int32_t i = 0; i < 2; ++i) Harvest::Celebrate([](Harvest&) {});
  bool isInBattle = true;
  Features().IsRunningBattle = [&] { return isInBattle; };
  Mgr().CloseAllWindow(false);
  Run(2);
  EXPECT_FALSE(Mgr().GetWindow<Harvest>());
  isInBattle = false;
  Run(2);
  EXPECT_TRUE(Mgr().GetWindow<Harvest>());
  Features().IsRunningBattle = {};
}

TEST_F(Popups, NobodySeesTheCelebrationsOfWhoeverHasLeft) {
  struct Wedding : Celebration<Wedding> {};
  Layouts::AddText("wedding_test.ui", "window Wedding\n");
  for (int32_t i = 0; i < 2; ++i) Wedding::Celebrate([](Wedding&) {});
  Mgr().CloseAllWindow(false);
  Features().OnRoleLogout();
  Run(2);
  EXPECT_FALSE(Mgr().GetWindow<Wedding>());
}

TEST_F(Popups, OnlyARiseOfStrengthIsShown) {
  Mgr().ShowWindow<FightChangeUI>()->Close();
  GameEvent::Get<IActorLogicEvent>().OnShowFigthChange(1200, 1100);
  EXPECT_FALSE(Mgr().GetWindowIsShow<FightChangeUI>());
  GameEvent::Get<IActorLogicEvent>().OnShowFigthChange(1100, 5000000001);
  Handle<FightChangeUI> window = Mgr().GetWindow<FightChangeUI>();
  ASSERT_TRUE(window);
  Handle<Text> rise =
      window->FindChildComponent<Text>("m_tfFight/m_itemFightInfoWidget/m_goScaleNode/ImgFight/m_textAddFight");
  Handle<Text> now =
      window->FindChildComponent<Text>("m_tfFight/m_itemFightInfoWidget/m_goScaleNode/ImgFight/m_textCurFight");
  EXPECT_EQ(rise->GetText(), "+4999998901");
  Run(1.2f);
  EXPECT_EQ(now->GetText(), "5000000001");
  Run(1);
  EXPECT_FALSE(Mgr().GetWindowIsShow<FightChangeUI>());
}

TEST_F(Popups, CoinsAndGemsShareAWindow) {
  GameEvent::Get<ICommUI>().ShowCurrencyGetEffectUI(false, false);
  EXPECT_FALSE(Mgr().GetWindow<CurrencyGetEffectUI>()) << "nothing would close it";
  Handle<CurrencyGetEffectUI> window = Mgr().ShowWindow<CurrencyGetEffectUI>();
  window->ShowGoldEffect();
  Run(0.6f);
  window->ShowDiamondEffect();
  Run(0.8f);
  EXPECT_TRUE(window);
  Run(0.6f);
  EXPECT_FALSE(Mgr().GetWindowIsShow<CurrencyGetEffectUI>());
}

TEST_F(Popups, RulesHaveTabsWhenThereAreSeveral) {
  auto window = Mgr().ShowWindow<CommonActivityRuleUI>();
  auto rows = [&] {
    int32_t shown = 0;
    for (Node* row : window->m_tfContent->Children()) shown += row->ActiveSelf() ? 1 : 0;
    return shown;
  };
  window->Init({"Rules", {CARTabData::CreateText("Play fair", "Rules")}});
  EXPECT_FALSE(window->FindChild("BG/Tabs")->ActiveSelf());
  EXPECT_EQ(window->m_textRuleContent->GetText(), "Play fair");
  window->Init({"Odds",
                {CARTabData::CreateProperty({"Gold", "Gems"}, {"90%"}, "Odds"),
                 CARTabData::CreateText("Play fair", "Rules")}});
  Run(0.5f);
  EXPECT_EQ(rows(), 2);
  Pointer::Tap(*window->m_tfTabNode->Children().back());
  EXPECT_EQ(rows(), 0);
  EXPECT_TRUE(window->m_tfRuleNode->ActiveSelf());
  auto color = [&] { return window->m_tfContent->Children()[1]->Find("Info/m_textPro")->Get<Text>()->Tint; };
  window->Init({"Odds", {CARTabData::CreateProperty({"Gold"}, {"90%"}, "")}});
  Color plain = color();
  window->Init({"Odds", {CARTabData::CreatePropertyQuality({COLOR_RED}, {"Gold"}, {"90%"}, "")}});
  EXPECT_NE(color(), plain);
  window->Init({"Odds", {CARTabData::CreateProperty({"Gold"}, {"90%"}, "")}});
  EXPECT_EQ(color(), plain);
  window->Init({});
  EXPECT_FALSE(Mgr().GetWindowIsShow<CommonActivityRuleUI>());

  const CARTabData odds = OddsTab({{nullptr, "5%"}, {nullptr, "20%", true}});
  EXPECT_EQ(odds.Rates, std::vector<std::string>{"20%"}) << "somebody will still choose that prize";
}

struct BuyLevels : Popups {
  void SetUp() override {
    Popups::SetUp();
    Window = Mgr().ShowWindow<CommonBuyLvUI>();
    CommonBuyLvUIParam param;
    param.m_initLv = 7;
    param.m_maxLv = 30;
    param.m_costNumList.assign(23, 2000000000);
    param.m_confirmCB = Delegate<void(uint32_t)>::Fn(this, [this](uint32_t level) { Bought = level; });
    Window->InitUI(param);
    Run(0.5f);
  }
  std::string Price() const { return Window->m_textMoney->GetText(); }
  Handle<CommonBuyLvUI> Window;
  uint32_t Bought = 0;
};

TEST_F(BuyLevels, EachTapAddsOneLevel) {
  for (int i = 0; i < 30; ++i) Pointer::Tap(*Window->m_btnAdd->GetNode());
  EXPECT_EQ(Window->m_sliderBuyLv->Value(), 1);
  for (int i = 0; i < 16; ++i) Pointer::Tap(*Window->m_btnReduction->GetNode());
  EXPECT_FLOAT_EQ(Window->m_sliderBuyLv->Value(), 7 / 23.0f);
  Window->m_sliderBuyLv->SetValue(0);
  Run(0.1f);
  EXPECT_FLOAT_EQ(Window->m_sliderBuyLv->Value(), 1 / 23.0f);
}
}  // namespace
