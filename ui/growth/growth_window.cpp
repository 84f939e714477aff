/*
 * Fills the head of the window and sets up what its pages share: the purse, the fight display and
 * the tabs. OnCreate has to run before AddPages or SetTabIcon, since both go through m_pages.
 * Changes of the bag or of money end in Refresh, which each concrete window supplies.
 */
#include "ui/growth/growth_window.h"

#include "base/format.h"
#include "game/event/IActorLogicEvent.h"
#include "ui/currency/currency_display_block.h"
#include "ui/effect/replay.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"

void GrowthTop::ShowArrows(bool hasBefore, bool hasAfter) {
  m_btnLast->SetActive(hasBefore);
  m_btnNext->SetActive(hasAfter);
}
void GrowthTop::ShowName(std::string_view name, int32_t quality, std::string_view qualityPicture) {
  m_textName->SetText(name);
  m_textQuality->SetText(UICommonCfg::GetQualityName(quality));
  UISpriteHelper::SetSprite(m_imgQuality, qualityPicture);
}
void GrowthTop::ShowGlow(int32_t quality, bool isHybrid) {
  uint32_t glow = UICommonCfg::GetQualityPZEffName(quality, isHybrid);
  // The exchange stores the new id and yields the old one: an unchanged glow is left alone, and an
  // id of 0 only removes what was there.
  if (std::exchange(m_glowId, glow) == glow) return;
  DestroyUIEffect(m_glow);
  m_glow = glow != 0 ? CreateUIEffect(glow, m_tfGlow) : nullptr;
}
void GrowthTop::Play(uint32_t effect, Handle<Node> place) { Replay(m_effects[effect], effect, place); }

void GrowthWindow::RegisterEvent() {
  RefreshOn<&GrowthWindow::Refresh>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
  RefreshOnMoney<&GrowthWindow::Refresh>();
}
void GrowthWindow::OnCreate() {
  SetFit(m_rectContainer, true);
  m_purse = CreateWidgetByType<CurrencyDisplayBlock>(m_tfCurrency);
  m_fight = CreateWidgetByType<CommonFightInfoWidget>(m_tfFight);
  m_fight->SetAttrShowActive(false);
  m_pages = MakeRef<SwitchPageMgr>(m_tfTabNode, m_tfPageNode, this);
}
void GrowthWindow::SetTabIcon(Way way, std::string_view icon) {
  if (!icon.empty()) m_pages->SetTabIcon(way, Format("{0}01", icon), Format("{0}02", icon));
}
