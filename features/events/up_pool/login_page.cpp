/*
 * Shows the login rewards, one row per day with free and paid rewards, and lets the player claim
 * them or buy the paid part. Refresh reads the config, styles the page after the first day, and
 * hands the days to the list; each row then finds its state through StateOf and shows what can be
 * done. Every claim goes through ClaimAll and both buy buttons through Buy. Data, shop and
 * activity events lead back to Refresh, which redraws the page.
 */
#include <algorithm>

#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "features/events/up_pool/pages.h"
#include "game/data/activity_data_mgr.h"
#include "game/data/activity_extra_cfg_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/shop/charge.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "game/up_pool/up_pool_data_mgr.h"
#include "game/up_pool/up_pool_net_mgr.h"
#include "proto/login_activity.h"
#include "ui/item/reward_list.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/host_coins.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr auto kActivity = ResDef::ActivityType::ACTIVITY_TYPE_LOGIN_BOOTY;

// The server's status of each reward of a day.
enum Status : uint8_t { kNone, kMissed, kCanClaim, kClaimed, kLocked };
bool IsOn() { return ActivityDataMgr::Instance().IsActivtyOpen(kActivity); }
// A missed day can still be claimed, but nothing can once the activity is closed, whatever status
// the server sent.
bool CanClaim(uint8_t status) { return (status == kMissed || status == kCanClaim) && IsOn(); }

Ref<net::CSLoginActEntry> StateOf(int32_t day) {
  const auto data = UpPoolData().GetLoginActDataByActType(kActivity);
  if (!data) return nullptr;
  const auto days = Entries(data->LoginActList, data->LoginActCnt);
  // Searches from the back, so the last entry wins if a day is listed twice: for days 1, 2, 2 the
  // third entry is returned for day 2. Null means that there is no data or no entry for the day,
  // and ShowState takes it as kNone.
  const auto state =
      std::find_if(days.rbegin(), days.rend(), [=](const auto& each) { return each->LoginDay == day; });
  return state == days.rend() ? nullptr : *state;
}

// The request names the activity and no day, so a click on any row's button or reward claims for
// the whole activity, not just for that day.
void ClaimAll() {
  constexpr int32_t kNothingDue = 21001307;
  if (!UpPoolData().HaveLoginWelfareRewardToGet(kActivity)) return ShowTip(kNothingDue);
  UpPoolNetMgr::Instance().OneKeyLoginActSignReq(kActivity);
}
// Buys the better rewards of all days.
void Buy(uint32_t goods) {
  if (goods == 0) return ShowTip(texts::kActivityIsOver);  // no longer sold
  // TellIfOver returning true stops here, so no purchase starts for an activity that has ended.
  if (!TellIfOver(kActivity)) Charge::Buy(goods);
}

void ShowStatus(const std::vector<Handle<RewardItem>>& rewards, uint8_t status, bool isPaid) {
  for (Handle<RewardItem> reward : rewards) {
    reward->ShowRedPoint(CanClaim(status));
    reward->SetKeLingQuBuffEffActive(CanClaim(status));
    if (CanClaim(status)) {
      reward->BindClickEvent(RewardItem::Click::Fn(reward.Get(), [](const Handle<RewardItem>&) { ClaimAll(); }));
    }
    reward->ShowFinishIcon(status == kClaimed);
    // With no status yet, paid rewards look locked while free ones stay plain.
    reward->SetLockActive(status == kLocked || (status == kNone && isPaid));
  }
}
}  // namespace

// --- a day

void UpPoolLoginWelfareRewardRowItem::Init(const Ref<net::CSLoginActCfgEntry>& day) {
  constexpr int32_t kDay = 20270001, kUnlocks = 20010160;
  // Kept for ShowState, which needs the day number, and for the buy button, which needs the shop
  // ID.
  m_day = day;
  m_textDay->SetText(G::R(kDay, day->LoginDay));
  m_textLock->SetText(IsOn() ? G::R(kUnlocks, day->LoginDay) : G::R(texts::kEventIsOver));
  // Both ShowRewards calls must come before ShowState, which goes through m_free and m_paid to set
  // their icons.
  ShowRewards(*this, m_free, *day->LoginBootyList, m_tfLoginBootyReward, m_itemLoginReward);
  ShowRewards(*this, m_paid, *day->PPPBootyList, m_tfPppBootyReward, m_itemPppReward);
  ShowState(StateOf(day->LoginDay));
}
void UpPoolLoginWelfareRewardRowItem::ShowState(const Ref<net::CSLoginActEntry>& state) {
  const uint8_t free = state ? state->LoginStatus : uint8_t{kNone},
                paid = state ? state->PPPStatus : uint8_t{kNone};
  ShowStatus(m_free, free, false);
  ShowStatus(m_paid, paid, true);
  // Exactly one of the claim button, the finished mark, the buy button and the lock text is shown.
  // If free is kClaimed and paid is kNone, the buy button shows until the paid part is bought. If
  // paid then becomes kCanClaim, the claim button takes over, and with both kClaimed the finished
  // mark does.
  const bool canClaim = CanClaim(free) || CanClaim(paid);
  const bool isDone = free == kClaimed && paid == kClaimed;
  const bool canBuy = !canClaim && !isDone && free == kClaimed && !UpPoolData().IsPPPLoginWelfareGoods(kActivity);
  m_btnGet->SetActive(canClaim);
  m_goHaveGot->SetActive(isDone);
  m_btnGoBuy->SetActive(canBuy);
  // It comes where he has just claimed.
  UISys::Mgr().SetPaid(m_btnGoBuy->GetNode(), canBuy, std::to_string(m_day->LoginDay));
  m_textLock->SetActive(!canClaim && !isDone && !canBuy);
}
void UpPoolLoginWelfareRewardRowItem::OnClickGetBtn() { ClaimAll(); }
void UpPoolLoginWelfareRewardRowItem::OnClickGoBuyBtn() { Buy(m_day->PPPShopID); }

