#include "ui/confirm/confirm_ui_contrller.h"

#include "client/event/ICommUI.h"
#include "ui/confirm/button_confirm_ui_mgr.h"
#include "ui/confirm/button_tip_title_confirm_ui.h"
#include "ui/window/window_classes.h"

void ConfirmUIContrller::RegUIMessage() {
  GameEvent::AddListener<&ConfirmUIContrller::ShowTipTitleConfirmUI>(ICommUI_Event::ShowTipTitleConfirmUI, this);
}

void ConfirmUIContrller::ShowTipTitleConfirmUI(Ref<ButtonTipTitleConfirmUIParam> uiParam) {
  if (!uiParam || ButtonConfirmUIMgr::Instance().CheckSkip(*uiParam)) return;
  UISys::Mgr().ShowWindowAsync<ButtonTipTitleConfirmUI>(
      [&](Handle<ButtonTipTitleConfirmUI> dialog) { dialog->Init(uiParam); });
}

void RegisterConfirmWindows() { RegisterWindows<ButtonTipTitleConfirmUI>(); }
