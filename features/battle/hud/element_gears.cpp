#include "features/battle/hud/element_gears.h"

#include "battle/frame/battle_context.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_manager.h"
#include "battle/player/player_view.h"
#include "client/battle/control/battle_sys.h"
#include "client/battle/core/battle_fetters.h"
#include "config/rows/challenge.h"
#include "config/rows/plant.h"
#include "config/rows/team_hell.h"
#include "game/tables/challenge_config_managers.h"
#include "game/tables/plant_config_mgr.h"

using BattleCore::BattlePlayer;
using BattleCore::IdSet;
using BattleCore::OrderedList;

ElementOfChapter GetElementOfChapter() {
  const auto chapter = BattleSys::Instance().DataMgr.ChapterCfg;
  const int32_t id = chapter ? chapter->ChapterID : 0;
  switch (BattleSys::Instance().DataMgr.ChapterType()) {
    case ResDef::ChapterType::CHAPTER_TYPE_TEAM_HELL: {
      const auto cycle = TeamHellConfigMgr::Instance().GetCycleConfig(static_cast<uint32_t>(id));
      return {.element = cycle ? static_cast<int32_t>(cycle->MagicType) : 0, .countsFriends = true};
    }
    case ResDef::ChapterType::CHAPTER_TYPE_CROSS_WORLD_BOSS: {
      const auto boss = CrossWorldBossConfigMgr::Instance().GetCrossWorldBossCfg(static_cast<uint32_t>(id));
      return {.element = boss ? static_cast<int32_t>(boss->MagicType) : 0};
    }
    default: break;
  }
  const BattlePlayer* player = ShownBattle().GetCurBattlePlayer();
  const int32_t first = player ? GetFirstBasePlantId(*player) : 0;
  const auto row = first != 0 ? PlantTables().GetPlantConfig(first) : nullptr;
  return {.element = row ? static_cast<int32_t>(row->MagicType) : 0};
}

OrderedList<int32_t> PlantsOfLineUp(const BattlePlayer& player, const ElementOfChapter& which) {
  const auto element = static_cast<uint32_t>(which.element);
  if (which.countsFriends) {
    return player.Context().playerMgr->GetSameSidePlayerAllStartPlantID(player.Side(), element);
  }
  OrderedList<int32_t> ids;
  player.m_plantMgr->GetAllStartPlantID(ids, element);
  return ids;
}

IdSet PlantsOnBoard(const BattlePlayer& player, const ElementOfChapter& which) {
  const auto element = static_cast<uint32_t>(which.element);
  IdSet ids;
  if (which.countsFriends) {
    player.Context().playerMgr->GetSameSidePlayerGridPlantID(player.Side(), ids, element);
  } else {
    player.m_plantMgr->GetAllGridPlantID(ids, element);
  }
  return ids;
}

int32_t GearReached(int32_t count) {
  int32_t reached = -1;
  for (const auto& row : GetCurBattleFetterBuffShowCfgs()) {
    if (row->Gear > count) break;
    ++reached;
  }
  return reached;
}
