/*
 * Shows what a draw costs, or that it is free. The two public forms of ShowPrice look up the icon
 * and what the player owns and leave the rest to the private one. ShowFree swaps the picture, the
 * texts and the paid state, and the next price takes all of that back.
 */
#include "ui/roulette/draw_button.h"

#include "base/format.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/items/item_config_data.h"
#include "game/text/text_config_mgr.h"
#include "ui/look/price_look.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

bool DrawButton::ShowPrice(std::string_view name, int32_t item, int32_t count) {
  const auto id = static_cast<uint32_t>(item);
  auto goods = ItemConfigDataMgr::GetItemConfig(id);
  return ShowPrice(name, goods ? goods->IconName() : "", count, ActorHelper::GetItemCountByItemId(id));
}
bool DrawButton::ShowPrice(std::string_view name, ResDef::CurrencyType currency, uint32_t price) {
  return ShowPrice(name, UICommonCfg::GetCurrencyIconName(currency), price,
                   CurPlayer() ? CurPlayer()->GetMoney(currency) : 0);
}
bool DrawButton::ShowPrice(std::string_view name, const std::string& icon, int64_t count, int64_t owned) {
  // Empty until the button was free for the first time; until then its picture needs no restoring.
  if (!m_usual.empty()) m_go->Get<Image>()->SetSprite(m_usual);
  m_textName->SetText(name);
  m_tfCost->SetActive(count > 0);
  UISys::Mgr().SetPaid(m_go, true);
  m_goFree->SetActive(false);
  UISpriteHelper::SetSprite(m_imgIcon, icon);
  m_textCount->SetText(Format("{0}", count));
  const bool isEnough = owned >= count;
  ShowPayable(*m_textCount, isEnough);
  return isEnough;
}
void DrawButton::ShowFree() {
  constexpr int32_t kFree = 20370001;
  UISys::Mgr().SetPaid(m_go, false);
  m_textName->SetText(G::R(kFree));
  Image& body = *m_go->Get<Image>();
  // Noted only once: a second ShowFree in a row would otherwise keep the green picture as the
  // usual one.
  if (m_usual.empty()) m_usual = body.Shows.Name();
  body.SetSprite("btn_green");
  m_tfCost->SetActive(false);
  m_goFree->SetActive(true);
}
