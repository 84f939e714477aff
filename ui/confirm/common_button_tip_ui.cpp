#include "ui/confirm/common_button_tip_ui.h"

#include "engine/ui/arrange.h"
#include "game/text/text_config_mgr.h"
#include "ui/confirm/button_confirm_ui_mgr.h"

void CommonButtonTipUI::OnCreate() {
  ColorButtonDialog::OnCreate();
  m_textSkip->SetText(G::R(21002009));
}

void CommonButtonTipUI::RefreshParam(Ref<CommonButtonTipUIParam> param) {
  m_param = std::move(param);
  m_toggleSkip->SetIsOnSilently(false);  // each question has a choice of its own
  ShowButtons(m_param);
  m_textTitle->SetText(m_param ? m_param->Title : "");
  m_textContent->SetText(m_param ? m_param->Content : "");
  m_goSkipNode->SetActive(m_param && m_param->ShowSkipTips);
  const bool canLeave = !m_param || m_param->HaveCloseBtn;
  m_btnClose->SetActive(canLeave);
  if (Handle<Button> beside = FindChildComponent<Button>("ModalSprite")) beside->Interactable = canLeave;
  PlaceNow(*m_go);
}

// Later an action will run unasked: only who has chosen it himself can agree to that.
void CommonButtonTipUI::ClickButton(int32_t index) {
  const int32_t skipped = m_param->SkipActionIndex;
  if (m_toggleSkip->IsOn() && (skipped < 0 || skipped == index)) {
    ButtonConfirmUIMgr::Instance().AddSkip(m_param->SkipTags);
  }
  ColorButtonDialog::ClickButton(index);
}

void RetryLoadAssetConfirmUI::RefreshParam(Ref<RetryLoadAssetConfirmUIParam> param) {
  ShowButtons(param);
  m_textTitle->SetText(param ? param->Title : "");
  m_textContent->SetText(param ? param->Content : "");
  m_btnClose->SetActive(!param || param->HaveCloseBtn);
  PlaceNow(*m_go);
}
