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
  void RegisterEvent() override;
  void OnCreate() override;
  void Init(ResDef::ActivityType activityType);

 private:
  void OnWinners();
  LoopListItem* OnGetItemByIndex(LoopListView& list, int32_t index);

  Handle<UILoopListViewWidget<CommHuoJiangHistoryItem>> m_loopListViewWidget;
  ResDef::ActivityType m_activityType{};
  List<Winner> m_datas;
};
