// The small goals of a battle, with what they pay: a panel of its window.
#pragma once

#include "battle/player/battle_reward_task_mgr.h"
#include "features/battle/pause/battle_pause_ui.h"
#include "ui/window/ui_window_widget.h"

struct BattleRewardTaskUIItem : Bound<BattleRewardTaskUIItem, BattleRewardTaskUIItemView, UIWindowWidget> {
  void Init(const BattleCore::BattleRewardTaskVisualData& data);
};

struct BattleRewardTaskWidget : Bound<BattleRewardTaskWidget, BattleRewardTaskWidgetView, UIWindowWidget> {
  void RegisterEvent() override;
  void OnVisible() override { Refresh(); }
  void OnClickCloseBtn();

 private:
  void OnTasksChanged();
  void Refresh();
  std::vector<Handle<BattleRewardTaskUIItem>> m_itemList;
};
