#include "features/battle/hud/stat_data.h"

#include <algorithm>

#include "battle/player/battle_pet_entity_mgr.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_entity_mgr.h"
#include "battle/player/player_view.h"
#include "battle/record/run_data.h"
#include "client/battle/control/battle_sys.h"
#include "config/rows/pet.h"
#include "core/log/vq_logger.h"
#include "game/player/current_player.h"
#include "game/tables/pet_config_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "proto/role.h"
#include "ui/plant_item/comm_head_item.h"

using BattleCore::ActorEntityType;
using BattleCore::BattlePlayer;

namespace {
constexpr int32_t kBoss = 3;  // a MonsterType

DamageShare Share(const List<BattleCore::MonsterDamageData>& damages) {
  return {.boss = GetMonsterTypeDamage(damages, kBoss), .other = GetExceptBossDamage(damages)};
}
}  // namespace

BattlePlayer* BattleUIStatData::CurBattlePlayer() const { return ShownBattle().GetPlayerById(m_roleId); }

void BattleUIStatData::Refresh(uint64_t roleId) {
  m_roleId = roleId != 0 ? roleId : CurPlayer() ? CurPlayer()->roleid : 0;
  m_actors.clear();
  const BattlePlayer* player = CurBattlePlayer();
  if (!player) return;
  for (const BattleCore::BattleBasePetData& pet : player->CreateParam().BasePetData)
    Add(pet.PetId, ActorEntityType::ePet);
  for (int32_t plant : player->m_plantMgr->GetAllShowPlantID()) {
    Add(static_cast<uint32_t>(plant), ActorEntityType::ePlant);
  }
}

void BattleUIStatData::Add(uint32_t id, ActorEntityType type) {
  const auto isSame = [id](const BattleActorData& actor) { return actor.Id == id; };
  if (std::any_of(m_actors.begin(), m_actors.end(), isSame)) {
    return VqLogger::EditorFatal("BattleActor ID重复! ID:{0}, EntityType：{1}", id, type);
  }
  m_actors.push_back({type, id});
}

void BattleUIStatData::ReCalcAllTotalDamage() {
  const BattlePlayer* player = CurBattlePlayer();
  if (!player) return;
  m_totalDamage = GetCurAllDamage(*player);
  m_bossDamage = GetMonsterTypeDamage(*player, kBoss);
}

void BattleUIStatData::SortActorByDamage() {
  if (const BattlePlayer* player = CurBattlePlayer()) {
    for (BattleActorData& actor : m_actors) {
      actor.TotalDamage = DamageOf(*player, actor).Total();
    }
  }
  std::sort(m_actors.begin(), m_actors.end(), [](const BattleActorData& a, const BattleActorData& b) {
    return a.TotalDamage != b.TotalDamage ? a.TotalDamage > b.TotalDamage : a.Id > b.Id;
  });
}

DamageShare DamageOfHero(const BattlePlayer& player) {
  return Share(player.m_playerEntityMgr->GetPlayerRunData().DamageDataList);
}

DamageShare DamageOf(const BattlePlayer& player, const BattleActorData& actor) {
  if (actor.EntityType == ActorEntityType::ePet) {
    const BattleCore::PetRunData* pet = player.m_petEntityMgr->GetPetRunData(actor.Id);
    return pet ? Share(pet->DamageDataList) : DamageShare();
  }
  const BattleCore::PlantRunData* plant = player.m_plantMgr->GetPlantRunData(static_cast<int32_t>(actor.Id));
  return plant ? Share(plant->DamageDataList) : DamageShare();
}

void ShowHeroHead(CommHeadItem& head, uint64_t roleId) {
  const BattleDataMgr& data = BattleSys::Instance().DataMgr;
  const Ref<net::CSRoleBaseShowData> role = data.GetMiniRoleBaseShowData(data.GetPlayerIdxByRoleId(roleId));
  if (role) head.RefreshPlayerData(*role);
}

void ShowActorHead(CommHeadItem& head, const BattleActorData& actor) {
  if (actor.EntityType == ActorEntityType::ePet) {
    head.RefreshPetData(actor.Id, 0, 0);
  } else {
    head.RefreshPlantData(static_cast<int32_t>(actor.Id), 0u);
  }
  head.SetLvActive(false);
}

std::string NameOf(const BattleActorData& actor) {
  if (actor.EntityType == ActorEntityType::ePet) {
    const auto pet = PetTables().GetPetBaseCfg(actor.Id);
    return pet ? pet->PetName : "";
  }
  const auto plant = PlantTables().GetPlantConfig(static_cast<int32_t>(actor.Id));
  return plant ? plant->Name : "";
}
