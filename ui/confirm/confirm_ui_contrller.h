// Opens the dialogs that the game asks for by events.
#pragma once

#include "ui/window/ui_sys.h"

struct ButtonTipTitleConfirmUIParam;
struct CommonButtonTipUIParam;
struct NotEnoughConfirmParam;
struct RetryLoadAssetConfirmUIParam;

class ConfirmUIContrller : public IUiController {
 public:
  void RegUIMessage() override;

 private:
  void ShowTipTitleConfirmUI(Ref<ButtonTipTitleConfirmUIParam> uiParam);
  void CloseTipTitleConfirmUI();
  void ShowNotEnoughConfirmUI(Ref<NotEnoughConfirmParam> param);
  void CloseNotEnoughConfirmUI();
  void ShowCommonButtonTipUI(Ref<CommonButtonTipUIParam> param);
  void CloseCommonButtonTipUI();
  void ShowRetryLoadAssetConfirmUI(Ref<RetryLoadAssetConfirmUIParam> param);
};

void InGame_confirm();
