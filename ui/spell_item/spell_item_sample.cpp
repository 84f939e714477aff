// Spells in a list, and the slots for battles.
#include "config/rows/skill_caster.h"
#include "game/spells/ao_shu_data_mgr.h"
#include "game/tables/ao_shu_cfg_mgr.h"
#include "program/window_samples.h"
#include "ui/popup/common_rule_ui.h"
#include "ui/spell_item/ao_shu_item.h"

namespace {
void ShowSpells(CommonRuleUI& window) {
  window.InitContent("AoShuItemWidget", std::string(20, '\n'));
  auto add = [&](float x, float y) {
    Handle<AoShuItemWidget> item = window.CreateWidgetByType<AoShuItemWidget>();
    Rect& rect = *item->m_go->GetRect();
    // With anchors and pivot in the middle, x and y are measured from the parent's centre to the
    // icon's centre.
    rect.AnchorMin = rect.AnchorMax = rect.Pivot = {0.5f, 0.5f};
    rect.Anchored = {x, y};
    return item;
  };
  float x = -160;
  // Slots stand 160 apart from -160 on: three of them land at -160, 0 and 160.
  for (const auto& slot : AoShuTables().GetAllAoShuSlotCfgs()) {
    add(x, 270)->Init(slot);
    x += 160;
  }
  x = -160;
  // A spell fills one column: the entry that takes taps, the entry with the details button, and
  // the bare picture.
  for (const auto& spell : AoShuData().GetCanShowAoShuCfgs()) {
    add(x, 60)->Init(spell, true, false, true);
    add(x, -150)->Init(spell, false, false, true);
    // Two arguments pick the Init with a scale, so 1 means full size.
    add(x, -360)->Init(spell, 1);
    x += 160;
  }
}

const WindowSample kSamples[] = {
    {"CommonRuleUI/spells", [](SamplePlayer& player) { return player.Show<CommonRuleUI>(ShowSpells); }},
};
}  // namespace
