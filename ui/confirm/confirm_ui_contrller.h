// Opens the dialogs that the game asks for by events.
#pragma once

#include "ui/window/ui_sys.h"

struct ButtonTipTitleConfirmUIParam;

class ConfirmUIContrller : public IUiController {
 public:
  void RegUIMessage() override;

 private:
  void ShowTipTitleConfirmUI(Ref<ButtonTipTitleConfirmUIParam> uiParam);
};

void RegisterConfirmWindows();
