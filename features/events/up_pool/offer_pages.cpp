/*
 * Holds two pages built alike, one for gifts on sale and one for days with a charge. Each creates
 * its banner and list in BindMemberProperty; OnCreate needs both, as it starts the countdown and
 * calls Refresh. Refresh takes the look from the first entry of its own activity, while the
 * countdown follows the login activity. Update events bring each page back to Refresh.
 */
#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "features/events/up_pool/pages.h"
#include "game/data/activity_extra_cfg_mgr.h"
#include "game/event/IShopUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/text/text_config_mgr.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/limited_gift.h"
#include "proto/make_up_recharge.h"
#include "ui/claim/make_up_list.h"
#include "ui/gift/activity_gifts.h"
#include "ui/look/ui_sprite_helper.h"

using ResDef::ActivityType;
using ResDef::FuncType;

namespace {
constexpr auto kGifts = ActivityType::ACTIVITY_TYPE_ZHUANSHU_TEHUI;
constexpr auto kCharges = ActivityType::ACTIVITY_TYPE_BUQI_LIANXU_KJ_ACT;
constexpr auto kLogins = ActivityType::ACTIVITY_TYPE_LOGIN_BOOTY;  // the others end with it
}  // namespace

// --- gifts

void UpPoolSaleGiftUI::BindMemberProperty() {
  m_banner = CreateWidget<UpPoolBanner>(m_itemBanner);
  m_gifts = CreateWidget<GiftList>(m_scrollReward->GetNode());
}
void UpPoolSaleGiftUI::RegisterEvent() {
  AddUIEvent<&UpPoolSaleGiftUI::Refresh>(IWelfareUI_Event::UpdateUpPoolGiftCfg);
  AddUIEvent<&UpPoolSaleGiftUI::Refresh>(IWelfareUI_Event::UpdateUpPoolGiftData);
}
void UpPoolSaleGiftUI::OnCreate() {
  m_banner->CountDown(kLogins, texts::kEventIsOver);
  Refresh();
}
void UpPoolSaleGiftUI::Refresh() {
  const auto& gifts = WelfareData().GetLimitGiftCfgListByType(kGifts);
  // With no gifts the look is null: the banner stays as it is and the tiles keep their own
  // background, but ShowGifts still runs.
  const auto look =
      gifts.empty() ? nullptr : ActivityExtraCfgMgr::Instance().GetSaleGiftActResCfg(gifts[0]->ActResrcID);
  m_banner->Show(look, FuncType::FUNC_TYPE_DRAW_UP_BOX_SALE);
  ShowGifts(*m_gifts, kGifts, [look](GiftTile& tile) {
    if (look) UISpriteHelper::SetSprite(tile.m_go->Get<Image>(), look->GiftNg);
  });
}

// --- days with a charge

void UpPoolSevenDayCharge::BindMemberProperty() {
  m_banner = CreateWidget<UpPoolBanner>(m_itemBanner);
  m_days = CreateWidget<ClaimList>(m_scrollReward->GetNode());
}
void UpPoolSevenDayCharge::RegisterEvent() {
  AddUIEvent<&UpPoolSevenDayCharge::OnChange>(IWelfareUI_Event::UpdateSevenDayChargeData);
}
void UpPoolSevenDayCharge::OnCreate() {
  m_banner->CountDown(kLogins, texts::kEventIsOver);
  Refresh();
}
void UpPoolSevenDayCharge::OnChange(ActivityType activity) {
  // The event carries an activity, so changes to others don't redraw this page.
  if (activity == kCharges) Refresh();
}
void UpPoolSevenDayCharge::Refresh() {
  MakeUpDays days = GetMakeUpDays(kCharges);
  // Days[0] is read below, so an empty list must stop here; the page then keeps what it shows.
  if (days.Days.empty()) return;
  m_banner->Show(ActivityExtraCfgMgr::Instance().GetLianXuActResCfg(days.Days[0].Entry->ActResrcID),
                 FuncType::FUNC_TYPE_DRAW_UP_BOX_CHARGE);
  // Must run before the height is set, which depends on whether m_goEndTips is active, and before
  // days.Days is moved away.
  ShowMakeUpLeft(days, m_goEndTips, m_textLeftDesc);
  constexpr float kWhole = 788, kAboveTips = 726;
  // The list gives up 62 units of height, 788 - 726, while the tips are shown, and gets them back
  // when they are hidden.
  m_scrollReward->GetNode()->GetRect()->SizeDelta.y = m_goEndTips->ActiveSelf() ? kAboveTips : kWhole;
  ShowMakeUpDays(*m_days, kCharges, std::move(days.Days),
                 {.GoToShop = [] { GameEvent::Get<IShopUI>().ShowQuickBuyUI(); }});
}
