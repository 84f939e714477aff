// Skins in their states, and what weapons can do.
#include "config/rows/fashion.h"
#include "game/player/current_player.h"
#include "game/player/skins/player_fashion_data.h"
#include "program/window_samples.h"
#include "ui/popup/common_rule_ui.h"
#include "ui/skin_item/fashion_card_item.h"
#include "ui/skin_item/skin_skills.h"

namespace {
// Creates a widget in the window and places it by its distance from the middle of its parent.
template <class T>
T& At(CommonRuleUI& window, float x, float y) {
  Handle<T> widget = window.CreateWidgetByType<T>();
  Rect& rect = *widget->m_go->GetRect();
  // With anchors and pivot all in the centre, x and y are offsets from there, and the parent's
  // size doesn't matter.
  rect.AnchorMin = rect.AnchorMax = rect.Pivot = {0.5f, 0.5f};
  rect.Anchored = {x, y};
  return *widget;
}

// Lays out a row of clothes, a row of guns and the skills of the first guns. A current player must
// be set beforehand.
void ShowSkins(CommonRuleUI& window) {
  window.InitContent("FashionCardItem", std::string(20, '\n'));
  float x = -228;
  for (auto type : {ResDef::FashionType::ClothFashionType, ResDef::FashionType::GunFashionType}) {
    for (const auto& skin : CurPlayer()->FashionData->GetFashionInfosByFashionType(type, false, true)) {
      // Cards stand at -228, -76, 76 and 228; the next would be at 380, so a row holds four.
      if (x > 300) break;
      At<FashionCardItem>(window, x, type == ResDef::FashionType::ClothFashionType ? 290 : 80).Refresh(skin);
      x += 152;
    }
    x = -228;
  }
  float y = -110;
  for (const auto& gun :
       CurPlayer()->FashionData->GetFashionInfosByFashionType(ResDef::FashionType::GunFashionType, false, true)) {
    // Widgets go to -110 and -290; -470 is below the limit, so two fit.
    if (y < -300) break;
    At<WeaponSkinPageSkillWidget>(window, 0, y).InitWidget(gun);
    y -= 180;
  }
}

const WindowSample kSamples[] = {
    {"CommonRuleUI/skins", [](SamplePlayer& player) { return player.Show<CommonRuleUI>(ShowSkins); }},
};
}  // namespace
