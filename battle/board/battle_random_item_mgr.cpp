/*
 * Chooses the items of one refresh in two steps: groups are drawn from a library by weight, then
 * one row from each drawn group. InitGroupInfo has to run first, as it counts the roll and fills
 * the lists of valid rows that the second step draws from. Counters of rolls, fetches and limited
 * items last from one refresh to the next and change later weights and choices. The result is a
 * member, so the pointer that RandomItem returns shows other items after the next call.
 */
#include "battle/board/battle_random_item_mgr.h"

#include <algorithm>

#include "battle/board/battle_map_grid_mgr.h"
#include "battle/config/battle_plant_cfg_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/level.h"
#include "battle/frame/random_util.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/gp_skill_temp_data.h"

namespace BattleCore {
namespace {

// Groups with none of these settings don't depend on how long they have waited, so their rolls
// aren't counted.
bool IsCounted(const BattleGroupLibCfg& group) {
  return group.AddWeight != 0 || group.CerTainAppearCnt > 0 || group.NeedRollCnt > 0;
}

}  // namespace

// Starts from the counters in the creation data, so that waiting times and limits go on from
// there. Without a level the library ids and counters are left as they are.
void BattleRandomItemMgr::Init() {
  const LevelBaseConfig* level = m_owner.Context().logic->GetLevelBaseCfg();
  if (!level) return;
  m_normalLibID = level->BagItemLibId;
  m_adLibID = level->ADBagItemLibID;
  for (const GroupRandomCntData& each : m_owner.CreateParam().GroupRandomCntDatas)
    m_listGroupRandomCntData.Add(each);
  for (const LimitNumItemCntData& each : m_owner.CreateParam().LimitNumItemCntDatas) {
    m_listLimitNumItemRandomData.Add(each);
  }
}

// A randomNum below 1 stands for the usual number, m_randomNum.
const BattleRandomItemMgr::Items* BattleRandomItemMgr::RandomItem(bool isAD, int32_t randomNum,
                                                                  bool isExtraRandInNum) {
  return RandomItem(isAD ? m_adLibID : m_normalLibID, randomNum < 1 ? m_randomNum : randomNum, isExtraRandInNum);
}

// With isExtraRandInNum the extra items are tried first, and if one comes, they are the whole
// refresh: no group is drawn and no roll counted. If none comes, they aren't tried again. Without
// it they are added after the normal items. The result is null if the library has no groups.
const BattleRandomItemMgr::Items* BattleRandomItemMgr::RandomItem(int32_t libID, int32_t randomNum,
                                                                  bool isExtraRandInNum) {
  if (isExtraRandInNum) {
    m_tmpItemResult.Clear();
    if (RandomExtraItemByGroupList()) return &m_tmpItemResult;
  }
  // How often a group was taken counts within one refresh only.
  m_dicTmpGroupPutNum.Clear();
  const auto& all = m_owner.Context().cfg->Plant.GetGroupCfgs(libID);
  if (all.Empty()) return nullptr;
  Groups eligible;
  InitGroupInfo(all, eligible);
  m_tmpGroupResult.Clear();
  // Groups that are due take their places first, and the draw fills only what is left.
  TakeCertainGroups(eligible, randomNum);
  if (m_tmpGroupResult.Count() < randomNum) DrawGroups(eligible, randomNum - m_tmpGroupResult.Count());
  // Comes on top of randomNum: a refresh of 3 can give 4 items.
  TakeAdditionalGroup(eligible);
  // Counted after the last draw, so FetchAddWeight changes a group's weight only from the next
  // refresh on.
  for (const BattleGroupLibCfg* group : m_tmpGroupResult) ++GroupCounter(group->GroupID).FetchCnt;
  RandomItemByGroupList();
  if (!isExtraRandInNum) RandomExtraItemByGroupList();
  return &m_tmpItemResult;
}

void BattleRandomItemMgr::InitGroupInfo(const RowList<BattleGroupLibCfg>& all, Groups& eligible) {
  for (const BattleGroupLibCfg* group : all) {
    // The roll is counted before the test, so a group with NeedRollCnt 3 can come at the third
    // roll. Rolls also count for a group that is then left out.
    const int32_t rolls = IsCounted(*group) ? ++GroupCounter(group->GroupID).Cnt : 0;
    if (rolls < group->NeedRollCnt) continue;
    const GroupItems& items = InitGroupItemList(group->GroupID);
    GroupItems& valid = m_dicRandomItemCfgs[group->GroupID];
    // Limits and locked cells change during a battle, so the valid rows are chosen anew each time,
    // while the full list is kept.
    valid.Clear();
    for (const BattleItemRandomLibCfg* row : items) {
      if (!CheckGoodsInvalid(*row)) valid.Add(row);
    }
    if (!valid.Empty()) eligible.Add(group);
  }
}

// Reads the group once in a battle.
const BattleRandomItemMgr::GroupItems& BattleRandomItemMgr::InitGroupItemList(int32_t groupID) {
  if (const GroupItems* known = m_dicInitItemCfgs.Find(groupID)) return *known;
  GroupItems& items = m_dicInitItemCfgs[groupID];
  const BattlePlantCfgMgr& cfg = m_owner.Context().cfg->Plant;
  for (const BattleItemRandomLibCfg* row : cfg.GetLibCfgs(groupID)) {
    const BattleItemConfig* item = cfg.GetItemCfg(row->ItemID);
    if (!item) continue;
    const bool isPlant = item->ItemType == BattleItemType::BATTLE_ITEM_TYPE_PLANT &&
                         (item->NotNeedPick == 1 || m_owner.m_plantMgr->CheckGoIntoBattlePlant(item->LinkPlantID));
    if (isPlant || item->ItemType == BattleItemType::BATTLE_ITEM_TYPE_ADDGRID) items.Add(row);
  }
  return items;
}

// True means that the row can't be offered now.
bool BattleRandomItemMgr::CheckGoodsInvalid(const BattleItemRandomLibCfg& row) const {
  const BattleItemConfig* item = m_owner.Context().cfg->Plant.GetItemCfg(row.ItemID);
  const BattleMapGridMgr& cells = *m_owner.m_mapGridMgr;
  // A MaxLimit of 0 sets no limit. With 2, the row is offered while its count is 0 or 1.
  if (!item || (row.MaxLimit > 0 && GetLimitNumItemCnt(row) >= row.MaxLimit)) return true;
  if (item->ItemType == BattleItemType::BATTLE_ITEM_TYPE_ADDGRID && !cells.HasLockGrid()) return true;
  if (row.IsADItem && m_owner.IsReachMaxLimitVal(BattleParamFuncIdDef::ADUnlockBagItem, true)) return true;
  return cells.UnlockNum() < static_cast<int32_t>(row.AddGridMin) ||
         cells.LockNum() < static_cast<int32_t>(row.ResidueGrid);
}

// Takes groups that are sure to come by now, from the last one on.
void BattleRandomItemMgr::TakeCertainGroups(Groups& eligible, int32_t randomNum) {
  // Going backwards lets RemoveAt take out a group without shifting those still to be looked at.
  for (int32_t i = eligible.Count() - 1; i >= 0 && m_tmpGroupResult.Count() < randomNum; --i) {
    const BattleGroupLibCfg& group = *eligible[i];
    // The count includes this roll, so with CerTainAppearCnt 5 the group is sure to come at the
    // fifth roll without it.
    if (group.CerTainAppearCnt == 0 || KnownCounts(group.GroupID).Cnt < group.CerTainAppearCnt) continue;
    m_tmpGroupResult.Add(&group);
    // Besides answering, IsPutBackGroup sets the count back to 0, so the waiting starts again. It
    // has to be called for each group taken.
    if (!IsPutBackGroup(group)) eligible.RemoveAt(i);
  }
}

// The second callback isn't a mere question: IsPutBackGroup resets the roll count and adds to the
// count of this refresh.
void BattleRandomItemMgr::DrawGroups(const Groups& from, int32_t count) {
  RandomUtil::RandomItem(
      m_owner.Context(), from, count, [&](const BattleGroupLibCfg* group) { return GetGroupWeight(*group); },
      [&](const BattleGroupLibCfg* group) { return IsPutBackGroup(*group); }, m_tmpGroupResult, false);
}

// If a special group was drawn, one more group is drawn.
void BattleRandomItemMgr::TakeAdditionalGroup(const Groups& eligible) {
  const auto drawn = m_tmpGroupResult.Items();
  if (std::none_of(drawn.begin(), drawn.end(), [](const auto* group) { return group->AdditionalGet != 0; }))
    return;
  Groups rest;
  for (int32_t i = eligible.Count() - 1; i >= 0; --i) {
    const BattleGroupLibCfg& group = *eligible[i];
    // The list still holds groups that DrawGroups has used up, because it is passed there as
    // const. They are sorted out here by their count.
    const bool isUsedUp = group.RandomLimit >= 1 && m_dicTmpGroupPutNum.Get(group.GroupID) >= group.RandomLimit;
    if (!isUsedUp) rest.Add(&group);
  }
  DrawGroups(rest, 1);
}

// Limits are counted only after all draws, so one refresh may go beyond them.
void BattleRandomItemMgr::RandomItemByGroupList() {
  m_tmpItemResult.Clear();
  GroupItems drawn;
  for (const BattleGroupLibCfg* group : m_tmpGroupResult) {
    const GroupItems* valid = m_dicRandomItemCfgs.Find(group->GroupID);
    if (!valid) continue;
    RandomUtil::RandomItem(
        m_owner.Context(), *valid, 1, [&](const BattleItemRandomLibCfg* row) { return GetItemWeight(*row); },
        [](const BattleItemRandomLibCfg*) { return true; }, drawn, false);
  }
  // A row with MaxLimit 1 can therefore come twice if its group was taken twice.
  for (const BattleItemRandomLibCfg* row : drawn) {
    m_tmpItemResult.Add(*row);
    if (row->MaxLimit > 0) AddLimitNumItemCnt(*row);
  }
}

// Each extra item costs a random number, whether it comes or not.
bool BattleRandomItemMgr::RandomExtraItemByGroupList() {
  const int32_t before = m_tmpItemResult.Count();
  for (const ItemWidgetRatio& extra : m_listExtraItemWidgetRatio) {
    if (m_owner.Context().Next01() >= extra.Ratio) continue;
    // The row belongs to no group, so it is counted under the default GroupID.
    BattleItemRandomLibCfg row;
    row.ItemID = extra.ItemID;
    row.mergeLv = 1;
    m_tmpItemResult.Add(row);
    AddLimitNumItemCnt(row);
  }
  return m_tmpItemResult.Count() > before;
}

// Ratios of the same item are summed into one entry. It thus stays at one random number and at
// most one such item per refresh.
void BattleRandomItemMgr::AddRandomExtraItemWidgetRatio(int32_t itemID, FP addRatio) {
  for (ItemWidgetRatio& each : m_listExtraItemWidgetRatio) {
    if (each.ItemID != itemID) continue;
    each.Ratio += addRatio;
    return;
  }
  m_listExtraItemWidgetRatio.Add({itemID, addRatio});
}

// Example: BaseWeight 100 with a rate of 0.5 gives 150. With NeedRollCnt 3, AddWeightNeedCnt 2 and
// AddWeight 10, a count of 8 means 5 rolls waited, 5 / 2 = 2 full steps, and 20 more. Two fetches
// at FetchAddWeight -30 take off 60, which leaves 110.
uint32_t BattleRandomItemMgr::GetGroupWeight(const BattleGroupLibCfg& group) const {
  const GroupRandomCntData counter = KnownCounts(group.GroupID);
  int32_t waited = 0;
  if (group.AddWeight != 0 && group.AddWeightNeedCnt != 0) {
    // The roll at which the group could first come adds nothing.
    const int32_t rolls = std::max(counter.Cnt - std::max(group.NeedRollCnt, 1), 0);
    waited = rolls / group.AddWeightNeedCnt * group.AddWeight;
  }
  const FP rate = 1 + m_owner.m_GPSkillTempData->m_dictGroupTypeGenRate.Get(group.GroupType);
  const int32_t base = (rate * FP(group.BaseWeight)).AsInt();
  const int32_t weight = waited + counter.FetchCnt * group.FetchAddWeight + base;
  // The 0 matters for the unsigned result: a negative sum would turn into a huge weight.
  return std::max({weight, group.MinWeight, 0});
}

// Called when a group has been taken; tells whether it may be taken again in this refresh. With
// RandomLimit 2 the first call counts to 1 and says yes, the second counts to 2 and says no. Below
// 1 there is no limit, and nothing is counted.
bool BattleRandomItemMgr::IsPutBackGroup(const BattleGroupLibCfg& group) {
  if (IsCounted(group)) GroupCounter(group.GroupID).Cnt = 0;
  return group.RandomLimit < 1 || ++m_dicTmpGroupPutNum[group.GroupID] < group.RandomLimit;
}

// Each rate is a share of the row's own weight, and is cut to a whole number by itself.
uint32_t BattleRandomItemMgr::GetItemWeight(const BattleItemRandomLibCfg& row) const {
  const GPSkillTempData& perks = *m_owner.m_GPSkillTempData;
  uint32_t weight = row.Weight;
  const auto add = [&](const FlatMap<int32_t, FP>& rates, int32_t key) {
    weight += (FP(row.Weight) * rates.Get(key)).AsInt();
  };
  add(m_dicItemWidgetRatio, row.ItemID);
  add(perks.m_dicMergeLvItemGenRate, row.mergeLv);
  add(perks.m_dicItemIDGenRate, row.ItemID);
  const BattleItemConfig* item = m_owner.Context().cfg->Plant.GetItemCfg(row.ItemID);
  if (item) add(perks.m_dicItemTypeGenRate, static_cast<int32_t>(BattleItemType(item->ItemType)));
  return weight;
}

// Gives a copy, and zeros for an unknown group, without adding a counter. So asking for a weight
// doesn't change the saved list.
GroupRandomCntData BattleRandomItemMgr::KnownCounts(int32_t groupID) const {
  for (const GroupRandomCntData& each : m_listGroupRandomCntData) {
    if (each.GroupID == groupID) return each;
  }
  return {};
}

// Adds a counter when there is none. Their order is saved with the stage.
GroupRandomCntData& BattleRandomItemMgr::GroupCounter(int32_t groupID) {
  for (GroupRandomCntData& each : m_listGroupRandomCntData) {
    if (each.GroupID == groupID) return each;
  }
  GroupRandomCntData made;
  made.GroupID = groupID;
  m_listGroupRandomCntData.Add(made);
  // Returns the entry in the list, not the local one, since callers change the counter through it.
  return m_listGroupRandomCntData[m_listGroupRandomCntData.Count() - 1];
}

// Group and item together are the key: the same item in another group has a count of its own.
int32_t BattleRandomItemMgr::GetLimitNumItemCnt(const BattleItemRandomLibCfg& row) const {
  for (const LimitNumItemCntData& each : m_listLimitNumItemRandomData) {
    if (each.GroupID == row.GroupID && each.ItemID == row.ItemID) return each.Cnt;
  }
  return 0;
}

void BattleRandomItemMgr::AddLimitNumItemCnt(const BattleItemRandomLibCfg& row) {
  for (LimitNumItemCntData& each : m_listLimitNumItemRandomData) {
    if (each.GroupID != row.GroupID || each.ItemID != row.ItemID) continue;
    ++each.Cnt;
    return;
  }
  LimitNumItemCntData made;
  made.GroupID = row.GroupID;
  made.ItemID = row.ItemID;
  made.Cnt = 1;
  m_listLimitNumItemRandomData.Add(made);
}

}  // namespace BattleCore
