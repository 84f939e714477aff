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

static void Fill(UIWindowBase& window, std::vector<Handle<RewardItem>>& items,
                 const RowList<ResDef::BootyConfig>& rows, Handle<Node> place, Item<RewardItemView> itemTemplate,
                 const RewardLook& look) {
  window.AdjustIconNum(items, rows.Count(), place, itemTemplate);
  for (int32_t i = 0; i < rows.Count(); ++i) items[static_cast<size_t>(i)]->Show(rows[i], look);
}

void ShowRewards(UIWindowBase& window, std::vector<Handle<RewardItem>>& items, int32_t bootyId, Handle<Node> place,
                 Item<RewardItemView> itemTemplate, const RewardLook& look) {
  Fill(window, items, ContentsOf(bootyId), place, itemTemplate, look);
}

int32_t ShowVictoryRewards(UIWindowBase& window, std::vector<Handle<RewardItem>>& items, int32_t firstBootyId,
                           int32_t bootyId, Handle<Node> place, Item<RewardItemView> itemTemplate) {
  auto rows = ContentsOf(firstBootyId);
  const int32_t firstOnes = rows.Count();
  const auto usual = ContentsOf(bootyId);
  rows.insert(rows.end(), usual.begin(), usual.end());
  Fill(window, items, rows, place, itemTemplate, {});
  for (int32_t i = 0; i < rows.Count(); ++i) {
    RewardItem& item = *items[static_cast<size_t>(i)];
    item.RemoveIconComponent(IconSys::IconType::FirstPass);
    if (i < firstOnes) item.AddIconComponent(IconSys::IconType::FirstPass);
  }
  return firstOnes;
}
