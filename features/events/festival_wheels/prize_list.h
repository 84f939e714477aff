// What an activity can give: its big prize, and all others.
#pragma once

#include "base/list.h"
#include "features/events/festival_wheels/festival_wheels_ui.h"
#include "ui/item/reward_item.h"
#include "ui/window/ui_window.h"

struct ActRewardDisPlayUI : Bound<ActRewardDisPlayUI, ActRewardDisPlayUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override { m_big = CreateWidget<RewardItem>(m_itemBig); }
  // Either of the two may be none.
  void InitUI(const Ref<net::CSBootyAwardItem>& big, const List<Ref<net::CSBootyAwardItem>>& others);

 private:
  Handle<RewardItem> m_big;
  std::vector<Handle<RewardItem>> m_others;
};