// --- the page

void UpPoolLoginWelfareUI::BindMemberProperty() {
  UISys::Mgr().SetPaid(m_btnActiveSuperWelfare->GetNode(), true);
  m_banner = CreateWidget<UpPoolBanner>(m_itemBanner);
  m_days = CreateWidget<UILoopListViewWidget<UpPoolLoginWelfareRewardRowItem>>(m_scrollReward->GetNode());
}
void UpPoolLoginWelfareUI::RegisterEvent() {
  AddUIEvent<&UpPoolLoginWelfareUI::OnChange>(IWelfareUI_Event::OnLoginWelfareConfigUpdate);
  AddUIEvent<&UpPoolLoginWelfareUI::OnChange>(IWelfareUI_Event::OnLoginWelfareDataUpdata);
  AddUIEvent<&UpPoolLoginWelfareUI::Refresh>(IShopLogicEvent_Event::OnShopDataChange);
  // Opening or closing changes IsOn, and with it the lock texts and what can be claimed, though no
  // login data has changed.
  AddUIEvent<&UpPoolLoginWelfareUI::Refresh>(ICommUI_Event::OnActivityOpenChg);
}
void UpPoolLoginWelfareUI::OnPageShowed(int32_t, int32_t) {
  Refresh();
  m_banner->CountDown(kActivity, texts::kEventIsOver);
}
// The event carries an activity, and changes to other activities are ignored here.
void UpPoolLoginWelfareUI::OnChange(uint32_t activity) {
  if (activity == static_cast<uint32_t>(kActivity)) Refresh();
}
void UpPoolLoginWelfareUI::Refresh() {
  const auto config = UpPoolData().GetLoginActCfgByActType(kActivity);
  // Guards the access to the first entry below; without days the page stays as it is.
  if (!config || config->LoginActCnt == 0) return;
  const net::CSLoginActCfgEntry& first = *config->LoginActList[0];
  const auto look = ActivityExtraCfgMgr::Instance().GetLoginActResCfg(first.ActResrcID);
  m_banner->Show(look, ResDef::FuncType::FUNC_TYPE_DRAW_UP_BOX_LOGIN_WELFARE);
  if (look) UISpriteHelper::SetSprite(m_btnActiveSuperWelfare->GetNode()->Get<Image>(), look->ActBtnBgImg);
  ShowHostCoins(m_btnActiveSuperWelfare->GetNode(), UICommonCfg::GetDZSevenDayLoginBtnName());
  // The price comes from the first day, the same entry whose shop ID the button buys.
  m_textPrice->SetText(Charge::PriceOf(first.PPPShopID));
  m_btnActiveSuperWelfare->SetActive(!UpPoolData().IsPPPLoginWelfareGoods(kActivity));

  List<Ref<net::CSLoginActCfgEntry>> days;
  for (const auto& day : Entries(config->LoginActList, config->LoginActCnt)) days.push_back(day);
  // Finds the first day with a free or paid reward to claim. When the activity is closed CanClaim
  // is false for all of them, so the list goes to the top.
  const auto due = std::find_if(days.begin(), days.end(), [](const auto& day) {
    const auto state = StateOf(day->LoginDay);
    return state && (CanClaim(state->LoginStatus) || CanClaim(state->PPPStatus));
  });
  // Has to be worked out before days is moved into the list. If day 3 is the first one due in a
  // list that starts with day 1, place is 2.
  const auto place = due == days.end() ? 0 : static_cast<int32_t>(due - days.begin());
  m_comeIn.Show(*m_days, std::move(days), &UpPoolLoginWelfareRewardRowItem::Init);
  m_days->LoopRectView->MovePanelToItemIndex(place);
}
void UpPoolLoginWelfareUI::OnClickOneKeyGetBtn() { ClaimAll(); }
void UpPoolLoginWelfareUI::OnClickActiveSuperWelfareBtn() {
  const auto config = UpPoolData().GetLoginActCfgByActType(kActivity);
  if (config && !UpPoolData().IsPPPLoginWelfareGoods(kActivity)) {
    // An empty list gives 0, which Buy answers with the tip that the activity is over.
    Buy(config->LoginActCnt > 0 ? config->LoginActList[0]->PPPShopID : 0);
  }
}
