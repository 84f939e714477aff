// Small shared widgets, side by side in one window.
#include "config/rows/player_level.h"
#include "program/window_samples.h"
#include "ui/attr/attr_items.h"
#include "ui/currency/currency_display_block.h"
#include "ui/item/cost_item.h"
#include "ui/model/ui_actor_widget.h"
#include "ui/plant_item/comm_head_item.h"
#include "ui/plant_item/plant_cells.h"
#include "ui/plant_item/skill_item.h"
#include "ui/popup/common_rule_ui.h"
#include "ui/social/comm_give_like_widget.h"
#include "ui/social/comm_title_widget.h"
#include "ui/style/ui_common_cfg.h"

namespace {
// In rows of two.
struct Places {
  // Gives the widget the next free place and hands it back in its own type, so that a call on it
  // can follow directly. The widget must exist, for its node is used without a check.
  template <class T>
  T operator()(T widget) {
    Rect& rect = *widget->m_go->GetRect();
    // With both anchors on one point, Anchored is the offset from the parent's middle.
    rect.AnchorMin = rect.AnchorMax = {0.5f, 0.5f};
    // Count / 2 is a whole-number division, made before the cast: with Count at 3 the widget goes
    // to x = 145 and y = 270 - 160 = 110.
    rect.Anchored = {static_cast<float>(Count % 2) * 290 - 145, 270 - static_cast<float>(Count / 2) * 160};
    ++Count;
    return widget;
  }
  int32_t Count = 0;
};

void ShowWidgets(CommonRuleUI& window) {
  window.InitContent("组件", std::string(18, '\n'));
  Places place;
  auto head = place(window.CreateWidgetByType<CommHeadItem>());
  head->RefreshPlantData(101, 3);
  head->SetLevelStr(12, true);
  place(window.CreateWidgetByType<SkillItem>())->Init("fire", 5, true, true);
  auto title = place(window.CreateWidgetByType<CommTitleWidget>());
  ResDef::TitleConfig row;
  row.TitleName = "花园大师 Master";
  row.ColorTop = "FFFFFF";
  row.ColorBottom = "FFE27A";
  title->Init(&row, true, false);
  place(window.CreateWidgetByType<CommGiveLikeWidget>())->SetLikeNum(12345);
  place(window.CreateWidgetByType<CommonAttrItem>())->UpdateItem("攻击力", "1500", "dagger", true);
  place(window.CreateWidgetByType<CostItem>())
      ->Show({.Currency = ResDef::CurrencyType::CURRENCY_GOLD, .Needed = 12000});
  auto figure = place(window.CreateWidgetByType<UIActorWidget>());
  figure->UpdateModel(1);
  figure->m_go->Scale = {0.6f, 0.6f, 1};
  // One layout in both looks: the first pass asks for no gray, the second for gray and the other
  // text.
  for (bool isGray : {false, true}) {
    auto button = place(window.CreateWidgetByResPath<UIWindowWidget>("UI/DialogButton"));
    button->m_go->GetRect()->Pivot = {0.5f, 0.5f};
    button->m_go->Find("Text")->Get<Text>()->SetText(isGray ? "已领取" : "领取");
    UICommonCfg::SetBtnGrayFormat(button->m_go, isGray);
  }
}

// Each price is placed twice in succession, so a row of two shows both widgets for the same price.
// That holds while a pass places an even number of them; the four prices fill the rows at y = 270,
// 110, -50 and -210.
void ShowPrices(CommonRuleUI& window) {
  constexpr auto kGold = ResDef::CurrencyType::CURRENCY_GOLD;
  window.InitContent("价格", std::string(18, '\n'));
  Places place;
  for (const Price& price :
       {Price{.Currency = kGold, .Needed = 12000, .Counted = 15000}, Price{.Currency = kGold, .Needed = 12000},
        Price{.Currency = kGold, .Needed = 12000, .Alone = true, .InFull = true},
        Price{.Currency = kGold, .Words = "免费"}}) {
    place(window.CreateWidgetByType<CostItem>())->Show(price);
    place(window.CreateWidgetByType<PlantUpLvCostItem>())->Show(price);
  }
}

const WindowSample kSamples[] = {
    {"CommonRuleUI/prices",
     [](SamplePlayer& player) { return player.Show<CommonRuleUI>([](auto& window) { ShowPrices(window); }); }},
    {"CommonRuleUI/widgets",
     [](SamplePlayer& player) { return player.Show<CommonRuleUI>([](auto& window) { ShowWidgets(window); }); }},
    {"CommonRuleUI/purse",
     [](SamplePlayer& player) {
       // The type of window is deduced here, so without the word template the < would be read as
       // less-than.
       return player.Show<CommonRuleUI>(
           [](auto& window) { window.template CreateWidgetByType<CurrencyDisplayBlock>(); });
     }},
};
}  // namespace
