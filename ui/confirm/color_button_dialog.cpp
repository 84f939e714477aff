#include "ui/confirm/color_button_dialog.h"

#include "engine/ui/text.h"
#include "ui/button/ui_button.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

void ColorButtonDialog::OnCreate() {
  constexpr int32_t kOpenSound = 1000;
  UIButton::PlaySound(kOpenSound);
}

void ColorButtonDialog::BindButtons(Node& parent) {
  for (Button* button : parent.GetAll<Button>()) {
    auto index = static_cast<int32_t>(m_btnList.size());
    button->OnClick.Add(Delegate<void()>::Fn(this, [this, index] { ClickButton(index); }));
    m_btnList.push_back(button);
  }
}

void ColorButtonDialog::ShowButtons(Ref<ButtonTipUIParam> param) {
  m_shown = std::move(param);
  for (size_t i = 0; i < std::size(ButtonTipUIParam().BtnName); ++i) ShowButton(i);
}

// An empty caption hides its button.
void ColorButtonDialog::ShowButton(size_t index) {
  Node& button = *m_btnList.at(index)->GetNode();
  bool isShown = m_shown && !m_shown->BtnName[index].empty();
  button.SetActive(isShown);
  if (!isShown) return;
  // The first of two buttons leads back: it has the quiet look, unless the caller gives it a colour.
  const bool isWayBack =
      index == 0 && !m_shown->BtnName[1].empty() && m_shown->BtnColor[0] == CommonButtonColor::BLUE;
  UISpriteHelper::SetSprite(
      button.Get<Image>(),
      isWayBack ? "btn_quiet" : UICommonCfg::GetCommonButtonLargeIconName(m_shown->BtnColor[index]));
  button.GetAll<Text>().at(0)->SetText(m_shown->BtnName[index]);
  if (index == 1) UISys::Mgr().SetPaid(&button, true);  // the question may have opened under his finger
}

void ColorButtonDialog::ClickButton(int32_t index) {
  Ref<ButtonTipUIParam> shown = m_shown;
  if (!shown) return;
  shown->BtnAction[index]();
  if (shown->AutoClose[index]) CloseUnlessRefilled(shown);
}

void ColorButtonDialog::OnClickCloseBtn() {
  Ref<ButtonTipUIParam> shown = m_shown;
  if (shown) shown->OnClickCloseBtn();
  CloseUnlessRefilled(shown);
}

// Called after a button's action, which may have asked the next question in this same window.
void ColorButtonDialog::CloseUnlessRefilled(const Ref<ButtonTipUIParam>& shown) {
  if (m_shown == shown && !IsFreed()) Close();
}
