#include "tools/stand_in_server/after_battle.h"

#include <algorithm>

#include "proto/battle_player.h"
#include "proto/battle_request.h"
#include "proto/battle_run.h"
#include "proto/item_use.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {
namespace {

void RaiseLevel(GameServer& server) {
  constexpr uint32_t kGold = 2, kDiamonds = 3, kGoods = 1, kLevelUp = 2;
  const uint16_t level = ++server.AskingPlayer().Level;
  server.TellRole();
  Tell<net::CSBootyNotifyRes>(server, [&](auto& notify) {
    notify.GetBootyType = kLevelUp;
    AddReward(*notify.BootyList, kGold, 0, level * 100u);
    AddReward(*notify.BootyList, kDiamonds, 0, 10);
    AddReward(*notify.BootyList, kGoods, 3001, 5);
    GiveRewards(server, *notify.BootyList);
  });
}

// The strongest ones come along to the next chapter.
void KeepPlants(GameServer& server, const net::CSBattlePlayerRunData& end) {
  constexpr uint8_t kPlant = 1;
  constexpr int32_t kMost = 2;
  if (end.GridPlantCnt == 0) return;
  server.AskingPlayer().KeptPlants.clear();
  Tell<net::CSNotifyBattleAfterData>(server, [&](auto& notify) {
    std::vector<Ref<net::CSBattleGridPlantData>> plants;
    for (; notify.GridPlantCnt < end.GridPlantCnt; ++notify.GridPlantCnt) {
      plants.push_back(notify.GridPlantList[notify.GridPlantCnt]);
      end.GridPlantList[notify.GridPlantCnt]->CopyTo(plants.back());
      plants.back()->ItemType = kPlant;
    }
    std::ranges::stable_sort(plants, std::greater(), [](const auto& plant) { return plant->MergeLv; });
    for (; notify.SavePlantCount < std::min(end.GridPlantCnt, kMost); ++notify.SavePlantCount) {
      net::CSSavePlantEntry& kept = *notify.SavePlantList[notify.SavePlantCount];
      kept.ItemType = kPlant;
      kept.ItemID = plants[static_cast<size_t>(notify.SavePlantCount)]->ItemID;
      kept.MergeLv = plants[static_cast<size_t>(notify.SavePlantCount)]->MergeLv;
      server.AskingPlayer().KeptPlants.push_back({kPlant, kept.ItemID, kept.MergeLv});
    }
  });
}

}  // namespace

void RewardWin(GameServer& server, const net::CSBattlePlayerRunData& end, bool keepsPlants) {
  RaiseLevel(server);
  if (keepsPlants) KeepPlants(server, end);
}

void Page_after_battle(GameServer& server) {
  server.Gm("levelup", [&server](const GmWords&) {  // with its reward
    RaiseLevel(server);
    return "";
  });
}

}  // namespace stand_in
