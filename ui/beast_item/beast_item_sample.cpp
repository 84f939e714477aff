// Divine beasts among the player's own, and in the handbook.
#include "program/window_samples.h"
#include "ui/beast_item/sheng_wu_item.h"
#include "ui/popup/common_rule_ui.h"

namespace {
// Draws three groups below one another: the player's own beasts, the handbook with those not yet
// active, and the first group again as another player's.
void ShowBeasts(CommonRuleUI& window) {
  window.InitContent("ShengWuItem", std::string(20, '\n'));
  ShengWuDataMgr& beasts = ShengWuDataMgr::Instance();
  float y = 300;
  auto row = [&](const ShengWuDataMgr::Beasts& shown, ScrollType type, bool isMy) {
    float x = -230;
    for (const auto& beast : shown) {
      // A line holds four items, at -230, -78, 74 and 226; the next x would be 378, so the line
      // breaks.
      if (x > 240) {
        x = -230;
        y -= 170;
      }
      Handle<ShengWuItem> item = window.CreateWidgetByType<ShengWuItem>();
      item->m_go->GetRect()->Anchored = {x, y};
      item->InitItem(beast, type, isMy);
      x += 152;
    }
    // The next group starts on a new line, even if this one isn't full.
    y -= 170;
  };
  row(beasts.GetAllShengWuData(), ScrollType::Main, true);
  row(beasts.GetAllShengWuDataContainNoActive(), ScrollType::TuJian, true);
  row(beasts.GetAllShengWuData(), ScrollType::Main, false);
}

const WindowSample kSamples[] = {
    {"CommonRuleUI/beasts", [](SamplePlayer& player) { return player.Show<CommonRuleUI>(ShowBeasts); }},
};
}  // namespace
