// A seed or a manure in a list of which one is chosen. A tap on the chosen one tells more about it.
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
  void Tell() const;  // opens the tip about the thing

 private:
  int32_t m_itemId = 0;
  Handle<RewardItem> m_item;
};

int32_t OwnedOf(int32_t itemId);
// Opens the ways to get the item. `onLeave`: the player follows one of them.
void ShowWaysTo(int32_t itemId, Delegate<void()> onLeave = {});
