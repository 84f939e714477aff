// Merges into an item that waits, and what every merge does. The rules, in this order: a swallowing plant takes in
// one of its kind; equal plants, or a pair from a perk, rise by a level; two of the highest level make a hybrid.
#include "battle/actor/plant_entity.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/config/battle_plant_cfg_mgr.h"
#include "battle/config/config_set.h"
#include "battle/entity/visual_records.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/perk/game_play_skill_type.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/battle_star_mission_mgr.h"
#include "battle/player/game_play_skill_ctrl.h"
#include "battle/player/gp_skill_temp_data.h"
#include "battle/player/task_event_data_mgr.h"

namespace BattleCore {

bool BattleMergeMgr::MergeItemPlant(uint32_t uid, uint32_t targetUid, uint32_t mergeType) {
  if (mergeType == 0) return TryMergeItemInAwaiting(uid, targetUid);
  PlantEntity* plant = uid == 0 || mergeType > 2 ? nullptr : m_owner.m_plantMgr->GetPlantByActorID(uid);
  const int32_t gridIdx = plant ? plant->GridIdx() : 0;
  if (!plant || !TryMergePlantItemInAwaiting(*plant, targetUid)) return false;
  // A perk that acts after merges may have replaced the plant there by one of a higher level.
  if (PlantEntity* merged = m_owner.m_plantMgr->GetPlantEntityByGridIdx(gridIdx)) {
    m_owner.m_plantMgr->DestroyPlant(*merged);
  }
  return true;
}

// The result stays in the place of the target, with the target's uid.
bool BattleMergeMgr::TryMergeItemInAwaiting(uint32_t itemUid, uint32_t targetItemUid) {
  const Ref<BattleItemData> item(GetItemDataByUid(itemUid));
  const Ref<BattleItemData> target(GetItemDataByUid(targetItemUid));
  if (!item || !target || item == target || !item->IsPlant()) return false;
  if (target->CheckSwallowPlantMerge(item->ItemID, m_owner)) {
    SwallowInto(*target, item->SwallowNum);
  } else if (target->CheckABPlantMerge(item->ItemID, item->MergeLv, m_owner) ||
             target->CheckCanMerge(item.Get())) {
    if (target->IsUniversal()) target->ReplaceItemData(*item);
    LevelUpInto(*target);
  } else {
    const int32_t hybrid = target->CheckHybridMerge(item->ItemID, item->MergeLv);
    if (hybrid < 1 || !m_owner.m_plantMgr->CheckHasFormula(hybrid)) return false;
    HybridInto(*target, hybrid, item->ItemID, item->MergeLv);
  }
  TellMergeInAwaiting(*target);
  DeleteItem(itemUid);
  return true;
}

bool BattleMergeMgr::TryMergePlantItemInAwaiting(PlantEntity& plant, uint32_t targetItemUid) {
  const Ref<BattleItemData> target(GetItemDataByUid(targetItemUid));
  if (!target) return false;
  if (target->CheckSwallowPlantMerge(plant.PlantID(), m_owner)) {
    SwallowInto(*target, plant.SwallowNum());
  } else if (target->CheckCanMerge(&plant) ||
             target->CheckABPlantMerge(plant.PlantID(), plant.MergeLv(), m_owner)) {
    if (target->IsUniversal()) target->ReplaceUniversalPlantData(plant);
    LevelUpInto(*target);
  } else {
    const int32_t hybrid = target->CheckHybridMerge(plant.PlantID(), plant.MergeLv());
    if (hybrid < 1 || !m_owner.m_plantMgr->CheckHasFormula(hybrid)) return false;
    HybridInto(*target, hybrid, plant.PlantID(), plant.MergeLv());
  }
  TellMergeInAwaiting(*target);
  return true;
}

void BattleMergeMgr::SwallowInto(BattleItemData& item, int32_t swallowNum) {
  if (!SwallowPlantLevelUp(item, swallowNum)) return;
  m_owner.m_starMissionDataMgr->UpdateMission(StarMissionType::MergePlant, item.MergeLv);
}

void BattleMergeMgr::LevelUpInto(BattleItemData& item) {
  PlantLevelUp(item, 1);
  m_owner.m_starMissionDataMgr->UpdateMission(StarMissionType::MergePlant, item.MergeLv);
}

// The hybrid is first made as an item of its own, which uses up a uid.
void BattleMergeMgr::HybridInto(BattleItemData& target, int32_t hybridPlantID, int32_t itemID, int32_t mergeLv) {
  RandomKeepHybrid(hybridPlantID, -1, {itemID, mergeLv}, {target.ItemID, target.MergeLv});
  target.ReplaceHybridItemData(*CreateNewBattleItemData(hybridPlantID, 1));
  RecordHybrid();
}

void BattleMergeMgr::RecordHybrid() {
  m_owner.m_taskEventDataMgr->RecordMergeHybridPlant();
  m_owner.m_starMissionDataMgr->UpdateMission(StarMissionType::HybridPlant, 0);
}

void BattleMergeMgr::RecordMerge(const BattleItemData& merged) {
  m_owner.m_taskEventDataMgr->RecordMergeId(merged.ItemID, merged.MergeLv);
  m_owner.RecordMergeItem(merged.ItemID, merged.MergeLv);
}

void BattleMergeMgr::TellMergeInAwaiting(const BattleItemData& merged) {
  RecordMerge(merged);
  SendAwaitingChg();
  SendMergeSucc(merged.Uid, nullptr);
  OnGPSkillMergeRandomPlantLevelUp(merged.ItemID, merged.MergeLv);
}

void BattleMergeMgr::SendMergeSucc(uint32_t itemUid, const PlantEntity* plant) const {
  Logic().SendVisualRecord<PlayerMergeItemSuccParam>(EntityVisualEvent::PLAYER_MERGE_ITEM_SUCC, [&](auto& record) {
    record = {m_owner.PlayerID, itemUid, plant ? plant->ActorID : 0};
  });
}

void BattleMergeMgr::PlantLevelUp(BattleItemData& item, int32_t addLv) {
  item.AddMergeLv(
      m_owner.m_gpSkillCtrl->OnSkillActiveOnMergeCreate(item.ItemID, addLv, item.MergeLv, item.MaxMergeLv()));
  const auto* swallow =
      m_owner.Context().cfg->Plant.GetSpPlantCfg(item.ItemID, item.MergeLv, SpPlantFuncType::SP_PLANT_SWALLOW);
  if (item.SwallowNum >= 1 && swallow) item.SwallowNum = swallow->FuncParam;
}

// The swallowed plants are counted even if they aren't enough for the next level.
bool BattleMergeMgr::SwallowPlantLevelUp(BattleItemData& item, int32_t swallowNum) {
  item.SwallowNum += swallowNum;
  const int32_t level = m_owner.Context().cfg->Plant.GetSwallowPlantLv(item.ItemID, item.SwallowNum);
  if (item.MergeLv >= level) return false;
  item.AddMergeLv(level - item.MergeLv);
  return true;
}

// A perk may leave one of the two plants over. Without that perk no random number is drawn.
void BattleMergeMgr::RandomKeepHybrid(int32_t hybridPlantID, int32_t fromGridIdx, Part first, Part second) {
  const FP* rate = m_owner.m_GPSkillTempData->m_dicKeepHybridGenRate.Find(hybridPlantID);
  if (!rate || m_owner.Context().Next01() >= *rate) return;
  const Part kept = m_owner.Context().Next01() < FP::Half ? first : second;
  CreateNewItemInAwaitingArea(kept.itemID, kept.mergeLv, fromGridIdx);
  Logic().SendVisualRecord<GPSkillKeepHybridParam>(EntityVisualEvent::LEVEL_GP_SKILL_RANDOM_KEEP_HYBRID,
                                                   [&](auto& record) {
                                                     record = {m_owner.PlayerID, kept.itemID, kept.mergeLv};
                                                   });
}

void BattleMergeMgr::CreateNewItemInAwaitingArea(int32_t itemId, int32_t mergeLv, int32_t fromGridIdx) {
  CreateItemToAwating(itemId, mergeLv, 0).FromGridIdx = fromGridIdx;
  SendAwaitingChg();
}

// A perk may raise other plants after a merge. Without that perk no random number is drawn.
void BattleMergeMgr::OnGPSkillMergeRandomPlantLevelUp(int32_t itemID, int32_t mergeLv) {
  const GPSkillTempData& perks = *m_owner.m_GPSkillTempData;
  if (perks.m_mergeRandomRate <= FP::Zero || m_owner.Context().Next01() >= perks.m_mergeRandomRate) return;
  if (perks.m_mergeRandomNum <= 0) return;
  OrderedList<RandomPlantUpLvData> raised;
  m_owner.m_plantMgr->RandomUpPlant(perks.m_mergeRandomNum, perks.m_mergeRandomLv, 0, &raised);
  Logic().SendVisualRecord<GPSkillUpPlantLvParam>(EntityVisualEvent::LEVEL_GP_SKILL_UP_PLANT_LV, [&](auto&
                                                                                                         record) {
    record = {m_owner.PlayerID, raised, GamePlaySkillFuncType::GPSF_MergeRandomPlantLevelUp, {itemID, 0, mergeLv}};
  });
}

// Only this order counts: the item is the first of the pair, the plant the second.
bool BattleMergeMgr::CheckABPlantMerge(const PlantEntity& plant, const BattleItemData& item) const {
  return plant.MergeLv() == item.MergeLv && !plant.IsMaxLv() &&
         m_owner.m_GPSkillTempData->IsPair(item.ItemID, plant.PlantID());
}

}  // namespace BattleCore
