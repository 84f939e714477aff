#include "ui/item/reward_list.h"

#include "config/rows/reward.h"
#include "game/tables/booty_config_mgr.h"
#include "proto/result.h"

void ShowRewards(UIWindowBase& window, std::vector<Handle<RewardItem>>& items,
                 const net::CSBootyAwardList& rewards, Handle<Node> place, Item<RewardItemView> itemTemplate,
                 const RewardLook& look) {
  window.AdjustIconNum(items, rewards.AwardItemCnt, place, itemTemplate);
  for (int32_t i = 0; i < rewards.AwardItemCnt; ++i) items[i]->Show(rewards.AwardItem[i], look);
}

static RowList<ResDef::BootyConfig> ContentsOf(int32_t bootyId) {
  if (bootyId == 0) return {};
  return BootyConfigMgr::Instance().GetBootyConfigByBootyID(static_cast<uint32_t>(bootyId));
}

void ShowRewards(UIWindowBase& window, std::vector<Handle<RewardItem>>& items, int32_t bootyId, Handle<Node> place,
                 Item<RewardItemView> itemTemplate, const RewardLook& look) {
  window.ShowAll(items, ContentsOf(bootyId), place, itemTemplate,
                 [&](auto& item, auto& row) { item.Show(row, look); });
}

int32_t ShowVictoryRewards(UIWindowBase& window, std::vector<Handle<RewardItem>>& items, int32_t firstBootyId,
                           int32_t bootyId, Handle<Node> place, Item<RewardItemView> itemTemplate) {
  auto rows = ContentsOf(firstBootyId);
  const int32_t firstOnes = rows.Count();
  const auto usual = ContentsOf(bootyId);
  rows.insert(rows.end(), usual.begin(), usual.end());
  window.ShowAll(items, rows, place, itemTemplate, [&](auto& item, auto& row, int32_t at) {
    item.Show(row);
    item.RemoveIconComponent(IconSys::IconType::FirstPass);
    if (at < firstOnes) item.AddIconComponent(IconSys::IconType::FirstPass);
  });
  return firstOnes;
}
