// What a thief reads at the top of a stranger's farm. It goes by itself.
#pragma once

#include "features/farm/guard/farm_guard_ui.h"
#include "ui/effect/ui_effect_go.h"
#include "ui/window/ui_window_widget.h"

enum class HomePageTopWarningTipType { None, Safe, Dangerous, Catched };

struct HomePageTopWarningTip : Bound<HomePageTopWarningTip, HomePageTopWarningTipView, UIWindowWidget> {
  void ShowTip(HomePageTopWarningTipType tipType);

 private:
  void Hide() { Show(false); }
  Handle<UIEffectGo> m_glow;
  Handle<GameTimer> m_hideTimer;
};
