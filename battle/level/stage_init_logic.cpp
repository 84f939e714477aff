/*
 * Puts each player's items and plants on the board, applies the level's start events to every
 * player and hands over to the real-time stage. OnStart looks the events up and changes stage at
 * once if there are none. Otherwise OnUpdate sends the start effect, if one is wanted, before the
 * events are applied. m_startLevelEventID ties the steps together: it stays non-zero while events
 * are pending.
 */
#include "battle/level/stage_init_logic.h"

#include "base/text.h"
#include "battle/board/battle_map_grid_mgr.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/config/battle_config_mgr.h"
#include "battle/config/build_config_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/level.h"
#include "battle/config/param_config_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_manager.h"
#include "battle/player/random_build_ctrl.h"

namespace BattleCore {

// Whether the player begins the chapter, and brings no items from an earlier stage.
bool BattleStageInitLogic::IsFreshStart(const BattlePlayer& player) const {
  return Logic().CurIsFirstStage() && player.CreateParam().AwitingItemDatas.empty();
}

void BattleStageInitLogic::OnEnter() {
  for (BattlePlayer* player : Context().playerMgr->Players()) {
    // Both conditions must hold to skip this: a player in the first stage who does have awaiting
    // item data still gets those items.
    if (!IsFreshStart(*player)) player->m_mergeMgr->InitItemInAwaiting();
    player->m_plantMgr->InitPlantOnMapGrid();
    player->m_plantMgr->InitFightPlanPlantOnMapGrid();
    // This comes last, so the grid state is triggered with the plants of both calls above in
    // place.
    player->m_mapGridMgr->StartMergeBeforeTriggerGridState();
  }
}

void BattleStageInitLogic::OnStart() {
  m_startLevelEventID = Logic().GetLevelBaseCfg()->StartLevelEventID;
  const auto& events = Context().cfg->Battle.GetLevelEventConfig(m_startLevelEventID);
  // An id without rows is treated like no event. Clearing the id keeps OnUpdate from running
  // events.
  if (m_startLevelEventID == 0 || events.Empty()) {
    m_startLevelEventID = 0;
    m_owner.ChangeStage(BattleGamePlayStage::RealTimeStage, true);
    return;
  }
  // The Empty() check above makes events[0] valid. This first row alone decides whether effects
  // are shown.
  m_bStartLevelEff = events[0]->EventParam[1] > 0;
}

void BattleStageInitLogic::OnUpdate() {
  if (m_bStartLevelEff) {
    PlayStartEffect();
  } else if (m_startLevelEventID != 0) {
    return RunStartEvents();
  }
  if (m_enterStageTime <= FP::Zero) return;
  m_enterStageTime -= Context().deltaTime;
  if (m_enterStageTime <= FP::Zero) RunStartEvents();
}

void BattleStageInitLogic::PlayStartEffect() {
  // Cleared first, so the effects are sent once. Each row with a positive EventParam[1] then sends
  // its own.
  m_bStartLevelEff = false;
  for (const auto* event : Context().cfg->Battle.GetLevelEventConfig(m_startLevelEventID)) {
    if (event->EventParam[1] <= 0) continue;
    m_enterStageTime = Context().cfg->Param.GetFloatParam(FuncIdDef::StartLevelPlayEffectTime);
    Logic().SendVisualEvent(EntityVisualEvent::PLAY_START_LEVEL_EVENT_EFFECT, event->EventParam[1],
                            Queueing::Merge);
  }
}

void BattleStageInitLogic::RunStartEvents() {
  for (BattlePlayer* player : Context().playerMgr->Players()) {
    for (const auto* event : Context().cfg->Battle.GetLevelEventConfig(m_startLevelEventID)) {
      RunStartEvent(*player, *event);
    }
  }
  // The loops above still read the id, so it is cleared only after the last player has had every
  // event.
  m_startLevelEventID = 0;
  m_owner.ChangeStage(BattleGamePlayStage::RealTimeStage, true);
}

void BattleStageInitLogic::RunStartEvent(BattlePlayer& player, const LevelEventConfig& event) {
  switch (event.EventType) {
    case 1: player.m_randomBuildCtrl->SelectBuild(event.EventParam[0], true); break;
    case 2:
      // Grids are frozen only for a player whose ReliveNum is still below MaxReliveNum.
      if (player.ReliveNum >= player.MaxReliveNum || event.EventParam[0] != 1) break;
      // The string lists grid indexes: "3|7" freezes grids 3 and 7. A part that can't be parsed is
      // skipped.
      for (std::string_view part : Split(event.EventStrParam, '|')) {
        int32_t gridIdx = 0;
        if (ParseNumber(part, gridIdx)) player.m_mapGridMgr->FreezeGrid(gridIdx, event.EventParam[2]);
      }
      break;
    case 3:
      // The event names a fetter, and the build comes from its row. An unknown fetter gives
      // nothing.
      if (const auto* fetter = Context().cfg->BuildFetter.GetBuildFetterCfg(event.EventParam[0])) {
        player.m_randomBuildCtrl->SelectBuild(fetter->FetterBuildID, true);
      }
      break;
    default: break;
  }
}

}  // namespace BattleCore
