#include "ui/item/reward_list.h"

#include "base/format.h"
#include "config/rows/reward.h"
#include "game/tables/booty_config_mgr.h"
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

void ShowRewards(UIWindowBase& window, std::vector<Handle<RewardItem>>& items, int32_t bootyId, Handle<Node> place,
                 Item<RewardItemView> itemTemplate) {
  if (bootyId == 0) return window.RemoveUnuseItem(items, 0);
  const auto& rows = BootyConfigMgr::Instance().GetBootyConfigByBootyID(static_cast<uint32_t>(bootyId));
  window.AdjustIconNum(items, static_cast<int32_t>(rows.size()), place, itemTemplate);
  for (size_t i = 0; i < items.size(); ++i) {
    items[i]->InitItem(rows[i]);
    items[i]->SetNumStr(NumberText(rows[i]->ItemCnt));
    items[i]->ActiveNum(rows[i]->ItemCnt > 0);
  }
}
