// Who won what in a lucky draw: the latest first.
#pragma once

#include "ui/ranking/winners.h"
#include "ui/window/ui_window.h"

struct CommHuoJiangHistoryItem
    : Bound<CommHuoJiangHistoryItem, CommHuoJiangHistoryItemView, UILoopItemWidget<CommHuoJiangHistoryItem>> {
  void BindMemberProperty() override;
  void Init(const Winner& winner);
};

struct CommHuoJiangHistoryUI : Bound<CommHuoJiangHistoryUI, CommHuoJiangHistoryUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void OnCreate() override;
  void Init(ResDef::ActivityType activityType);
  void OnClickCloseBtn() { Close(); }

 private:
  LoopListItem* OnGetItemByIndex(LoopListView& list, int32_t index);

  Handle<UILoopListViewWidget<CommHuoJiangHistoryItem>> m_loopListViewWidget;
  List<Winner> m_datas;
};
