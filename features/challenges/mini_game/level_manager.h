// The levels with their monsters and rewards, how often the player may still play today, and how a level ended.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "features/challenges/mini_game/game_events.h"
#include "features/challenges/mini_game/level_data.h"

namespace MiniGame_10 {

class LevelManager {
 public:
  void Init();

  // None when there is no such level.
  Ref<LevelData> GetLevelData(int32_t levelID) const;
  // The monsters of a level; of those with one number and wave the first row counts.
  List<Ref<MonsterCreatConfig>> GetMonsterCreatConfig(int32_t levelId) const;
  Ref<MonsterCreatConfig> GetMonsterCreatConfig(int32_t creatId, int32_t levelId, int32_t waveIndex) const;

  int32_t GetChallengeCnt() const;
  bool canChanllenge() const { return GetChallengeCnt() > 0; }
  // The level that was won last; 0: none.
  int32_t WonLevel() const { return m_wonLevel; }

  // Names of pictures.
  static std::string GetAwardIcon(int32_t itemId) { return "award_" + std::to_string(itemId); }
  std::string GetQualityIcon(int32_t itemId) const;

 private:
  void StageWin(const GameWinEvent&);
  template <class T>
  void StageFail(const T&) {
    Report(0, false);
  }
  void Report(int32_t level, bool hasWon);
  void ShowResult();

  List<Ref<LevelData>> levels;
  List<Ref<MonsterCreatConfig>> monsterCreatInfoDic;
  Dict<int32_t, Ref<AwardConfig>> awardConfigDic;
  bool isWin = false;        // what was reported last
  bool m_isAwaited = false;  // the server's answer to that report
  int32_t m_wonLevel = 0;
};

}  // namespace MiniGame_10
