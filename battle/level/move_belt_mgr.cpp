/*
 * Gathers frame time and asks the first player's board for one free item whenever a full interval
 * has passed. OnGameplayStart sets how far the first interval has already run.
 */
#include "battle/level/move_belt_mgr.h"

#include "battle/board/battle_merge_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_manager.h"

namespace BattleCore {

BattleMergeMgr* MoveBeltMgr::Board() const {
  const auto& players = m_ownLogic.Context().playerMgr->Players();
  return players.Empty() ? nullptr : players[0]->m_mergeMgr.get();
}

// The first item comes at once, unless items are waiting already.
void MoveBeltMgr::OnGameplayStart() {
  if (!m_ownLogic.CurIsFirstStage() || !Board()) return;
  // With nothing waiting the timer starts full. With three items waiting it starts at minus two
  // intervals, so the next item takes three.
  m_curTime = m_param.MoveBeltIntervalTime * (1 - Board()->AllAwitingItemDatas().Count());
}

void MoveBeltMgr::OnUpdate() {
  BattleMergeMgr* board = Board();
  if (!board || board->AllAwitingItemDatas().Count() >= m_param.MoveBeltMaxItemCnt) {
    // A full belt holds the timer at 0, so a freed place is filled only after a whole interval.
    m_curTime = FP::Zero;
    return;
  }
  m_curTime += m_ownLogic.Context().deltaTime;
  if (m_curTime < m_param.MoveBeltIntervalTime) return;
  m_curTime = FP::Zero;
  board->GenNextItemGrop({.isFree = true, .clears = false, .randomNum = 1, .isExtraRandInNum = true});
}

}  // namespace BattleCore
