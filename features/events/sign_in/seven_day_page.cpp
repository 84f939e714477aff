#include "config/rows/effect.h"
#include "config/rows/param.h"
#include "config/rows/player_level.h"
#include "engine/ui/scroll_view.h"
#include "features/events/sign_in/pages.h"
#include "game/event/ICommUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/IWelfareUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/net/entries.h"
#include "game/player/actor_helper.h"
#include "game/shop/charge.h"
#include "game/text/param_config_mgr.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "game/welfare/welfare_data_mgr.h"
#include "game/welfare/welfare_net_mgr.h"
#include "proto/turntable.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/host_coins.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/countdown.h"
#include "ui/window/ui_sys.h"

using enum net::CycleLoginActSignState;

namespace {
std::string TimeText(int32_t seconds) {
  return TimeUtil::GetFormatTime(std::max(seconds, 0), FormatTimeType::DayHourMinType, " : ");
}

Ref<net::CSBootyAwardItem> FirstReward(const net::CSCycleLoginActCfgEntry& day, int32_t tier) {
  for (const auto& each : Entries(day.DangweiList, day.DangweiCnt)) {
    if (each->DangweiID == tier && each->BootyAwardList->AwardItemCnt > 0)
      return each->BootyAwardList->AwardItem[0];
  }
  return nullptr;
}
void ShowReward(RewardItem& item, const Ref<net::CSBootyAwardItem>& reward, bool isLocked, bool isTaken) {
  item.Show(reward, {.MovingFrame = true, .IsClaimed = isTaken});
  if (reward) item.SetLockActive(isLocked);
}
}  // namespace

// --- a day

void SevenDayLoginItem::BindMemberProperty() {
  m_normal = CreateWidget<RewardItem>(m_itemNormal);
  m_high = CreateWidget<RewardItem>(m_itemHigh);
}

void SevenDayLoginItem::ShowDay(const Ref<net::CSCycleLoginActCfgEntry>& day) {
  constexpr int32_t kNormal = 1, kHigh = 2;
  m_day = day;
  const net::CycleLoginActSignState state = WelfareData().GetCycleLoginCfgState(*day);
  const bool isSigned = state == CYCLE_LOGIN_STATE_DONE, hasPrivilege = WelfareData().CycleLoginIsPay;
  m_textTitle->SetText(G::R(20270001, day->LoginDay));
  ShowReward(*m_normal, FirstReward(*day, kNormal), false, isSigned);
  ShowReward(*m_high, FirstReward(*day, kHigh), !hasPrivilege, hasPrivilege && isSigned);

  UICommonCfg::SetSprite(
      m_imgBuySign, UICommonCfg::GetCurrencyIconName(static_cast<ResDef::CurrencyType>(day->ReSignMoneyType)));
  m_textBuySign->SetText(std::to_string(day->ReSignMoneyNum));
  const bool canSign = CanSign(), isAhead = state == CYCLE_LOGIN_STATE_NONE,
             isMissed = state == CYCLE_LOGIN_STATE_CAN_RESIGN;
  m_btnSign->SetActive(canSign || isAhead);  // the server refuses a day that is still to come
  m_btnBuySign->SetActive(isMissed);
  UISys::Mgr().SetPaid(m_btnBuySign->GetNode(), isMissed);  // at midnight it comes where the free one was
  m_goNotyet->SetActive(isAhead);
  m_goSignWord->SetActive(!isAhead);
  m_goAwarded->SetActive(isSigned);
  m_tfRedPoint->SetActive(canSign);
  UISpriteHelper::SetSprite(m_btnSign->GetNode()->Get<Image>(), canSign ? "btn_green" : "btn_grey");
  UISpriteHelper::SetSprite(m_go->Get<Image>(), canSign ? "row_news" : isSigned ? "row_done" : "row");
}

bool SevenDayLoginItem::CanSign() const {
  return WelfareData().GetCycleLoginCfgState(*m_day) == CYCLE_LOGIN_STATE_CAN_SIGN;
}
void SevenDayLoginItem::OnClickSignBtn() { WelfareNetMgr::Instance().SignInDailyReq(m_day->LoginDay); }
void SevenDayLoginItem::OnClickBuySignBtn() {
  const auto currency = static_cast<ResDef::CurrencyType>(m_day->ReSignMoneyType);
  if (ActorHelper::CheckCurrencyEnough(currency, m_day->ReSignMoneyNum, true)) OnClickSignBtn();
}

// --- the privilege

