/*
 * Reads the tables of levels, monsters and awards once and answers questions about them by
 * searching. It also carries the end of a level to the host: an end event leads to Report, and the
 * host's answer comes back to ShowResult, which opens the screen for victory or defeat. Between
 * the two, isWin and m_isAwaited remember what was reported and that an answer is due.
 */
#include "features/challenges/mini_game/level_manager.h"

#include <algorithm>
#include <utility>

#include "client/mini_games/mini_game_play.h"
#include "features/challenges/mini_game/config_table.h"
#include "features/challenges/mini_game/game.h"
#include "features/challenges/mini_game/game_logic.h"
#include "features/challenges/mini_game/result_ui.h"
#include "features/challenges/mini_game/ui_manager.h"

namespace MiniGame_10 {

void LevelManager::Init() {
  levels = ReadTable<LevelData>("LevelConfig");
  monsterCreatInfoDic = ReadTable<MonsterCreatConfig>("MonsterCreatConfig");
  for (const Ref<AwardConfig>& award : ReadTable<AwardConfig>("AwardConfig")) {
    // Items are looked up by their id, so a second row with the same one stops the start of the
    // game.
    if (!awardConfigDic.Add(award->itemId, award)) throw GameError(Format("two awards {0}", award->itemId));
  }
  Game::RegisterEvent<GameWinEvent, &LevelManager::StageWin>(this);
  Game::RegisterEvent<MonsterLimitEvent, &LevelManager::StageFail<MonsterLimitEvent>>(this);
  Game::RegisterEvent<BossLimitEvent, &LevelManager::StageFail<BossLimitEvent>>(this);
  // This delegate points to the manager itself; Game::End takes it back before the manager is
  // deleted.
  VqMiniGamePlay::Host().SetFinLevelResCB(Delegate<void()>::Of<&LevelManager::ShowResult>(this));
}

Ref<LevelData> LevelManager::GetLevelData(int32_t levelID) const {
  const auto found = std::ranges::find_if(levels, [=](const auto& level) { return level->LevelID == levelID; });
  return found == levels.end() ? nullptr : *found;
}

List<Ref<MonsterCreatConfig>> LevelManager::GetMonsterCreatConfig(int32_t levelId) const {
  List<Ref<MonsterCreatConfig>> groups;
  // The rows keep the order of the table, and a level without monsters gives an empty list.
  std::ranges::copy_if(monsterCreatInfoDic, std::back_inserter(groups),
                       [=](const auto& group) { return group->LevelID == levelId; });
  return groups;
}

Ref<MonsterCreatConfig> LevelManager::GetMonsterCreatConfig(int32_t creatId, int32_t levelId,
                                                            int32_t waveIndex) const {
  for (const Ref<MonsterCreatConfig>& group : GetMonsterCreatConfig(levelId)) {
    if (group->CreatID == creatId && group->WaveIndex == waveIndex) return group;
  }
  return nullptr;
}

int32_t LevelManager::GetChallengeCnt() const { return VqMiniGamePlay::Host().GetLeftChallengeCnt(kGameId); }

std::string LevelManager::GetQualityIcon(int32_t itemId) const {
  // The item has to be in the award table, as its entry is used unchecked. A quality of 3 gives
  // "award_quality_3".
  return "award_quality_" + std::to_string(awardConfigDic.Get(itemId)->quality);
}

// --- the end of a level

// The victory counts for the highest open level, as the list offers that one. If it was won before, the level that
// was fought counts.
void LevelManager::StageWin(const GameWinEvent&) {
  IMiniGamePlay& host = VqMiniGamePlay::Host();
  const int32_t open = host.GetMaxUnLockLevel(kGameId);
  const bool isNew = open != 0 && !host.IsLevelFinish(kGameId, open);
  // If 1005 is open and not yet won, 1005 is reported. If it has been won, the list offers 1006,
  // and currentLevel supplies that number. An open level of 0 means no progress, and currentLevel
  // counts too.
  m_wonLevel = isNew ? open : Game::Get<GameLogic>().currentLevel;
  Report(m_wonLevel, true);
}

void LevelManager::Report(int32_t level, bool hasWon) {
  isWin = hasWon;
  // Set before the request, so that the flag is up whenever the answer arrives.
  m_isAwaited = true;
  VqMiniGamePlay::Host().ReqFinLevel(kGameId, level, hasWon);
}

// After a lost connection the answer may come when the player fights again, or has left the game and come back.
void LevelManager::ShowResult() {
  // The exchange comes first, so an answer uses up the flag even when a running fight keeps its
  // screen from opening. A new LevelManager awaits nothing and ignores answers to earlier reports.
  if (!std::exchange(m_isAwaited, false) || Game::Get<GameLogic>().IsInBattle) return;
  isWin ? Game::Get<UIManager>().ShowUI<SuccessUI>() : Game::Get<UIManager>().ShowUI<FailedUI>();
}

}  // namespace MiniGame_10
