// What dialogs with up to two buttons show.
#pragma once

#include <array>
#include <string>

#include "base/delegate.h"
#include "base/ref.h"

enum class CommonButtonColor : int32_t { BLUE, RED, YELLOW, GREY, ORANGE, BROWN };

struct ButtonTipUIParam : RefCounted {
  std::string Content;
  std::string Title;
  std::array<std::string, 2> BtnName;  // an empty caption hides its button
  std::array<CommonButtonColor, 2> BtnColor{};
  std::array<Delegate<void()>, 2> BtnAction;
  Delegate<void()> OnClickCloseBtn;
  std::array<bool, 2> AutoClose{true, true};  // the button closes the dialog after its action
  bool HaveCloseBtn = true;                   // without it the player has to decide
};

// The general confirmation dialog: ICommUI.ShowCommonButtonTipUI.
struct CommonButtonTipUIParam : ButtonTipUIParam {
  CommonButtonTipUIParam() = default;
  // A message with one button.
  CommonButtonTipUIParam(std::string content, std::string title);
  CommonButtonTipUIParam(std::string content, std::string title, std::string btnName, Delegate<void()> cb);

  bool ShowSkipTips = false;    // offers not to be asked again
  std::string SkipTags;         // the name under which that is remembered
  int32_t SkipActionIndex = 1;  // the button that counts as pressed when the player isn't asked; below 0: none
};

// A question with two buttons: "cancel" and "OK".
Ref<CommonButtonTipUIParam> MakeQuestion(std::string content, std::string title);

// The dialog that stays above everything: ICommUI.ShowRetryLoadAssetConfirmUI.
struct RetryLoadAssetConfirmUIParam : ButtonTipUIParam {};
