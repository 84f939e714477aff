#include "ui/confirm/button_tip_title_confirm_ui.h"

#include "engine/ui/arrange.h"
#include "game/text/text_config_mgr.h"
#include "ui/button/ui_button.h"
#include "ui/confirm/button_confirm_ui_mgr.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

namespace {
// The widths of one, two and three buttons: the one that goes on is wider than the way back.
constexpr float kWidths[][3] = {{300, 0, 0}, {212, 300, 0}, {160, 172, 172}};
constexpr int32_t kWidestLine = 528;
constexpr int32_t kOpenSound = 1000;
constexpr int32_t kSkipText = 20010131;
constexpr int32_t kButtonTexts[] = {texts::kCancel, texts::kOk, texts::kCancel};

const std::string& Or(const std::string& text, const std::string& otherwise) {
  return text.empty() ? otherwise : text;
}

// Shows the text, or hides the node when there is none.
void SetOrHide(Text& text, const std::string& content) {
  text.SetText(content);
  text.SetActive(!content.empty());
}
}  // namespace

void ButtonTipTitleConfirmUI::BindMemberProperty() {
  for (UIButton* button : m_hlayBtn->GetNode()->GetAll<UIButton>()) {
    int32_t index = static_cast<int32_t>(m_btnList.size());
    button->OnClick.Add(Delegate<void()>::Fn(this, [this, index] { ClickButton(index); }));
    m_btnList.push_back(button);
    m_btnPictures.push_back(button->GetNode()->Get<Image>()->Shows);
  }
}

void ButtonTipTitleConfirmUI::OnCreate() { UIButton::PlaySound(kOpenSound); }

void ButtonTipTitleConfirmUI::Init(Ref<ButtonTipTitleConfirmUIParam> uiParam) {
  m_uiParam = std::move(uiParam);
  m_textTitle->SetText(Or(m_uiParam->m_title, G::R(texts::kNotice)));
  ShowContent();
  m_goSkipNode->SetActive(!m_uiParam->m_showOnceTag.empty());
  m_textSkipTip->SetText(Or(m_uiParam->m_showOnceText, G::R(kSkipText)));
  m_toggleSkipTip->SetIsOn(m_uiParam->m_defaultIsOn);
  m_goSmallTipsNode->SetActive(!m_uiParam->m_smallTipsContent.empty());
  m_textSmallTips->SetText(m_uiParam->m_smallTipsContent);
  for (int32_t i = 0; i < ButtonTipTitleConfirmUIParam::kMostButtons; ++i) ShowButton(i);
  m_btnClose->SetActive(m_uiParam->m_showCloseButton);
  PlaceNow(*m_rectBkg);
}

void ButtonTipTitleConfirmUI::ShowContent() {
  Text& shown = m_uiParam->m_isRichText ? *m_richTextContent : *m_textContent;
  m_richTextContent->SetActive(false);
  m_textContent->SetActive(false);
  SetOrHide(shown, m_uiParam->m_content);
  m_richTextContent->Align = m_uiParam->m_pivotType;
  m_richTextContent->IconSize = static_cast<float>(m_uiParam->m_iconSize);
  m_richTextContent->SetOneLineWidth(m_uiParam->m_oneLineWidth > 0 ? m_uiParam->m_oneLineWidth : kWidestLine);
  m_vlayTxtContent->Padding.Top = static_cast<float>(m_uiParam->m_contentVLayTop);
  m_vlayTxtContent->Padding.Bottom = static_cast<float>(m_uiParam->m_contentVLayBtm);
}

void ButtonTipTitleConfirmUI::ShowButton(int32_t index) {
  Node& button = *m_btnList.at(index)->GetNode();
  button.SetActive(index < m_uiParam->m_btnNum);
  button.GetRect()->SizeDelta.x = kWidths[std::clamp(m_uiParam->m_btnNum, 1, 3) - 1][index];
  ShowLabel(button, index);
  const bool agrees = index > 0 && index == m_uiParam->m_btnNum - 1;
  if (agrees) UISys::Mgr().SetPaid(&button, true);  // the question may have opened under his finger
  if (agrees && m_uiParam->m_isNewlyPaid) UISys::Mgr().SetNewlyPaid(&button);

  const std::string& costIcon = m_uiParam->m_arrBtnCostIcon[index];
  const std::string& tip = m_uiParam->m_arrBtnTip[index];
  FindChild(&button, "ContainerCost")->SetActive(!costIcon.empty() || !tip.empty());
  SetOrHide(*FindChildComponent<Text>(&button, "ContainerCost/Text_ValTip"), tip);
  Handle<Image> cost = FindChildComponent<Image>(&button, "ContainerCost/Image_ValCostIcon");
  cost->SetActive(!costIcon.empty());
  UISpriteHelper::SetSprite(cost, costIcon);
}

void ButtonTipTitleConfirmUI::ShowLabel(Node& button, int32_t index) {
  const std::string& icon = m_uiParam->m_arrBtnIcon[index];
  std::string label = Or(m_uiParam->m_arrBtnName[index], G::R(kButtonTexts[index]));
  bool isRich = m_uiParam->m_isRichButton && !icon.empty();
  std::string tag = icon.starts_with('[') ? icon : UICommonCfg::GetRichIconName(icon);
  Handle<Text> rich = FindChildComponent<Text>(&button, "RichText_ValName");
  rich->Align = m_uiParam->m_pivotType;
  SetOrHide(*rich, isRich ? tag + label : "");
  SetOrHide(*FindChildComponent<Text>(&button, "Text_ValName"), isRich ? "" : label);
  button.Get<Image>()->Shows = isRich || icon.empty() ? m_btnPictures[index] : PictureName(icon);
}

void ButtonTipTitleConfirmUI::ClickButton(int32_t index) {
  if (!m_uiParam) return;
  // The action may ask the next question in this same window.
  Ref<ButtonTipTitleConfirmUIParam> asked = m_uiParam;
  // Later the last action will run unasked: only who has chosen it himself can agree to that.
  const bool skips = index == asked->m_btnNum - 1 && m_toggleSkipTip->IsOn();
  if (!asked->m_clickNoClose[index]) Close();
  asked->m_arrBtnAction[index]();
  if (skips) ButtonConfirmUIMgr::Instance().AddSkip(asked->m_showOnceTag, asked->m_showOncePrice);
}

void ButtonTipTitleConfirmUI::OnClickCloseBtn() {
  Close();
  if (m_uiParam) m_uiParam->m_closeExtraAction();
}
