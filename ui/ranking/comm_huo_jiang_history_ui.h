// Who won what in a lucky draw: the latest first.
#pragma once

#include "ui/item/booty_base_show_data.h"
#include "ui/ranking/ranking_ui.h"
#include "ui/window/ui_loop_list.h"
#include "ui/window/ui_window.h"

namespace ResDef {
enum class ActivityType : int32_t;
}

struct CommHuoJiangHistoryItem
    : Bound<CommHuoJiangHistoryItem, CommHuoJiangHistoryItemView, UILoopItemWidget<CommHuoJiangHistoryItem>> {
  void BindMemberProperty() override;
  void Init(const std::string& roleName, const BootyBaseShowData& prize);
};

struct CommHuoJiangHistoryUI : Bound<CommHuoJiangHistoryUI, CommHuoJiangHistoryUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void OnCreate() override;
  // An activity of which nothing is known changes nothing.
  void Init(ResDef::ActivityType activityType);
  void OnClickCloseBtn() { Close(); }

 private:
  struct Won {
    std::string RoleName;
    Ref<BootyBaseShowData> Prize;
  };
  bool ReadRecords(ResDef::ActivityType activityType);
  bool ReadMessages(ResDef::ActivityType activityType);
  void Add(const std::string& roleName, uint32_t itemId);
  LoopListItem* OnGetItemByIndex(LoopListView& list, int32_t index);

  Handle<UILoopListViewWidget<CommHuoJiangHistoryItem>> m_loopListViewWidget;
  std::vector<Won> m_datas;
};
