// Emblems of leagues, as lists and the town show them.
#include "program/window_samples.h"
#include "ui/league/league_flag_item.h"
#include "ui/popup/common_rule_ui.h"

static const WindowSample kFlags("CommonRuleUI/league_flags", [](SamplePlayer& player) {
  return player.Show<CommonRuleUI>([](auto& window) {
    window.InitContent("旗帜", std::string(12, '\n'));
    for (int32_t flag = 1; flag <= 6; ++flag) {
      auto item = window.template CreateWidgetByType<LeagueFlagItem>();
      Rect& rect = *item->m_go->GetRect();
      // Both anchors sit in the middle of the parent, so the offsets below count from there.
      rect.AnchorMin = rect.AnchorMax = {0.5f, 0.5f};
      // Three columns, 150 apart, in two rows: flag 1 lands at (-150, 80), flag 5 at (0, -80).
      rect.Anchored = {static_cast<float>((flag - 1) % 3) * 150 - 150, flag > 3 ? -80.0f : 80.0f};
      // One number serves as flag, totem and level.
      item->Init(flag, flag, flag);
    }
  });
});
