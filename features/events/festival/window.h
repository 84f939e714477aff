// The window of the festival: a page for each of its activities, and one clock that tells when the shown one ends.
// IHolidayActUI.ShowHolidayActUI opens it on a page.
#pragma once

#include "features/events/festival/festival_ui.h"
#include "game/event/IHolidayActUI.h"
#include "ui/effect/ui_effect_go.h"
#include "ui/tabs/activity_tabs.h"
#include "ui/window/ui_window.h"

namespace net {
struct CSNotifyFestActCfg;
}

enum class HolidayActType : int32_t {
  HolidayAct_CONSUME_GIFT,
  HolidayAct_CHARGE_GIFT,  // has no page
  HolidayAct_CHARGE_RMB_GIFIT,
  HolidayAct_FESTIVAL_EXCHANGE,
  HolidayAct_LEVEL_LIMIT_GIFT,
  HolidayAct_FESTIVAL_ZL,
  HolidayAct_MISSION_ACT,
  HolidayAct_SEVEN_DAY_CHARGE
};

struct HolidayActUI : Bound<HolidayActUI, HolidayActUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentType; }
  void RegisterEvent() override;
  void OnCreate() override;
  void OnAsked(const std::vector<int32_t>& numbers) override;  // {page}

  void OnClickRuleBtn();

 private:
  void ShowLook();
  void ShowEffects();
  void OnPage(int32_t old, int32_t page);
  void RefreshRed() { m_tabs->RefreshRed(); }

  Ref<ActivityTabs> m_tabs;
  Ref<net::CSNotifyFestActCfg> m_look;  // the look that the window wears
  std::vector<Handle<UIEffectGo>> m_effects;
};
