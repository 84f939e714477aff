// The items that wait beside the board: how they come, and how they leave without being placed.
#include "battle/board/battle_merge_mgr.h"

#include "battle/actor/actor_data.h"
#include "battle/actor/plant_entity.h"
#include "battle/actor/player_entity.h"
#include "battle/board/battle_map_grid_mgr.h"
#include "battle/board/battle_random_item_mgr.h"
#include "battle/config/battle_plant_cfg_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/level_cfg_mgr.h"
#include "battle/entity/visual_records.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/perk/game_play_skill_type.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/battle_star_mission_mgr.h"
#include "battle/player/gp_skill_temp_data.h"
#include "battle/player/task_event_data_mgr.h"

namespace BattleCore {

BattleLevelLogic& BattleMergeMgr::Logic() const { return *m_owner.Context().logic; }
const MapInfo& BattleMergeMgr::Map() const { return Logic().GetMapInfo(); }
BattleMapGridData* BattleMergeMgr::CellAt(int32_t gridIdx) const {
  return m_owner.m_mapGridMgr->GetGridDataByGridIdx(gridIdx);
}

PlantEntity* BattleMergeMgr::LivingPlantAt(int32_t gridIdx) const {
  // A plant that has died can still be found by its cell, so it is filtered out here.
  PlantEntity* plant = m_owner.m_plantMgr->GetPlantEntityByGridIdx(gridIdx);
  return plant && !plant->IsDied() ? plant : nullptr;
}

void BattleMergeMgr::SendAwaitingChg() const {
  m_owner.SendVisualEvent(EntityVisualEvent::LEVEL_AWAITING_ITEM_CHG);
}
// Unlike the event without a value, this one carries the player and whether a button click caused
// the change.
void BattleMergeMgr::SendAwaitingChg(bool isFromBtnClick) const {
  Logic().SendVisualRecord<BattleItemRefreshInfo>(EntityVisualEvent::LEVEL_AWAITING_ITEM_CHG, [&](auto& record) {
    record = {m_owner.PlayerID, isFromBtnClick};
  });
}

void BattleMergeMgr::Init() {
  const ChapterConfig* chapter = Logic().GetCurChapterConfig();
  if (!chapter) return;
  const bool isFirst = Logic().CurIsFirstStage();
  // Free draws come only at the very start of a chapter: a FreeRandomCnt of 2 gives 3. A later
  // stage, or a player with saved cells, begins with none.
  m_freeRefreshCnt =
      isFirst && m_owner.CreateParam().MapGridDataList.empty() ? m_owner.CreateParam().FreeRandomCnt + 1 : 0;
  m_refreshRequiredGold = chapter->RefreshRequiredGoldNum;
  m_owner.SendVisualEvent(EntityVisualEvent::LEVEL_MAP_GRID_CHG);
}

bool BattleMergeMgr::IsNeedSpawnAwaitDataWhileEnter() const {
  const ChapterConfig* chapter = Logic().GetCurChapterConfig();
  const GamePlayBattleConfig* battle = Logic().GetCurGamePlayBattleConfig();
  // Saved items stand in the way of a new draw, and so do custom start items. A missing chapter or
  // battle config doesn't.
  return (!chapter || chapter->IsGetPlantWhenStart == 1) && m_owner.CreateParam().AwitingItemDatas.empty() &&
         (!battle || battle->IsUseCustomStartItems != 1);
}

// A chapter begins with some items. A revived player gets such items again, in place of those he had.
void BattleMergeMgr::OnMergeStageEnter() {
  if (!Logic().CurIsFirstStage()) return;
  const bool clears = m_owner.HasRelive();
  // The first draw costs nothing. It clears the old items only for a revived player.
  if (IsNeedSpawnAwaitDataWhileEnter()) GenNextItemGrop({.isFree = true, .clears = clears});
  // The plants that were brought along come once; a revived player doesn't get them again.
  if (!clears) GenSavePlant();
}

// Pieces come at level 1. A plant comes at its saved level, but only if it takes part in this
// battle or the player has its formula; anything else is left out.
void BattleMergeMgr::GenSavePlant() {
  for (const BattleSaveItemData& saved : m_owner.CreateParam().BattleSavePlantData) {
    const auto type = static_cast<BattleItemType>(saved.ItemType);
    const auto& plants = *m_owner.m_plantMgr;
    if (type == BattleItemType::BATTLE_ITEM_TYPE_ADDGRID) {
      CreateItemToAwating(saved.ItemId, 1, 0);
    } else if (type == BattleItemType::BATTLE_ITEM_TYPE_PLANT &&
               (plants.CheckGoIntoBattlePlant(saved.ItemId) || plants.CheckHasFormula(saved.ItemId))) {
      CreateItemToAwating(saved.ItemId, saved.MergeLv, 0);
    }
  }
}

void BattleMergeMgr::InitItemInAwaiting() {
  uint32_t largest = 0;
  for (const BattleAwaitingItemData& saved : m_owner.CreateParam().AwitingItemDatas) {
    BattleItemData& item = CreateItemToAwating(saved.ItemId, saved.MergeLevel, saved.Uid);
    item.CurLockByAd = saved.IsADItem != 0;
    item.ResidueHp = saved.ResidueHp;
    item.SwallowNum = saved.SwallowNum;
    largest = std::max(largest, saved.Uid);
  }
  // New items go on after the largest saved number: after 3 and 7 the next one is 8. If all saved
  // numbers were 0, the items took theirs from the counter, which is then right already.
  if (largest > 0) m_bagItemUidCnt = largest;
  m_owner.SendVisualEvent(EntityVisualEvent::LEVEL_AWAITING_ITEM_INIT);
}

// Must write the same fields that InitItemInAwaiting reads; a value added to one is needed in the
// other.
List<BattleAwaitingItemData> BattleMergeMgr::SnapAwaitingItems() const {
  List<BattleAwaitingItemData> items;
  for (const Ref<BattleItemData>& item : m_awaiting) {
    BattleAwaitingItemData& saved = items.emplace_back();
    saved.ItemId = item->ItemID;
    saved.MergeLevel = item->MergeLv;
    saved.IsADItem = item->CurLockByAd;
    saved.Uid = item->Uid;
    saved.ResidueHp = item->ResidueHp;
    saved.SwallowNum = item->SwallowNum;
  }
  return items;
}

// The item isn't in the awaiting area. It lives as long as the caller or someone else holds the
// reference.
Ref<BattleItemData> BattleMergeMgr::CreateNewBattleItemData(int32_t itemID, int32_t mergeLv) {
  auto item = MakeRef<BattleItemData>(m_owner.Context(), itemID, mergeLv);
  item->Uid = ++m_bagItemUidCnt;
  return item;
}

Ref<BattleItemData> BattleMergeMgr::AsItem(const PlantEntity& plant) {
  const Ref<BattleItemData> item = CreateNewBattleItemData(plant.PlantID(), plant.MergeLv());
  // Hit points and swallowed plants go along, so a damaged plant isn't healed by becoming an item.
  item->ResidueHp = plant.Data->Hp();
  item->SwallowNum = plant.SwallowNum();
  return item;
}

// Sends no event, so that callers can add several items and tell the views once. A uid of 0 asks
// for a new number.
BattleItemData& BattleMergeMgr::CreateItemToAwating(int32_t itemId, int32_t mergeLv, uint32_t uid) {
  auto item = MakeRef<BattleItemData>(m_owner.Context(), itemId, mergeLv);
  item->Uid = uid == 0 ? ++m_bagItemUidCnt : uid;
  m_awaiting.Add(item);
  return *item;
}

void BattleMergeMgr::CreateItem(int32_t itemID, int32_t mergeLv) {
  CreateItemToAwating(itemID, mergeLv, 0);
  SendAwaitingChg();
}

void BattleMergeMgr::CreateEveryPlantTypeItem() {
  const int32_t level = m_owner.Context().cfg->Plant.GetNormalPlantMaxLevel();
  for (const BattleBasePlantData& plant : m_owner.CreateParam().BasePlantData) {
    CreateItemToAwating(plant.PlantId, level, 0);
  }
  SendAwaitingChg();
}

// The pointer is owned by the list and may be dead after DeleteItem.
BattleItemData* BattleMergeMgr::GetItemDataByUid(uint32_t uid) const {
  for (const Ref<BattleItemData>& item : m_awaiting) {
    if (item->Uid == uid) return item.Get();
  }
  return nullptr;
}

void BattleMergeMgr::DeleteItem(uint32_t uid) {
  for (int32_t i = 0; i < m_awaiting.Count(); ++i) {
    if (m_awaiting[i]->Uid != uid) continue;
    m_awaiting.RemoveAt(i);
    // Leaves at once, as the indices have moved and a uid is taken to occur once. An unknown uid
    // sends no event.
    return SendAwaitingChg();
  }
}

void BattleMergeMgr::AddFreeRefreshCnt(int32_t cnt) {
  m_freeRefreshCnt += cnt;
  Logic().SendVisualEvent(EntityVisualEvent::LEVEL_FREE_REFRESH_ITEM_CNT_CHANGE, Queueing::Merge);
}

int32_t BattleMergeMgr::RefreshRequiredGold() const {
  const PlayerEntity* hero = m_owner.MainPlayerEntity();
  if (!hero || !hero->SkillAttr) return m_refreshRequiredGold;
  FP change;
  hero->ImpactSkillAttr(ActorAttrDataType::ShopRefreshPricePercentage, change, 0, 0);
  // The attribute changes the chapter's price by a share: 20 gold with -0.25 gives 15. Without a
  // hero or his attributes the plain price holds.
  return (m_refreshRequiredGold * (1 + change)).AsInt();
}

bool BattleMergeMgr::PayForRefresh() {
  // Asked first, so that the perk saves both the free draws and the gold.
  if (m_owner.m_GPSkillTempData->m_isHasInfiniteSunEffect) return true;
  // False when the gold isn't taken, and then GenNextItemGrop stops.
  if (m_freeRefreshCnt <= 0) return m_owner.DecGold(RefreshRequiredGold());
  --m_freeRefreshCnt;
  Logic().SendVisualEvent(EntityVisualEvent::LEVEL_PLAYER_REFRESH_REQUIRED_CHG, m_owner.PlayerID, Queueing::Merge);
  return true;
}

// The order matters: first the limit on adverts, then the payment, then clearing and drawing. Only
// a successful draw brings the promised items and counts as a refresh for the tasks.
bool BattleMergeMgr::GenNextItemGrop(const Refresh& refresh) {
  if (!m_owner.m_randomItemMgr) return false;  // modes without items
  if (refresh.isAD) {
    const auto key = Logic().LogicType() == BattleLevelLogicType::ReplicaType
                         ? BattleParamFuncIdDef::ReplicaAdRandomBagItem
                         : BattleParamFuncIdDef::ADRandomBagItem;
    if (m_owner.IsReachMaxLimitVal(key, true)) return false;
    // Counted before the draw, so the use is spent even if no items come.
    m_owner.AddBattleFreqLimitData(key, true);
  }
  if (!refresh.isFree && !PayForRefresh()) return false;
  // After the payment, so a player who can't pay keeps the items that he has.
  if (refresh.clears) DelectAllAwaitingItem();
  const auto* rows =
      m_owner.m_randomItemMgr->RandomItem(refresh.isAD, refresh.randomNum, refresh.isExtraRandInNum);
  if (!rows) return false;
  for (const BattleItemRandomLibCfg& row : *rows) {
    // Perks may change the level from the row, so the mission below is told the changed one.
    const int32_t level = GPSKplantRefreshLv(row.mergeLv, row.ItemID);
    CreateItemToAwating(row.ItemID, level, 0).CurLockByAd = row.IsADItem != 0;
    m_owner.m_starMissionDataMgr->UpdateMission(StarMissionType::MergePlant, level);
  }
  // Items promised by perks come on top of the draw. If the draw fails they stay in the list for
  // the next one.
  for (const GPSkillAddItemData& promised : m_gpSkillAddItemList) {
    const int32_t level = GPSKplantRefreshLv(promised.MergeLv, promised.ItemID);
    CreateItemToAwating(promised.ItemID, level, 0);
  }
  m_gpSkillAddItemList.Clear();
  // A refresh that doesn't ask for a set number of items is taken for a click on the button.
  SendAwaitingChg(refresh.randomNum < 1);
  m_owner.m_taskEventDataMgr->RecordRefreshPlant();
  return true;
}

// A chance from a perk is used up even if the draw fails.
int32_t BattleMergeMgr::GPSKplantRefreshLv(int32_t mergeLv, int32_t itemId) {
  plantRefreshLvData* chance = m_owner.m_GPSkillTempData->m_gpSkillChangPlantRefreshLv.Find(itemId);
  // Without a chance left there is no draw from the random numbers, so the battle's later draws
  // aren't shifted.
  if (chance && chance->m_refreshCnt > 0) {
    --chance->m_refreshCnt;
    // With a ratio of 0.3 a draw of 0.29 wins and one of 0.3 doesn't.
    if (m_owner.Context().Next01() < chance->m_ratio) {
      const int32_t level = chance->m_refreshLv;
      Logic().SendVisualRecord<GPSkillChangPlantRefreshLv>(
          EntityVisualEvent::LEVEL_GP_SKILL_CHG_PLANT_REFRESH_LV, [&](auto& record) {
            record = {m_owner.PlayerID, itemId, level,
                      GamePlaySkillFuncType::GPSF_ChangeSpecifiedPlantRefreshLvByCnt};
          });
      return level;
    }
  }
  // Reached without a chance or after a lost draw: a fixed level for this plant wins over the
  // level of the row.
  const int32_t* fixed = m_changPlantRefreshLv.Find(itemId);
  return fixed ? *fixed : mergeLv;
}

// The use is counted even if there is no such item.
bool BattleMergeMgr::UnlockADItem(uint32_t itemUid) {
  const bool isMax = m_owner.IsReachMaxLimitVal(BattleParamFuncIdDef::ADUnlockBagItem, true);
  if (!isMax) m_owner.AddBattleFreqLimitData(BattleParamFuncIdDef::ADUnlockBagItem, true);
  BattleItemData* item = isMax ? nullptr : GetItemDataByUid(itemUid);
  // Three ways to end: at the limit the views get a record without an item and the result is
  // false, an unknown item gives false without a record, and otherwise the item is unlocked.
  if (!isMax && !item) return false;
  if (item) item->CurLockByAd = false;
  Logic().SendVisualRecord<PlayerUnlockItemByADSuccParam>(
      EntityVisualEvent::LEVEL_ITEM_UNLOCK_BY_AD, [&](auto& record) {
        record = {m_owner.PlayerID, Ref<RefCounted>(item), isMax};
      });
  return !isMax;
}

bool BattleMergeMgr::RotateGrid(uint32_t itemUid) {
  BattleItemData* item = GetItemDataByUid(itemUid);
  if (!item || item->ItemType != BattleItemType::BATTLE_ITEM_TYPE_ADDGRID) return false;
  // Turns the shape that the item keeps, which UnLockGrid uses later to find the cells.
  item->GraphData().TryRotateGridGraph();
  SendAwaitingChg();
  return true;
}

const EliteRecycleConfig* BattleMergeMgr::RecycleRow(BattleItemType type, BattlePlantType plantType,
                                                     int32_t mergeLv) const {
  // Hybrid and universal plants have one reward each, looked up under a fixed level whatever their
  // own level is.
  if (plantType == BattlePlantType::HYBRID_PLANT_TYPE) mergeLv = 5;
  if (plantType == BattlePlantType::UNIVERSAL_PLANT_TYPE) mergeLv = 1;
  return m_owner.Context().cfg->Level.GetEliteRecycleCfg(type, mergeLv);
}

void BattleMergeMgr::PayForRecycling(const EliteRecycleConfig& row) {
  // In this mode recycling still removes the plant or item, but gives no experience.
  if (Logic().LogicType() != BattleLevelLogicType::CrossWorldBossType) m_owner.AddExp(row.GetExp);
}

bool BattleMergeMgr::RemoveItemPlant(uint32_t uid, uint32_t plantActorID) {
  // 0 stands for not given, for the plant as well as for the item.
  PlantEntity* plant = plantActorID == 0 ? nullptr : m_owner.m_plantMgr->GetPlantByActorID(plantActorID);
  BattleItemData* item = uid == 0 ? nullptr : GetItemDataByUid(uid);
  if (!plant && !item) return false;
  if (plant) {
    // A plant that can't be dragged can't be recycled either; it gets no row and stays on the
    // board.
    const auto* row = plant->CanDragMove() ? RecycleRow(BattleItemType::BATTLE_ITEM_TYPE_PLANT, plant->PlantType(),
                                                        plant->MergeLv())
                                           : nullptr;
    if (!row) return false;
    // The reward comes only once a row is found, so a kind or level without one is neither paid
    // nor removed.
    PayForRecycling(*row);
    m_owner.m_plantMgr->DestroyPlant(*plant);
  }
  if (item) {
    const auto* row = RecycleRow(item->ItemType, item->PlantType, item->MergeLv);
    if (!row) return false;
    PayForRecycling(*row);
    DeleteItem(uid);
  }
  // DeleteItem has sent the plain event, but a recycled plant sends none there; this one also
  // marks the change as a click.
  SendAwaitingChg(true);
  return true;
}

void BattleMergeMgr::MovePlantToBag(PlantEntity& plant) {
  PlantBackToAwaiting(plant);
  SendAwaitingChg();
}

// Sends no event itself, which leaves that to the caller, as MovePlantToBag does.
void BattleMergeMgr::PlantBackToAwaiting(PlantEntity& plant) {
  // Level, hit points and cell are all read before DestroyPlant. The item gets a new number,
  // unrelated to that of the plant.
  const Ref<BattleItemData> item = AsItem(plant);
  item->FromGridIdx = plant.GridIdx();
  m_awaiting.Add(item);
  m_owner.m_plantMgr->DestroyPlant(plant);
}

}  // namespace BattleCore
