#include "ui/confirm/confirm_ui_contrller.h"

#include "game/event/ICommUI.h"
#include "ui/confirm/button_confirm_ui_mgr.h"
#include "ui/confirm/button_tip_title_confirm_ui.h"
#include "ui/confirm/common_button_tip_ui.h"
#include "ui/confirm/not_enough_confirm_ui.h"
#include "ui/confirm/tip_net_disconn.h"
#include "ui/window/window_classes.h"

void ConfirmUIContrller::RegUIMessage() {
  using Self = ConfirmUIContrller;
  using Comm = ICommUI_Event;
  GameEvent::AddListener<&Self::ShowTipTitleConfirmUI>(Comm::ShowTipTitleConfirmUI, this);
  GameEvent::AddListener<&Self::CloseTipTitleConfirmUI>(Comm::CloseTipTitleConfirmUI, this);
  GameEvent::AddListener<&Self::ShowNotEnoughConfirmUI>(Comm::ShowNotEnoughConfirmUI, this);
  GameEvent::AddListener<&Self::CloseNotEnoughConfirmUI>(Comm::CloseNotEnoughConfirmUI, this);
  GameEvent::AddListener<&Self::ShowCommonButtonTipUI>(Comm::ShowCommonButtonTipUI, this);
  GameEvent::AddListener<&Self::CloseCommonButtonTipUI>(Comm::CloseCommonButtonTipUI, this);
  GameEvent::AddListener<&Self::ShowRetryLoadAssetConfirmUI>(Comm::ShowRetryLoadAssetConfirmUI, this);
}

void ConfirmUIContrller::ShowTipTitleConfirmUI(Ref<ButtonTipTitleConfirmUIParam> uiParam) {
  if (!uiParam || ButtonConfirmUIMgr::Instance().CheckSkip(*uiParam)) return;
  UISys::Mgr().ShowWindowAsync<ButtonTipTitleConfirmUI>(
      [&](Handle<ButtonTipTitleConfirmUI> dialog) { dialog->Init(uiParam); });
}

void ConfirmUIContrller::CloseTipTitleConfirmUI() { UISys::Mgr().CloseWindow<ButtonTipTitleConfirmUI>(); }

void ConfirmUIContrller::ShowNotEnoughConfirmUI(Ref<NotEnoughConfirmParam> param) {
  if (!param) return;
  UISys::Mgr().ShowWindowAsync<NotEnoughConfirmUI>(
      [&](Handle<NotEnoughConfirmUI> dialog) { dialog->Init(param); });
}

void ConfirmUIContrller::CloseNotEnoughConfirmUI() { UISys::Mgr().CloseWindow<NotEnoughConfirmUI>(); }

void ConfirmUIContrller::ShowCommonButtonTipUI(Ref<CommonButtonTipUIParam> param) {
  if (param && param->ShowSkipTips && ButtonConfirmUIMgr::Instance().CheckSkip(*param)) return;
  UISys::Mgr().ShowWindowAsync<CommonButtonTipUI>(
      [&](Handle<CommonButtonTipUI> dialog) { dialog->RefreshParam(param); });
}
void ConfirmUIContrller::CloseCommonButtonTipUI() { UISys::Mgr().CloseWindow<::CommonButtonTipUI>(); }

void ConfirmUIContrller::ShowRetryLoadAssetConfirmUI(Ref<RetryLoadAssetConfirmUIParam> param) {
  UISys::Mgr().ShowWindowAsync<RetryLoadAssetConfirmUI>(
      [&](Handle<RetryLoadAssetConfirmUI> dialog) { dialog->RefreshParam(param); });
}

static void OpenNetDisconn(int32_t) { UISys::Mgr().ShowWindowAsync<Tip_NetDisconn>(); }

void InGame_confirm() {
  RegisterWindows<ButtonTipTitleConfirmUI, CommonButtonTipUI, NotEnoughConfirmUI, RetryLoadAssetConfirmUI,
                  Tip_NetDisconn>();
  UIManager::OpenNetDisconn = Delegate<void(int32_t)>::Plain<&OpenNetDisconn>();
  AddController<ConfirmUIContrller>();
}
