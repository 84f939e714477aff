/*
 * Computes figures about a player on demand by asking the player's managers and the actors on the
 * player's side. Nothing is cached, so a result is right only for the moment of the call. Damage
 * is added up over three managers, which must agree between the total and the total by monster
 * type.
 */
#include "battle/player/player_view.h"

#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/player/battle_pet_entity_mgr.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/battle_star_mission_mgr.h"
#include "battle/player/gp_skill_temp_data.h"
#include "battle/player/player_entity_mgr.h"

namespace BattleCore {

// The perk begins with one frame more than its time, which is not shown.
InfiniteSun GetGPSkillInfiniteSunCDTime(const BattlePlayer& player) {
  const GPSkillTempData& perks = *player.m_GPSkillTempData;
  const FP left = perks.m_infiniteSunCurTime;
  // With 5 seconds left and a frame of 0.1, 4.9 is returned. The mark -1 passes unchanged, and
  // other values that aren't positive become 0.
  const FP shown = left > FP::Zero ? left - player.Context().deltaTime : left == FP(-1) ? left : FP::Zero;
  return {perks.m_isHasInfiniteSunEffect, shown};
}

SideHp GetPvpHPData(const BattlePlayer& player) {
  SideHp sum;
  for (const ActorEntity* actor : player.Context().actorMgr->GetAllActorsBySide(player.Side())) {
    const ActorEntityType type = actor->ActorType();
    // Skipped for both sums, so that hp and maxHp cover the same actors.
    if (type == ActorEntityType::eMonster || type == ActorEntityType::eAoShu) continue;
    sum.hp += actor->Data->Hp();
    sum.maxHp += actor->Data->MaxHp();
  }
  return sum;
}

int64_t GetCurAllDamage(const BattlePlayer& player) {
  return player.m_plantMgr->GetCurAllDamage() + player.m_playerEntityMgr->GetCurAllDamage() +
         player.m_petEntityMgr->GetCurAllDamage();
}

int64_t GetMonsterTypeDamage(const BattlePlayer& player, int32_t type) {
  return player.m_plantMgr->GetMonsterTypeDamage(type) + player.m_petEntityMgr->GetMonsterTypeDamage(type) +
         GetMonsterTypeDamage(player.m_playerEntityMgr->GetPlayerRunData().DamageDataList, type);
}

int32_t GetFirstBasePlantId(const BattlePlayer& player) {
  const List<BattleBasePlantData>& plants = player.m_plantMgr->GetAllPickPlantBaseData();
  return plants.empty() ? 0 : plants.front().PlantId;
}

int32_t GetReRandSkillCnt(const BattlePlayer& player, int32_t key) {
  // No record for the key counts as zero draws.
  const BattleFreqLimitData* count = player.GetFreqLimitData(static_cast<BattleParamFuncIdDef>(key));
  return count ? count->val : 0;
}

const StarMissionData* GetStarMission(const BattlePlayer& player, int32_t type, size_t index) {
  const List<StarMissionData>& missions = player.m_starMissionDataMgr->StarMissionList();
  // The index is checked before the element is read. The pointer leads into the manager's own
  // list, so it shouldn't be kept across changes to that list.
  return index < missions.size() && missions[index].starType == type ? &missions[index] : nullptr;
}

}  // namespace BattleCore
