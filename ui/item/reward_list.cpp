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

static RowList<ResDef::BootyConfig> ContentsOf(int32_t bootyId) {
  if (bootyId == 0) return {};
  return BootyConfigMgr::Instance().GetBootyConfigByBootyID(static_cast<uint32_t>(bootyId));
}

void ShowRewards(UIWindowBase& window, std::vector<Handle<RewardItem>>& items, int32_t bootyId, Handle<Node> place,
                 Item<RewardItemView> itemTemplate) {
  ShowVictoryRewards(window, items, 0, bootyId, place, itemTemplate);
}

int32_t ShowVictoryRewards(UIWindowBase& window, std::vector<Handle<RewardItem>>& items, int32_t firstBootyId,
                           int32_t bootyId, Handle<Node> place, Item<RewardItemView> itemTemplate) {
  auto rows = ContentsOf(firstBootyId);
  const int32_t firstOnes = rows.Count();
  const auto usual = ContentsOf(bootyId);
  rows.insert(rows.end(), usual.begin(), usual.end());
  window.AdjustIconNum(items, rows.Count(), place, itemTemplate);
  for (int32_t i = 0; i < rows.Count(); ++i) {
    RewardItem& item = *items[static_cast<size_t>(i)];
    item.InitItem(rows[i]);
    item.SetNumStr(NumberText(rows[i]->ItemCnt));
    item.ActiveNum(rows[i]->ItemCnt > 0);
    item.RemoveIconComponent(IconSys::IconType::FirstPass);
    if (i < firstOnes) item.AddIconComponent(IconSys::IconType::FirstPass);
  }
  return firstOnes;
}
