#include "client/battle/control/battle_result_data_mgr.h"

#include "proto/battle_run.h"
#include "proto/chapter_result.h"
#include "proto/role.h"

using Result = Ref<net::CSNotifyFinChapter>;

Ref<net::CSFinChapterData> BattleResultDataMgr::FindPlayer(uint64_t roleId, const Result& backup) const {
  const Result& result = m_latestFinData ? m_latestFinData : backup;
  if (!result) return nullptr;
  for (int32_t i = 0; i < result->PlayerCount && i < result->PlayerStatDataList.Max(); ++i) {
    if (result->PlayerStatDataList[i]->PlayerShowData->RoleID == roleId) return result->PlayerStatDataList[i];
  }
  return nullptr;
}

// The sums in the server's message count. If one of them is missing, the damage of all actors is added up.
DamageShare BattleResultDataMgr::CalcSpecPlayerDamage(uint64_t roleId, const Result& backup) const {
  const Ref<net::CSFinChapterData> player = FindPlayer(roleId, backup);
  if (!player) return {};
  DamageShare damage{player->StatData->BossTotalDamage, player->StatData->MonsterTotalDamage};
  if (damage.boss > 0 && damage.other > 0) return damage;
  const auto add = [&](const auto& entry) {
    const DamageShare done = DamageOf(entry);
    damage.boss += done.boss;
    damage.other += done.other;
  };
  add(*player->PlayerEntityData);
  for (int32_t i = 0; i < player->PlantCount && i < player->PlantShowData.Max(); ++i)
    add(*player->PlantShowData[i]);
  for (int32_t i = 0; i < player->PetEntryCnt && i < player->PetEntryList.Max(); ++i)
    add(*player->PetEntryList[i]);
  return damage;
}

int64_t BattleResultDataMgr::CalcSpecPlayerTotalDamage(uint64_t roleId, const Result& backup) const {
  const Ref<net::CSFinChapterData> player = FindPlayer(roleId, backup);
  if (player && player->StatData->TotalDamage > 0) return player->StatData->TotalDamage;
  return CalcSpecPlayerDamage(roleId, backup).Total();
}

int64_t BattleResultDataMgr::CalcAllPlayerTotalDamage(const Result& backup) const {
  const Result& result = backup ? backup : m_latestFinData;
  int64_t sum = 0;
  for (int32_t i = 0; result && i < result->PlayerCount && i < result->PlayerStatDataList.Max(); ++i) {
    sum += CalcSpecPlayerTotalDamage(result->PlayerStatDataList[i]->PlayerShowData->RoleID, backup);
  }
  return sum;
}

int64_t BattleResultDataMgr::GetPlayerInsideActorDmg(uint64_t roleId) const {
  const Ref<net::CSFinChapterData> player = FindPlayer(roleId, nullptr);
  return player ? CalcDamage(*player->PlayerEntityData) : 0;
}

BattleResultDataMgr::MvpPlant BattleResultDataMgr::GetSpecPlayerMvpPlant(uint64_t roleId) const {
  MvpPlant best;
  const Ref<net::CSFinChapterData> player = FindPlayer(roleId, nullptr);
  for (int32_t i = 0; player && i < player->PlantCount && i < player->PlantShowData.Max(); ++i) {
    const net::CSFinChapterPlantData& plant = *player->PlantShowData[i];
    if (CalcDamage(plant) >= best.damage) best = {plant.PlantID, CalcDamage(plant)};
  }
  return best;
}
