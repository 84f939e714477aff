// The window of the charge rewards, and the button that leads there.
#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "features/events/charge_ladder/charge_ladder_ui.h"
#include "game/charge_ladder/lucky_lei_chong_data_mgr.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ILuckyLeiChongUI.h"
#include "game/event/IShopUI.h"
#include "game/event/game_event.h"
#include "game/red_point/red_points.h"
#include "game/text/text_config_mgr.h"
#include "proto/cumulative.h"
#include "proto/result.h"
#include "ui/claim/charge_steps.h"
#include "ui/look/animation_helper.h"
#include "ui/main_button/main_buttons.h"
#include "ui/tabs/time_left.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using ResDef::ActivityType;
using ResDef::FuncType;

namespace {
constexpr auto kActivity = ActivityType::ACTIVITY_TYPE_INDEPENDENT_LEICHONG;

// Leads from a row to the shop. When TellIfOver answers true, nothing else happens and the window
// stays; otherwise this window closes before the quick purchase opens.
void GoToShop() {
  if (TellIfOver(kActivity)) return;
  UISys::Mgr().CloseWindow("LuckyLeiChongUI");
  GameEvent::Get<IShopUI>().ShowQuickBuyUI();
}
}  // namespace

struct LuckyLeiChongUI : Bound<LuckyLeiChongUI, LuckyLeiChongUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  // The list has to exist before OnCreate, since RefreshUI fills it there.
  void BindMemberProperty() override { m_steps = CreateWidget<ClaimList>(m_scrollReward->GetNode()); }
  // New data only fills the rows again; the animation belongs to OnCreate and isn't repeated.
  void RegisterEvent() override { AddUIEvent<&LuckyLeiChongUI::RefreshUI>(ILuckyLeiChongUI_Event::OnUpdateData); }
  void OnCreate() override;

 private:
  void RefreshUI();

  Handle<ClaimList> m_steps;
  AnimationHelper m_animationHelper;
};

// RefreshUI comes first because the loop animates the rows it finds in the list: without it there
// would be none to bring in. Each row gets its place, counted from 0, so the third one is animated
// with 2.
void LuckyLeiChongUI::OnCreate() {
  constexpr auto kRows = static_cast<ResDef::AnimationHelperType>(13);
  RefreshUI();
  int32_t place = 0;
  for (const auto& row : m_steps->GetItemList())
    m_animationHelper.FadeAndScaleAnimation(kRows, row->m_go, place++);
  ShowTimeLeft(m_textTimeLeft, kActivity, texts::kTimeLeft, texts::kActivityIsOver);
  // The second argument is true as soon as there is at least one step for this activity.
  TellIfClosed(kActivity, !LuckyLeiChongData().GetCumuKJActEntries(kActivity).empty());
}
void LuckyLeiChongUI::RefreshUI() {
  constexpr int32_t kCharged = 20360084;
  m_textLeichongCnt->SetText(G::R(kCharged, ShownCharge(LuckyLeiChongData().GetCumuMoneyNum(kActivity))));
  // Asked for anew at each refresh, so the way to the shop has to be set again each time before
  // the rows are shown.
  Charges charges = ChargesOf(kActivity);
  charges.GoToShop = &GoToShop;
  ShowCharges(*m_steps, charges);
}

// Makes the window known, then ties a button and a red point to the same function. The button
// shows while the activity is open; the red point listens to the same event that refreshes the
// window.
void InGame_charge_ladder() {
  constexpr auto kFunction = FuncType::FUNC_TYPE_INDEPENDENT_LEICHONG;
  RegisterWindows<LuckyLeiChongUI>();
  AddMainButton(kFunction, {MainButtonPlace::MiddleLeft, 200},
                {.Click = [] { UISys::Mgr().ShowWindowAsync<LuckyLeiChongUI>(); },
                 .IsShown = [] { return ActivityDataMgr::Instance().IsActivtyOpen(kActivity); }});
  AddRedPoint(
      kFunction, [] { return LuckyLeiChongData().IsShowRedPoint(kActivity); },
      ILuckyLeiChongUI_Event::OnUpdateData);
}
