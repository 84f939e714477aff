#include "ui/social/comm_give_like_widget.h"

#include "base/format.h"
#include "ui/look/ui_sprite_helper.h"

void CommGiveLikeWidget::BindMemberProperty() { m_textLikeNum_Gray->SetActive(false); }

std::string CommGiveLikeWidget::FormatLikeNum(uint32_t num) {
  if (num > 100000) return "10W+";
  return num >= 10000 ? Format("{0:0.0}W", num / 10000.0) : Format("{0}", num);
}

void CommGiveLikeWidget::SetLikeNum(uint32_t num) {
  for (Handle<Text> text : {m_textLikeNum, m_textLikeNum_Gray}) text->SetText(FormatLikeNum(num));
}

void CommGiveLikeWidget::SetGray(bool isGray) {
  m_btnLike->Interactable = !isGray;
  UISpriteHelper::SetGray(Handle<Node>(m_btnLike->GetNode()), isGray);
  m_textLikeNum->SetActive(!isGray);
  m_textLikeNum_Gray->SetActive(isGray);
}
