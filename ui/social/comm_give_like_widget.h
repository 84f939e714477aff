// A heart to tap, and how many have done so.
#pragma once

#include "ui/social/social_ui.h"
#include "ui/window/ui_event_item.h"

struct CommGiveLikeWidget : Bound<CommGiveLikeWidget, CommGiveLikeWidgetView, UIEventItem<CommGiveLikeWidget>> {
  void BindMemberProperty() override;
  void Init(Delegate<void()> clickLikeAction) { m_clickLikeAction = std::move(clickLikeAction); }
  void SetLikeNum(uint32_t num);
  static std::string FormatLikeNum(uint32_t num);  // from 10,000 on in units of ten thousand
  void SetGray(bool isGray);                       // takes no taps
  void SetRedPointActive(bool isActive) { m_tfRedDot->SetActive(isActive); }
  void OnClickLikeBtn() { m_clickLikeAction(); }

 private:
  Delegate<void()> m_clickLikeAction;
};
