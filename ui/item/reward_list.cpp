#include "ui/item/reward_list.h"

#include "base/format.h"
#include "proto/result.h"
#include "ui/item/booty_helper.h"

void ShowRewards(UIWindowBase& window, std::vector<Handle<RewardItem>>& items,
                 const net::CSBootyAwardList& rewards, Handle<Node> place, Item<RewardItemView> itemTemplate) {
  window.AdjustIconNum(items, rewards.AwardItemCnt, place, itemTemplate);
  for (int32_t i = 0; i < rewards.AwardItemCnt; ++i) {
    Ref<BootyBaseShowData> shown = BootyHelper::GetBaseShowData(*rewards.AwardItem[i]);
    items[i]->InitItem(shown);
    items[i]->SetNumStr(NumberText(shown->Num));
  }
}
