#include "ui/roulette/draw_button.h"

#include "base/format.h"
#include "game/player/actor_helper.h"
#include "game/player/items/item_config_data.h"
#include "game/text/text_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"

void DrawButton::ShowPrice(std::string_view name, int32_t item, int32_t count) {
  const auto id = static_cast<uint32_t>(item);
  auto goods = ItemConfigDataMgr::GetItemConfig(id);
  m_textName->SetText(name);
  m_tfCost->SetActive(count > 0);
  m_goFree->SetActive(false);
  UISpriteHelper::SetSprite(m_imgIcon, goods ? goods->IconName() : "");
  m_textCount->SetText(Format("{0}", count));
  m_textCount->Tint = UICommonCfg::GetDarkGreenBgTextColor(ActorHelper::GetItemCountByItemId(id) >= count);
}
void DrawButton::ShowFree() {
  constexpr int32_t kFree = 20370001;
  m_textName->SetText(G::R(kFree));
  m_tfCost->SetActive(false);
  m_goFree->SetActive(true);
}
