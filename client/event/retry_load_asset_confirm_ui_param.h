// What the dialog shows that stays above everything: ICommUI.ShowRetryLoadAssetConfirmUI.
#pragma once

#include "client/event/common_button_tip_ui_param.h"

struct RetryLoadAssetConfirmUIParam : RefCounted {
  std::string Content;
  std::string Title;
  std::array<std::string, 2> BtnName;  // an empty caption hides its button
  std::array<CommonButtonColor, 2> BtnColor{};
  std::array<Delegate<void()>, 2> BtnAction;
  Delegate<void()> OnClickCloseBtn;
  std::array<bool, 2> AutoClose{true, true};  // the button closes the dialog after its action
  bool HaveCloseBtn = true;
};
