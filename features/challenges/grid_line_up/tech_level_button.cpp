#include "features/challenges/grid_line_up/tech_level_button.h"

#include "config/rows/duel.h"
#include "config/rows/level.h"
#include "game/tables/pvp_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"

void ShowTechLevel(int32_t techSum, Handle<Button> button, Handle<Text> text) {
  constexpr int32_t kDuels = 9;
  const auto reached = PvpConfigMgr::Instance().GetActiveTechShowConfig(kDuels, techSum);
  const auto& all = PvpConfigMgr::Instance().GetTechShowCfgs(kDuels);
  const auto shown = reached || all.empty() ? reached : all.front();
  if (shown) UISpriteHelper::SetSprite(button->GetNode()->Get<Image>(), shown->Icon);
  text->SetText(G::R(texts::kLevel, reached ? reached->Lv : 0));
}