void SevenDayPrivilegeItem::ShowBenefit(const std::string& text) {
  constexpr int32_t kActive = 21108029, kOffered = 21108030;
  m_textPrivilegeInfo->SetText(G::R(WelfareData().CycleLoginIsPay ? kActive : kOffered, text));
}

void SevenDayLoginPage::ShowPrivilege() {
  constexpr int32_t kLeft = 21150046, kBought = 21150044;
  List<std::string> benefits;
  for (const auto& each : Entries(WelfareData().SignCfg->TeQuanList, WelfareData().SignCfg->TeQuanCnt)) {
    if (!each->Text.empty()) benefits.push_back(each->Text);
  }
  ShowAll(m_benefits, benefits, m_tfPrivilege, m_itemPrivilege, &SevenDayPrivilegeItem::ShowBenefit);

  m_textPrivilegeCountDown->SetActive(WelfareData().CycleLoginIsPay);
  Countdown::Show(m_textPrivilegeCountDown, static_cast<uint32_t>(WelfareData().PrivilegeEndTime),
                  [](int32_t seconds) { return G::R(kLeft, TimeText(seconds)); });
  ShowPrice();
  const double last = std::exchange(m_lastPrivilegeEnd, WelfareData().PrivilegeEndTime);
  if (last > 0 && last < m_lastPrivilegeEnd) ShowDone(kBought);
}
void SevenDayLoginPage::ShowPrice() {
  constexpr int32_t kRenew = 21150045;
  if (!WelfareData().SignCfg) return;
  m_textPrice->SetText((WelfareData().CycleLoginIsPay ? G::R(kRenew) + " " : "") +
                       Charge::PriceOf(WelfareData().SignCfg->GoodsID));
  ShowHostCoins(m_btnBuy->GetNode(), UICommonCfg::GetDZSevenDayLoginBtnName());
}

static void BuyPrivilege() {
  if (WelfareData().SignCfg) Charge::Buy(WelfareData().SignCfg->GoodsID);
}
void SevenDayLoginPage::OnClickBuyBtn() {
  if (!WelfareData().SignCfg || WelfareData().SignCfg->GoodsID == 0) return;
  const float fewDays = ParamConfigMgr::Instance().GetFloatParam(FuncIdDef::SevenDayLoginBuyTipsNum);
  if (WelfareData().CycleLoginIsPay || fewDays < static_cast<float>(WelfareData().SignLastDay))
    return BuyPrivilege();
  auto question = MakeRef<ButtonTipTitleConfirmUIParam>();
  question->m_title = G::R(20360098);
  question->m_content = G::R(21180026, WelfareData().SignLastDay + 1);
  question->LetSkip("SevenDayLoginPage");
  question->SetClickAction(1, Delegate<void()>::Plain<&BuyPrivilege>());
  GameEvent::Get<ICommUI>().ShowTipTitleConfirmUI(question);
}

// --- the page

void SevenDayLoginPage::RegisterEvent() {
  AddUIEvent<&SevenDayLoginPage::Refresh>(IWelfareUI_Event::OnSevenDayLoginConfigUpdate);
  AddUIEvent<&SevenDayLoginPage::Refresh>(IWelfareUI_Event::OnSevenDayLoginDataUpdata);
  AddUIEvent<&SevenDayLoginPage::ShowPrice>(IShopLogicEvent_Event::OnShopDataChange);
}
void SevenDayLoginPage::OnCreate() {
  UISys::Mgr().SetPaid(m_btnBuy->GetNode(), true);
  Refresh();
  for (Handle<SevenDayLoginItem> day : m_days) {
    if (day->CanSign()) m_scrollDays->Reveal(*day->m_go);  // it may lie below the view
  }
  int32_t place = 0;
  for (Handle<SevenDayLoginItem> day : m_days) {
    m_comesIn.FadeAndScaleAnimation(ResDef::AnimationHelperType::SevenDayLoginPage, day->m_go, place++);
  }
}
void SevenDayLoginPage::Refresh() {
  if (!WelfareData().SignCfg) return;
  ShowPrivilege();
  m_textDay->SetText(G::R(20270002, WelfareData().SignCnt));
  Countdown::Show(m_textLeftTime, static_cast<uint32_t>(WelfareData().EndTime),
                  [](int32_t seconds) { return G::R(21102001, TimeText(seconds)); });
  const auto days = Entries(WelfareData().SignCfg->CfgList, WelfareData().SignCfg->CfgCnt);
  ShowAll(m_days, days, m_rectContent, m_itemSignAct, &SevenDayLoginItem::ShowDay);
}
