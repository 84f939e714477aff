// How many likes somebody has got. A tap tells more.
#pragma once

#include "ui/social/social_ui.h"
#include "ui/window/ui_window_widget.h"

struct CommGiveLikeShowWidget : Bound<CommGiveLikeShowWidget, CommGiveLikeShowWidgetView, UIWindowWidget> {
  // Without an action an earlier one stays; if there has never been one, a tap shows the number in words.
  void Init(uint32_t num, Delegate<void()> clickAction = {});
  void OnClickClickBtn();

 private:
  Delegate<void()> m_clickAction;
};
