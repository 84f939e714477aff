// Battles, for pages that strengthen whoever fights, and for those that begin one. The page "battles" plays them.
#pragma once

#include <functional>
#include <map>
#include <vector>

#include "tools/stand_in_server/game_server.h"

namespace net {
struct CSBattlePlayerBaseData;
}

namespace stand_in {

constexpr int32_t kBattleVersion = 3;  // of the battle's rules, as the sample tables have it

// What a player brings beside his line-up, such as spells: pages add what they know.
void AddToBattle(GameServer& server, std::function<void(net::CSBattlePlayerBaseData&)> source);
// As if the player who is asking had begun this chapter himself.
void StartBattle(GameServer& server, int32_t chapter);
bool IsFighting(GameServer& server);  // the player who is asking

// A player's plants and pets, and where they fight: player.Of<Fighters>().
struct Fighters {
  struct Grown {
    int32_t Level = 1, Star = 0;
  };
  std::map<int32_t, Grown> Plants{};     // all but hybrids
  std::map<int32_t, int32_t> Hybrids{};  // their levels
  std::map<uint32_t, Grown> Pets{{1, {4, 1}}};

  // By kinds of battles (PlantFightPlanConfig).
  std::map<uint8_t, std::vector<int32_t>> LineUps{};
  std::map<uint8_t, std::map<uint8_t, uint32_t>> PetsInSlots{{1, {{1, 1}}}};
  std::map<int32_t, int32_t> AgainstBoss{};  // hybrids on the league's board, with their cells

  // Whom the player has chosen for that tower, or all that he owns of its element.
  std::vector<int32_t> Climbers(uint8_t towerPlan) const;
  // A plant or pet that the player doesn't own counts as a new one. Plants: also hybrids.
  Grown GrownPlant(int32_t id) const;
  Grown GrownPet(uint32_t id) const;
  uint32_t StrengthOf(int32_t plant) const;  // for its card and for line-ups
};

constexpr uint8_t kPlans = 13;  // kinds of battles, each with a line-up of its own
constexpr uint8_t kFirstTowerPlan = 5, kLastTowerPlan = 9, kStarsPlan = 10;
// The element (SkillMagicType) whose plants alone may climb that tower. 0: it is the plan of something else.
uint32_t ElementOfTower(uint8_t plan);
// The line-up for a kind of battle. Where the player has never chosen one, that of the first kind fights; but not
// in a tower, which takes plants of a single element.
template <class Plans>
typename Plans::mapped_type ChosenFor(const Plans& plans, uint8_t plan) {
  const bool isTower = plan >= kFirstTowerPlan && plan <= kLastTowerPlan;
  const auto chosen = plans.find(plan), first = plans.find(1);
  if (chosen != plans.end()) return chosen->second;
  return isTower || first == plans.end() ? typename Plans::mapped_type{} : first->second;
}

// What a player and his own have done to the others, in the words of a result or of a duel's report. `own`: how
// far his own have grown.
void FillStats(auto& stats, const auto& player, const Fighters& own) {
  stats.StatData->TotalDamage = player.TotalDamage;
  stats.StatData->TotalHp = player.TotalHp;
  stats.StatData->TotalMaxHp = player.TotalMaxHp;
  stats.StatData->LeftTime = player.LeftTime;
  stats.PlayerEntityData->DamageCnt = player.PlayerEntityRunData->DamageCnt;
  stats.PlayerEntityData->DamageDataList = player.PlayerEntityRunData->DamageDataList;
  for (int32_t i = 0; i < player.PlantRunDataCnt; ++i) {
    const auto& plant = *player.PlantRunDataList[static_cast<size_t>(i)];
    auto& told = *stats.PlantShowData[static_cast<size_t>(stats.PlantCount++)];
    told.PlantID = plant.PlantID;
    const Fighters::Grown grown = own.GrownPlant(plant.PlantID);
    told.PlantLv = grown.Level;
    told.PlantStar = grown.Star;
    told.DamageCnt = plant.DamageCnt;
    told.DamageDataList = plant.DamageDataList;
  }
  for (int32_t i = 0; i < player.PetRunDataCnt; ++i) {
    const auto& pet = *player.PetRunDataList[static_cast<size_t>(i)];
    auto& told = *stats.PetEntryList[static_cast<size_t>(stats.PetEntryCnt++)];
    const Fighters::Grown grown = own.GrownPet(static_cast<uint32_t>(pet.PetID));
    told.PetID = pet.PetID;
    told.PetLv = grown.Level;
    told.PetStar = grown.Star;
    told.DamageCnt = pet.DamageCnt;
    told.DamageDataList = pet.DamageDataList;
  }
}

}  // namespace stand_in
