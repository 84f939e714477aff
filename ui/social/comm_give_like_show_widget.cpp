#include "ui/social/comm_give_like_show_widget.h"

#include "ui/social/comm_give_like_widget.h"
#include "ui/social/main_give_like_tips_ui.h"
#include "ui/window/ui_sys.h"

void CommGiveLikeShowWidget::Init(uint32_t num, Delegate<void()> clickAction) {
  m_textLikeCnt->SetText(CommGiveLikeWidget::FormatLikeNum(num));
  if (clickAction) m_clickAction = std::move(clickAction);
}

void CommGiveLikeShowWidget::OnClickClickBtn() {
  if (m_clickAction) return m_clickAction();
  UISys::Mgr().ShowNoTweenWindow<MainGiveLikeTipsUI>(
      [&](Handle<MainGiveLikeTipsUI> window) { window->InitPersonSettingTips(m_textLikeCnt->GetText()); });
}
