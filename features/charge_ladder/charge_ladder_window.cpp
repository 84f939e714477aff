// The window of the charge rewards, and the button that leads there.
#include <algorithm>

#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "core/package/base_config_info.h"
#include "features/charge_ladder/charge_ladder_ui.h"
#include "game/charge_ladder/lucky_lei_chong_data_mgr.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ILuckyLeiChongUI.h"
#include "game/event/IShopUI.h"
#include "game/event/game_event.h"
#include "game/red_point/red_points.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/cumulative.h"
#include "proto/result.h"
#include "ui/claim/claim_row.h"
#include "ui/look/animation_helper.h"
#include "ui/main_button/main_buttons.h"
#include "ui/tabs/time_left.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using ResDef::ActivityType;
using ResDef::FuncType;

namespace {
constexpr auto kActivity = ActivityType::ACTIVITY_TYPE_INDEPENDENT_LEICHONG;
const LuckyLeiChongDataMgr& Data() { return LuckyLeiChongDataMgr::Instance(); }

// Some areas count in cents.
float Shown(int32_t amount) {
  return BaseConfigInfo::IsOtherAreaType() ? static_cast<float>(amount) / 100 : static_cast<float>(amount);
}

void Claim(int32_t amount) {
  constexpr int32_t kOver = 20480001;
  if (!ActivityDataMgr::Instance().IsActivtyOpen(kActivity)) return ShowTip(kOver);
  LuckyLeiChongNetMgr::Instance().SendGetAwardReq(kActivity, amount);
}
void GoToShop() {
  UISys::Mgr().CloseWindow("LuckyLeiChongUI");
  GameEvent::Get<IShopUI>().ShowQuickBuyUI();
}

void ShowStep(ClaimRow& row, const LuckyLeiChongDataMgr::Step& step) {
  constexpr int32_t kCharge = 21108009, kClaim = 21190011;
  const int32_t amount = step->CumuMoneyNum, charged = Data().GetCumuMoneyNum(kActivity);
  ClaimData data{.Title = G::R(kCharge, Shown(amount)), .Rewards = step->BootyAwardList};
  if (Data().GetGiftIsRwardByDangwei(kActivity, amount)) {
    data.Is = ClaimData::Claimed;
  } else if (charged >= amount) {
    data.Is = ClaimData::CanClaim;
    data.Button = G::R(kClaim);
  } else {
    data.Now = static_cast<float>(charged);
    data.Needed = static_cast<float>(amount);
  }
  row.OnClaim = Delegate<void()>::Fn(&row, [amount] { Claim(amount); });
  row.OnGo = Delegate<void()>::Fn(&row, &GoToShop);
  row.Show(data);
}

// The first step that can be claimed, else the next one to reach; the one before it is seen, too.
int32_t FirstSeen(const List<LuckyLeiChongDataMgr::Step>& steps) {
  const auto canClaim =
      std::find_if(steps.begin(), steps.end(), [](const auto& step) { return Data().CanClaim(kActivity, *step); });
  const auto active =
      canClaim != steps.end() ? canClaim : std::find_if(steps.begin(), steps.end(), [](const auto& step) {
        return Data().GetCumuMoneyNum(kActivity) < step->CumuMoneyNum;
      });
  return active == steps.end() ? 0 : std::max(static_cast<int32_t>(active - steps.begin()) - 1, 0);
}
}  // namespace

struct LuckyLeiChongUI : Bound<LuckyLeiChongUI, LuckyLeiChongUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override {
    m_steps = CreateWidget<UILoopListViewWidget<ClaimRow>>(m_scrollReward->GetNode());
  }
  void RegisterEvent() override { AddUIEvent<&LuckyLeiChongUI::RefreshUI>(ILuckyLeiChongUI_Event::OnUpdateData); }
  void OnCreate() override;
  void OnClickCloseBtn() { Close(); }

 private:
  void RefreshUI();

  Handle<UILoopListViewWidget<ClaimRow>> m_steps;
  AnimationHelper m_animationHelper;
};

void LuckyLeiChongUI::OnCreate() {
  constexpr int32_t kNotYet = 20010165, kTimeLeft = 20010157, kOver = 20010156;
  constexpr auto kRows = static_cast<ResDef::AnimationHelperType>(13);
  RefreshUI();
  int32_t place = 0;
  for (const auto& row : m_steps->GetItemList())
    m_animationHelper.FadeAndScaleAnimation(kRows, row->m_go, place++);
  ShowTimeLeft(m_textTimeLeft, kActivity, kTimeLeft, kOver);
  const bool isOpen = static_cast<bool>(ActivityDataMgr::Instance().GetActivityEntry(kActivity));
  if (!isOpen || Data().GetCumuKJActEntries(kActivity).empty()) ShowTip(kNotYet);
}
void LuckyLeiChongUI::RefreshUI() {
  constexpr int32_t kCharged = 20360084;
  m_textLeichongCnt->SetText(G::R(kCharged, Shown(Data().GetCumuMoneyNum(kActivity))));
  const auto steps = Data().GetCumuKJActEntries(kActivity);
  if (steps.empty()) return;
  m_steps->ShowAll(steps, &ShowStep);
  m_steps->LoopRectView->MovePanelToItemIndex(FirstSeen(steps));
}

void InGame_charge_ladder() {
  constexpr auto kFunction = FuncType::FUNC_TYPE_INDEPENDENT_LEICHONG;
  RegisterWindows<LuckyLeiChongUI>();
  AddMainButton(kFunction, {.Click = [] { UISys::Mgr().ShowWindowAsync<LuckyLeiChongUI>(); },
                            .IsShown = [] { return ActivityDataMgr::Instance().IsActivtyOpen(kActivity); }});
  AddRedPoint(
      kFunction, [] { return Data().IsShowRedPoint(kActivity); }, ILuckyLeiChongUI_Event::OnUpdateData);
}
