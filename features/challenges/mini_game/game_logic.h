// One level from its beginning to its end: the time to get ready, the clock that brings the monsters, the sun,
// bosses, victory and defeat.
#pragma once

#include "base/dict.h"
#include "base/routine.h"
#include "features/challenges/mini_game/bindable_property.h"
#include "features/challenges/mini_game/game_events.h"
#include "features/challenges/mini_game/level_data.h"

namespace MiniGame_10 {

class GameLogic {
 public:
  ~GameLogic() { StopRoutines(); }
  void Init();

  // Nothing happens when the player has no tries left.
  void StartGame(int32_t levelId);
  void QuitGame();  // without a report
  void NextGame();  // leaves the level for that of `currentLevel`: after a victory the next one
  // False when the player has less sun.
  bool CostSun(int32_t sun);
  // A boss has come: the player has so much time to beat him.
  void BossMode();

  int32_t currentLevel = 1001;
  BindableProperty<float> readyTime;  // seconds until the fight
  BindableProperty<int32_t> currentWave{1};
  BindableProperty<int32_t> sunCount;
  BindableProperty<int32_t> gameTime;  // seconds of the fight
  BindableProperty<int32_t>
      nextWaveTime;  // to be shown: until the fight, the next wave, or the end of the boss's time
  BindableProperty<int32_t> monsterTotalCount;
  bool IsInBattle = false;  // plants can be moved
  bool isPause = false;
  bool CanDrag() const { return IsInBattle && !isPause; }

 private:
  void GameInit(int32_t levelId);
  void StartWave();
  void TimeInvoke(int32_t second);
  void CountDown();
  int32_t GetNextWaveTime() const;
  void OnMonsterDead(const MonsterDeadEvent&);
  void CheckWin();
  template <class T>
  void OnEnd(const T&) {
    CleanLogic();
  }
  void CleanLogic();
  void Run(std::string_view name, Routine routine);
  void StopRoutines();

  static Routine ReadyCountDown(GameLogic* self);
  static Routine GameUpdate(GameLogic* self);
  static Routine CreatMonster(GameLogic* self, Ref<MonsterCreatConfig> group);

  Ref<LevelData> currentLevelData;
  bool isGaming = false;                                      // the fight runs
  bool bossComing = false;                                    // the boss's time runs
  Dict<int32_t, List<Ref<MonsterCreatConfig>>> timeIndexMap;  // the monsters that come in each second
  Dict<int32_t, int32_t> waveTimeMap;                         // when each wave begins
  Handle<Object> m_runner;                                    // owns all routines
};

}  // namespace MiniGame_10
