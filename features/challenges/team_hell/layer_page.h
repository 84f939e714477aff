// The floors of the endless mode, as fruits on a tree: each takes so many waves, and gives something the first
// time.
#pragma once

#include "features/challenges/team_hell/team_hell_ui.h"
#include "ui/item/reward_item.h"
#include "ui/window/ui_loop_list.h"

namespace ResDef {
struct TeamHellBaseConfig;
}

struct EmLayerItem : Bound<EmLayerItem, EmLayerItemView, UILoopItemWidget<EmLayerItem>> {
  struct Floor {
    Ptr<const ResDef::TeamHellBaseConfig> Row;
    bool IsTop = false, IsReached = false;
  };
  void Refresh(const Floor& floor);

 private:
  void RefreshRewards(const Floor& floor);
  std::vector<Handle<RewardItem>> m_rewards;
  bool m_hasEffects = false;
};

struct EmLayerGroupPage : Bound<EmLayerGroupPage, EmLayerGroupPageView, UIWindowWidget> {
  void BindMemberProperty() override;
  // The next floor comes into sight when the player has reached another one.
  void ShowReached(int32_t waves);

 private:
  Handle<UILoopListViewWidget<EmLayerItem>> m_list;
  int32_t m_reached = -1;
};
