// The damage of a player's hero, plants and pets, as it was when somebody asked. It belongs to the battle that
// runs then: Refresh it for each stage.
#pragma once

#include <string>
#include <vector>

#include "battle/actor/actor_types.h"
#include "client/battle/control/battle_result_data_mgr.h"

struct CommHeadItem;
namespace BattleCore {
class BattlePlayer;
}

struct BattleActorData {
  BattleCore::ActorEntityType EntityType;  // a pet or a plant
  uint32_t Id = 0;
  int64_t TotalDamage = 0;
};

class BattleUIStatData {
 public:
  // Pets first, then plants. `roleId` 0: those of the player here. Empty without a battle.
  void Refresh(uint64_t roleId);
  void ReCalcAllTotalDamage();
  // The most first; of equals the larger id.
  void SortActorByDamage();

  const std::vector<BattleActorData>& ActorDataList() const { return m_actors; }
  int64_t GetTotalDamage() const { return m_totalDamage; }
  int64_t GetTotalBossDamage() const { return m_bossDamage; }
  int64_t GetTotalExceptBossDamage() const { return m_totalDamage - m_bossDamage; }

  uint64_t RoleId() const { return m_roleId; }
  // Null without a battle.
  BattleCore::BattlePlayer* CurBattlePlayer() const;

 private:
  void Add(uint32_t id, BattleCore::ActorEntityType type);

  uint64_t m_roleId = 0;
  std::vector<BattleActorData> m_actors;
  int64_t m_totalDamage = 0, m_bossDamage = 0;
};

DamageShare DamageOfHero(const BattleCore::BattlePlayer& player);
DamageShare DamageOf(const BattleCore::BattlePlayer& player, const BattleActorData& actor);

// The head of a hero, plant or pet, without its level; and its name.
void ShowHeroHead(CommHeadItem& head, uint64_t roleId);
void ShowActorHead(CommHeadItem& head, const BattleActorData& actor);
std::string NameOf(const BattleActorData& actor);
