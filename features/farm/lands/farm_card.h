// A thing of which one is chosen: a seed, a manure. Who taps the chosen one reads more about it.
#pragma once

#include "features/farm/lands/farm_lands_ui.h"
#include "ui/item/reward_item.h"
#include "ui/window/ui_loop_list.h"

struct FarmCardData {
  int32_t ItemId = 0;
  std::string Name;
  std::string Line;
  bool IsLocked = false;
  bool IsSelected = false;
};

struct FarmCard : Bound<FarmCard, FarmCardView, UILoopItemWidget<FarmCard>> {
  void BindMemberProperty() override { m_item = CreateWidget<RewardItem>(m_itemReward); }
  void Show(const FarmCardData& data);
  using UIWindowBase::Show;
  void Tell() const;  // about the thing

 private:
  int32_t m_itemId = 0;
  Handle<RewardItem> m_item;
};

int32_t OwnedOf(int32_t itemId);
// Where the player gets it. `onLeave`: he follows one of the ways.
void ShowWaysTo(int32_t itemId, Delegate<void()> onLeave = {});
