// What is counted about a player during a battle.
#include <algorithm>
#include <limits>

#include "battle/actor/actor_entity.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/config/battle_plant_cfg_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/param_config_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"
#include "battle/player/battle_player_ao_shu_mgr.h"
#include "battle/player/gp_skill_temp_data.h"

namespace BattleCore {

// Monsters that were summoned by a skill don't count. The boss is asked for first, so a monster
// that is both boss and elite counts as a boss only.
void BattlePlayer::RecordKillMonsterNum(const ActorEntity& monster) {
  if (monster.CreateData.m_monsterParam->SkillSummon) return;
  ++(monster.IsBoss()    ? m_killMonsterNum.BossNum
     : monster.IsElite() ? m_killMonsterNum.EliteNum
                         : m_killMonsterNum.NormalNum);
  Context().logic->SendVisualEvent(EntityVisualEvent::LEVEL_KILL_MONSTER_NUM_CHG, Queueing::Merge);
}

bool BattlePlayer::CheckSecondKillCD() const {
  const FP interval = Context().cfg->Param.GetFloatParam(FuncIdDef::SecondKillInterval);
  // The very end of the interval counts as over: after a kill at second 10 and with an interval of
  // 3, this is true from second 13 on. Asking doesn't start the interval again;
  // RecordSecondKillTime does.
  return m_curSecondKillTime + interval <= Context().time;
}

void BattlePlayer::RecordMergeItem(int32_t itemId, int32_t mergeLv) {
  for (const MergeItemRecordData& each : m_ItemRecordDataList) {
    // One record is kept for each pair of item and level, not just the highest level: an item
    // merged to level 2 and then to 3 has two records, and a repeat adds none.
    if (each.ItemId == itemId && each.MaxMergeLevel == mergeLv) return;
  }
  MergeItemRecordData record;
  record.ItemId = itemId;
  record.MaxMergeLevel = mergeLv;
  m_ItemRecordDataList.Add(record);
}

// A sum that the number can't hold counts as no limit.
int32_t BattlePlayer::GetMaxPlantCountOnGrid() const {
  // The sum is formed without a sign: the largest int32_t plus 2 still fits there and is then
  // brought back to that largest value, where a signed sum would overflow.
  constexpr uint32_t kNoLimit = std::numeric_limits<int32_t>::max();
  const BattleLevelLogic& logic = *Context().logic;
  uint32_t limit = logic.GetMaxPlantCountOnGrid();
  if (logic.LogicType() == BattleLevelLogicType::ElementTowerType) {
    constexpr int32_t kMorePlants = 1;
    uint32_t more = 0;
    for (const BattleZhanLingPrivilegeEntry& each : m_createParam.m_zhanLingPrivilegeList) {
      // If the list names this privilege twice, the later value replaces the earlier one; they
      // aren't added up.
      if (each.ID == kMorePlants) more = each.Value;
    }
    limit += more;
  }
  return static_cast<int32_t>(std::min(limit, kNoLimit));
}

void BattlePlayer::AddMpGm(int32_t add) { m_playerAoShuMgr->AddMP(add); }

// Unknown items are ignored. From id 901 on the given level has no effect and the item is created
// at level 1.
void BattlePlayer::AddBattlePlant(int32_t itemId, int32_t mergeLv) {
  constexpr int32_t kFirstWithoutLevels = 901;
  if (!Context().cfg->Plant.GetItemCfg(itemId)) return;
  m_mergeMgr->CreateItem(itemId, itemId < kFirstWithoutLevels ? mergeLv : 1);
}

void BattlePlayer::OnlyKeepActors(std::span<const uint32_t> actorIds) {
  // Destroying goes through the manager, so the loop walks a list of its own, from its end. An
  // empty span of ids destroys every actor.
  OrderedList<ActorEntity*> actors = Context().actorMgr->GetAllActors();
  actors.ForEachFromLast([&](ActorEntity* actor) {
    if (std::ranges::find(actorIds, actor->ActorID) == actorIds.end()) Context().actorMgr->DestroyActor(*actor);
  });
}

bool BattlePlayer::CanMergeSwallowPlant(int32_t plantId) const {
  return m_GPSkillTempData->m_listSwallowPlant.Contains(plantId);
}

bool BattlePlayer::CanClipGrid() const { return m_GPSkillTempData->m_canClipGrid; }

bool BattlePlayer::CheckGoldCanRandomBag() const {
  // One of three is enough: the endless sun perk, a free refresh, or gold that covers the price,
  // where the exact price will do.
  return m_GPSkillTempData->m_isHasInfiniteSunEffect || m_mergeMgr->FreeRefreshCnt() >= 1 ||
         m_gold >= m_mergeMgr->RefreshRequiredGold();
}

uint32_t BattlePlayer::GetMainGunFashionId() const {
  // A fashion id of 0 means that the player has chosen none, and the configured default is used.
  return m_createParam.mainGunFashionID != 0 ? m_createParam.mainGunFashionID
                                             : Context().cfg->Param.GetIntParam(FuncIdDef::DefaultGunFashionID);
}

uint32_t BattlePlayer::GetHybridPlantLevelSum() const {
  uint32_t sum = 0;
  for (const BattleHybridPlantData& each : HybridPlantDatas) sum += each.PlantLevel;
  return sum;
}

// Starts the interval that CheckSecondKillCD measures.
void BattlePlayer::RecordSecondKillTime() { m_curSecondKillTime = Context().time; }

}  // namespace BattleCore
