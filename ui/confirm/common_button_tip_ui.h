// The general question: a title, a text, up to two buttons. Ask it with ICommUI.ShowCommonButtonTipUI.
#pragma once

#include "ui/confirm/color_button_dialog.h"
#include "ui/confirm/confirm_ui.h"

struct CommonButtonTipUI : Bound<CommonButtonTipUI, CommonButtonTipUIView, ColorButtonDialog> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  // Without a cross the player has to decide: neither the back key nor a tap beside it closes it.
  bool IsFixedUI() override { return !m_btnClose->GetNode()->ActiveSelf(); }
  void BindMemberProperty() override { BindButtons(*m_tfBtnNode); }
  void OnCreate() override;
  void RefreshParam(Ref<CommonButtonTipUIParam> param);

 private:
  void ClickButton(int32_t index) override;
  Ref<CommonButtonTipUIParam> m_param;
};

// Something couldn't be loaded: it stays above everything until the player has decided.
struct RetryLoadAssetConfirmUI : Bound<RetryLoadAssetConfirmUI, RetryLoadAssetConfirmUIView, ColorButtonDialog> {
  bool IsFixedUI() override { return true; }
  void BindMemberProperty() override { BindButtons(*m_tfBtnNode); }
  void RefreshParam(Ref<RetryLoadAssetConfirmUIParam> param);
  void Reset() { RefreshParam(nullptr); }
};
