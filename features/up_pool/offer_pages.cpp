#include <algorithm>

#include "base/format.h"
#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "core/language/localization_manager.h"
#include "features/up_pool/pages.h"
#include "game/data/activity_extra_cfg_mgr.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/IShopUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/text/text_config_mgr.h"
#include "game/welfare/make_up_days.h"
#include "game/welfare/welfare_data_mgr.h"
#include "game/welfare/welfare_net_mgr.h"
#include "proto/limited_gift.h"
#include "proto/make_up_recharge.h"
#include "ui/gift/activity_gifts.h"

using ResDef::ActivityType;
using ResDef::FuncType;

namespace {
constexpr auto kGifts = ActivityType::ACTIVITY_TYPE_ZHUANSHU_TEHUI;
constexpr auto kCharges = ActivityType::ACTIVITY_TYPE_BUQI_LIANXU_KJ_ACT;
constexpr auto kLogins = ActivityType::ACTIVITY_TYPE_LOGIN_BOOTY;  // all end with it
constexpr int32_t kIsOver = 20480001;

ClaimData::State StateOf(const MakeUpDay& day) {
  switch (day.Is) {
    case MakeUpDay::CanClaim: return ClaimData::CanClaim;
    case MakeUpDay::Open: return ClaimData::Open;
    case MakeUpDay::Locked: return ClaimData::Locked;
    case MakeUpDay::Claimed: return ClaimData::Claimed;
  }
  return ClaimData::Open;
}
// The server counts in cents where prices are translated.
int32_t Money(int32_t amount) { return LocalizationManager::Instance().NeedTranslate() ? amount / 100 : amount; }

void ShowDay(ClaimRow& row, const MakeUpDay& day) {
  constexpr int32_t kTomorrow = 20010163, kCharge = 20260005;
  const int32_t needed = day.Entry->RMBDangWei;
  ClaimData data{.Is = StateOf(day), .Title = day.Entry->DangweiDesc, .Rewards = day.Entry->BootyAwardList};
  data.Button = day.Is == MakeUpDay::Open ? G::R(kCharge) : "";
  data.Why = G::R(kTomorrow);
  if (day.Is != MakeUpDay::Claimed) {
    data.Now = static_cast<float>(std::min(day.Charged, needed));
    data.Needed = static_cast<float>(needed);
    data.Progress = Format("{0}/{1}", Money(std::min(day.Charged, needed)), Money(needed));
  }
  row.OnClaim = Delegate<void()>::Fn(
      &row, [id = day.Entry->DayIdx] { WelfareNetMgr::Instance().BuQiLianChongGetAwardReq(kCharges, id); });
  row.OnGo = Delegate<void()>::Fn(&row, [] { GameEvent::Get<IShopUI>().ShowQuickBuyUI(); });
  row.Show(data);
}
}  // namespace

// --- gifts

void UpPoolSaleGiftUI::BindMemberProperty() {
  m_banner = CreateWidget<UpPoolBanner>(m_itemBanner);
  m_gifts = CreateWidget<GiftList>(m_scrollReward->GetNode());
}
void UpPoolSaleGiftUI::RegisterEvent() {
  AddUIEvent<&UpPoolSaleGiftUI::Refresh>(IWelfareUI_Event::UpdateUpPoolGiftCfg);
  AddUIEvent<&UpPoolSaleGiftUI::Refresh>(IWelfareUI_Event::UpdateUpPoolGiftData);
  AddUIEvent<&UpPoolSaleGiftUI::Refresh>(IShopLogicEvent_Event::OnShopDataChange);
}
void UpPoolSaleGiftUI::OnCreate() {
  m_banner->CountDown(kLogins, kIsOver);
  Refresh();
}
void UpPoolSaleGiftUI::Refresh() {
  const auto& gifts = WelfareDataMgr::Instance().GetLimitGiftCfgListByType(kGifts);
  if (!gifts.empty()) {
    m_banner->Show(ActivityExtraCfgMgr::Instance().GetSaleGiftActResCfg(gifts[0]->ActResrcID),
                   FuncType::FUNC_TYPE_DRAW_UP_BOX_SALE);
  }
  ShowGifts(*m_gifts, kGifts);
}

// --- days with a charge

void UpPoolSevenDayCharge::BindMemberProperty() {
  m_banner = CreateWidget<UpPoolBanner>(m_itemBanner);
  m_days = CreateWidget<UILoopListViewWidget<ClaimRow>>(m_scrollReward->GetNode());
}
void UpPoolSevenDayCharge::RegisterEvent() {
  AddUIEvent<&UpPoolSevenDayCharge::OnChange>(IWelfareUI_Event::UpdateSevenDayChargeData);
}
void UpPoolSevenDayCharge::OnCreate() {
  m_banner->CountDown(kLogins, kIsOver);
  Refresh();
}
void UpPoolSevenDayCharge::OnChange(ActivityType activity) {
  if (activity == kCharges) Refresh();
}
void UpPoolSevenDayCharge::Refresh() {
  constexpr int32_t kCanMakeUp = 20700003;
  MakeUpDays days = GetMakeUpDays(kCharges);
  if (days.Days.empty()) return;
  m_banner->Show(ActivityExtraCfgMgr::Instance().GetLianXuActResCfg(days.Days[0].Entry->ActResrcID),
                 FuncType::FUNC_TYPE_DRAW_UP_BOX_CHARGE);
  m_goEndTips->SetActive(days.Left > 0);
  m_textLeftDesc->SetText(G::R(kCanMakeUp, days.Left, Money(days.Today)));
  m_days->ShowAll(std::move(days.Days), &ShowDay);
}
