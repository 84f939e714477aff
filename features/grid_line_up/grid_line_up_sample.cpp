/*
 * Opens the duel line-up on the plan held by the challenge data and succeeds if the window is open
 * at once.
 */
#include "client/duel/pvp_challenge_data_mgr.h"
#include "game/event/IPvpUI.h"
#include "game/event/game_event.h"
#include "program/window_samples.h"

static const WindowSample kDuel("PvpDuelEmbattleUI", [](SamplePlayer& player) {
  GameEvent::Get<IPvpUI>().ShowPvpEmbattleUI(PvpChallengeDataMgr::Instance().FightPlanData);
  return player.IsOpen("PvpDuelEmbattleUI");
});
