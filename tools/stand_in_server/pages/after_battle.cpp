#include "tools/stand_in_server/after_battle.h"

#include <algorithm>

#include "config/rows/plant.h"
#include "config/rows/player_level.h"
#include "game/tables/plant_config_mgr.h"
#include "proto/battle_player.h"
#include "proto/battle_request.h"
#include "proto/battle_run.h"
#include "proto/item_use.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/privileges.h"

namespace stand_in {
namespace {

// One message tells what all these levels bring: until the player sees it, the game keeps only the last one.
void RaiseLevel(GameServer& server, uint32_t levels) {
  constexpr uint32_t kLevelUp = 2;
  uint32_t gold = 0;
  for (uint32_t i = 0; i < levels; ++i) gold += ++server.AskingPlayer().Level * 100u;
  server.TellRole();
  Tell<net::CSBootyNotifyRes>(server, [&](auto& notify) {
    notify.GetBootyType = kLevelUp;
    AddReward(*notify.BootyList, kGold, 0, gold);
    AddReward(*notify.BootyList, kDiamonds, 0, levels * 10);
    AddReward(*notify.BootyList, kItem, 3001, levels * 5);
    GiveRewards(server, *notify.BootyList);
  });
}

bool HasGreatCard(const GameServer& server) {
  return PrivilegeOf(server, kQuickTours) != 0;  // which no other card brings
}

// The battle drops all others.
bool Brings(const net::CSBattlePlayerBaseData& fighter, int32_t plant) {
  const auto isIn = [=](const auto& plants, int64_t count) {
    for (size_t i = 0; i < static_cast<size_t>(count); ++i) {
      if (plants[i]->PlantId == static_cast<uint32_t>(plant)) return true;
    }
    return false;
  };
  return isIn(fighter.PlantData->PlantList, fighter.PlantData->PlantCnt) ||
         isIn(fighter.HybridPlantList, fighter.HybridPlantCnt);
}

}  // namespace

void KeepPlants(GameServer& server, const net::CSBattlePlayerRunData& end) {
  constexpr uint8_t kPlant = 1;
  constexpr int32_t kMost = 2;
  if (end.GridPlantCnt == 0) return;
  const bool hasCard = HasGreatCard(server);
  std::vector<KeptPlant>& all = server.AskingPlayer().Of<KeptPlants>().All;
  std::erase_if(all, [=](const KeptPlant& kept) { return kept.NeedsCard && !hasCard; });
  Tell<net::CSNotifyBattleAfterData>(server, [&](auto& notify) {
    std::vector<Ref<net::CSBattleGridPlantData>> plants;
    for (; notify.GridPlantCnt < end.GridPlantCnt; ++notify.GridPlantCnt) {
      plants.push_back(notify.GridPlantList[notify.GridPlantCnt]);
      end.GridPlantList[notify.GridPlantCnt]->CopyTo(plants.back());
      plants.back()->ItemType = kPlant;
    }
    // Little suns and universal plants come only by a battle's skills: nobody brings them into a chapter.
    std::erase_if(plants,
                  [](const auto& plant) { return PlantTables().GetPlantConfig(plant->ItemID)->NotNeedPick != 0; });
    std::ranges::stable_sort(plants, std::greater(), [](const auto& plant) { return plant->MergeLv; });
    for (; notify.SavePlantCount < std::min(static_cast<int32_t>(plants.size()), kMost); ++notify.SavePlantCount) {
      const int32_t place = notify.SavePlantCount;
      net::CSSavePlantEntry& kept = *notify.SavePlantList[place];
      kept.ItemType = kPlant;
      kept.ItemID = plants[static_cast<size_t>(place)]->ItemID;
      kept.MergeLv = plants[static_cast<size_t>(place)]->MergeLv;
      all.insert(all.begin() + place, {kPlant, kept.ItemID, kept.MergeLv, place > 0 && !hasCard});
    }
  });
}

void BringKeptPlants(GameServer& server, net::CSBattlePlayerBaseData& fighter) {
  constexpr int32_t kMost = 2;
  const bool hasCard = HasGreatCard(server);
  for (KeptPlant& kept : server.AskingPlayer().Of<KeptPlants>().All) {
    const bool isHis = hasCard || !kept.NeedsCard;
    kept.IsFighting = isHis && fighter.SavePlantCnt < kMost && Brings(fighter, kept.Item);
    if (!kept.IsFighting) continue;
    net::CSBattleSavePlantEntry& entry = *fighter.SavePlantList[fighter.SavePlantCnt++];
    entry.ItemType = kept.Type;
    entry.ItemID = kept.Item;
    entry.MergeLv = kept.MergeLv;
  }
}

void UseUpKeptPlants(GameServer& server) {
  std::erase_if(server.AskingPlayer().Of<KeptPlants>().All, [](const KeptPlant& kept) { return kept.IsFighting; });
}

uint32_t ExperienceOf(uint32_t level) {
  const auto row = LevelRow(level);
  return row && LevelRow(level + 1) ? row->Exp : 0;
}

void GrowUp(GameServer& server) {
  GameServer::Role& role = server.AskingPlayer();
  uint32_t levels = 0;
  for (uint32_t needed = ExperienceOf(role.Level); needed != 0 && role.Money[kExperience] >= needed;
       needed = ExperienceOf(role.Level + levels)) {
    role.Money[kExperience] -= needed;
    ++levels;
  }
  if (levels > 0) RaiseLevel(server, levels);
}

void Page_after_battle(GameServer& server) {
  server.Gm("level", [&server](const GmWords& words) {
    server.AskingPlayer().Level = static_cast<uint16_t>(NumberIn(words, 0));
    server.TellRole();
  });
  server.Gm("levelup", [&server](const GmWords&) {  // with its reward
    RaiseLevel(server, 1);
  });
}

}  // namespace stand_in
