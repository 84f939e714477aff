/*
 * Runs one level on two clocks: a countdown by frames until the fight, then gameTime, which rises
 * once a second and through its listener TimeInvoke starts the groups of monsters that are due.
 * Victory and defeat are sent as events that come back here to OnEnd, so these ends share
 * CleanLogic with QuitGame and NextGame. The routines hang on one runner object and those of the
 * fight also watch isGaming; CleanLogic ends them by both.
 */
#include "features/challenges/mini_game/game_logic.h"

#include "engine/frame/clock.h"
#include "features/challenges/mini_game/game.h"
#include "features/challenges/mini_game/level_manager.h"
#include "features/challenges/mini_game/level_ui.h"
#include "features/challenges/mini_game/main_ui.h"
#include "features/challenges/mini_game/monster_manager.h"
#include "features/challenges/mini_game/plant_manager.h"
#include "features/challenges/mini_game/tile_map_manager.h"
#include "features/challenges/mini_game/ui_manager.h"

namespace MiniGame_10 {

void GameLogic::Init() {
  // LevelManager has registered for the three ends before, so a result is reported before OnEnd
  // clears the level.
  Game::RegisterEvent<MonsterDeadEvent, &GameLogic::OnMonsterDead>(this);
  Game::RegisterEvent<GameWinEvent, &GameLogic::OnEnd<GameWinEvent>>(this);
  Game::RegisterEvent<MonsterLimitEvent, &GameLogic::OnEnd<MonsterLimitEvent>>(this);
  Game::RegisterEvent<BossLimitEvent, &GameLogic::OnEnd<BossLimitEvent>>(this);
}

// --- the beginning

void GameLogic::StartGame(int32_t levelId) {
  if (!Game::Get<LevelManager>().canChanllenge()) return;
  Game::Get<UIManager>().ShowUI<MainUI>();
  GameInit(levelId);
  Run("ReadyCountDown", ReadyCountDown(this));
  IsInBattle = true;
}

void GameLogic::GameInit(int32_t levelId) {
  constexpr int32_t kFirst = 1001;  // its first wave says how long the player has in all levels
  LevelManager& levels = Game::Get<LevelManager>();
  currentLevel = levelId;
  currentLevelData = levels.GetLevelData(levelId);
  Game::Get<PlantManager>().SetPlants(currentLevelData->PlantID);
  const Ref<MonsterCreatConfig> first = levels.GetMonsterCreatConfig(kFirst, kFirst, 1);
  sunCount.Set(currentLevelData->SunCount);
  readyTime.Set(first->ReadyTime);
  Game::SendEvent(GameInitEvent{.SunCount = sunCount.Value(),
                                .ReadyTime = static_cast<int32_t>(readyTime.Value()),
                                .WaveCount = currentLevelData->WaveCount});
}

Routine GameLogic::ReadyCountDown(GameLogic* self) {
  while (self->readyTime.Value() > 0) {
    self->readyTime.Set(self->readyTime.Value() - Clock::Delta());
    // Cut to whole seconds: 2.7 is shown as 2, and a last step just below zero, such as -0.01, as
    // 0.
    self->nextWaveTime.Set(static_cast<int32_t>(self->readyTime.Value()));
    co_await NextFrame();
  }
  // Has to be set before GameUpdate starts, as its loop would end at once without it.
  self->isGaming = true;
  Game::SendEvent(GameStartEvent{self->currentLevel});
  self->StartWave();
  self->Run("GameUpdate", GameUpdate(self));
}

void GameLogic::StartWave() {
  for (const Ref<MonsterCreatConfig>& group : Game::Get<LevelManager>().GetMonsterCreatConfig(currentLevel)) {
    const int32_t* begin = waveTimeMap.Find(group->WaveIndex);
    // A wave begins with its earliest group, whatever the order of the rows: groups at 30 and 25
    // give 25.
    waveTimeMap[group->WaveIndex] = begin ? std::min(*begin, group->CreatTime) : group->CreatTime;
    timeIndexMap[group->CreatTime].push_back(group);
  }
  gameTime.Register(BindableProperty<int32_t>::Listener::Of<&GameLogic::TimeInvoke>(this));
}

// --- the fight

Routine GameLogic::GameUpdate(GameLogic* self) {
  constexpr int32_t kLastSecond = 600;
  // Starting from 0, the clock shows 1 at once and stops at 600, so groups set for a later second
  // don't come.
  while (self->gameTime.Value() < kLastSecond && self->isGaming) {
    self->gameTime.Set(self->gameTime.Value() + 1);
    co_await WaitSeconds(1);
  }
}

void GameLogic::TimeInvoke(int32_t second) {
  CountDown();
  const List<Ref<MonsterCreatConfig>> groups = timeIndexMap.Get(second);  // the first of them may end the level
  for (const Ref<MonsterCreatConfig>& group : groups) {
    if (!isGaming) return;
    if (group->SunCount > 0) sunCount.Set(sunCount.Value() + group->SunCount);
    currentWave.Set(group->WaveIndex);
    Run("CreatMonster", CreatMonster(this, group));
  }
}

void GameLogic::CountDown() {
  if (!bossComing) return nextWaveTime.Set(GetNextWaveTime());
  // With a BossLimitTime of 30, the thirtieth second gives 0 and the thirty-first gives -1, which
  // is the defeat.
  nextWaveTime.Set(nextWaveTime.Value() - 1);
  if (nextWaveTime.Value() >= 0) return;
  bossComing = false;
  Game::SendEvent(BossLimitEvent{});
}

int32_t GameLogic::GetNextWaveTime() const {
  // If wave 2 begins at 25, second 10 gives 15. Second 25 gives 0, and only after that does
  // TimeInvoke raise currentWave, so second 26 counts towards wave 3. Without a later wave the
  // result is 0.
  const int32_t* begin = waveTimeMap.Find(currentWave.Value() + 1);
  return begin ? *begin - gameTime.Value() : 0;
}

// The routine holds its own Ref to the group, which therefore outlives the clearing of
// timeIndexMap.
Routine GameLogic::CreatMonster(GameLogic* self, Ref<MonsterCreatConfig> group) {
  for (int32_t i = 0; i < group->MonsterCount && self->isGaming; ++i) {
    Game::Get<MonsterManager>().CreatMonster(group->MonsterID, group->MonsterHPFactor);
    self->monsterTotalCount.Set(self->monsterTotalCount.Value() + 1);
    // OnMonsterDead takes the dead off again, so this counts the living: with a limit of 50, the
    // fiftieth at one time ends the level.
    if (self->monsterTotalCount.Value() >= self->currentLevelData->MonsterLimit) {
      Game::SendEvent(MonsterLimitEvent{});
    }
    co_await WaitSeconds(group->CreatInterval);
  }
}

void GameLogic::BossMode() {
  Game::SendEvent(BossModeEvent{currentLevelData->BossLimitTime});
  // From here on CountDown lowers this value instead of working out the next wave. Groups that are
  // due still come meanwhile.
  nextWaveTime.Set(currentLevelData->BossLimitTime);
  bossComing = true;
}

bool GameLogic::CostSun(int32_t sun) {
  if (sunCount.Value() < sun) return false;
  sunCount.Set(sunCount.Value() - sun);
  return true;
}

// --- the end

void GameLogic::OnMonsterDead(const MonsterDeadEvent&) {
  monsterTotalCount.Set(monsterTotalCount.Value() - 1);
  CheckWin();
}

// Monsters of the last wave that are still to come don't count.
void GameLogic::CheckWin() {
  if (currentWave.Value() < currentLevelData->WaveCount || monsterTotalCount.Value() > 0) return;
  Game::SendEvent(GameWinEvent{});
  // Raised only after the event, because StageWin may report currentLevel: 1003 is reported, then
  // NextGame starts 1004.
  ++currentLevel;
}

void GameLogic::CleanLogic() {
  // TimeInvoke or CreatMonster may be the caller further up; they see isGaming fall and start
  // nothing more.
  bossComing = IsInBattle = isGaming = false;
  timeIndexMap.Clear();
  waveTimeMap.Clear();
  // The listeners go before the reset, or Set(0) would call TimeInvoke for second 0.
  gameTime.CleanAllRegister();
  gameTime.Set(0);
  monsterTotalCount.Set(0);
  sunCount.Set(0);
  currentWave.Set(0);
  StopRoutines();
  Game::Get<MonsterManager>().CleanMonster();
  Game::Get<TileMapManager>().RestMap();
}

void GameLogic::QuitGame() {
  // CleanLogic leaves isPause alone; if it stayed set, CanDrag would be false in the next level.
  isPause = false;
  CleanLogic();
  Game::Get<UIManager>().ShowUI<LevelUI>();
}

void GameLogic::NextGame() {
  CleanLogic();
  // After a defeat currentLevel is unchanged, so the same level begins again. With no tries left
  // StartGame returns early, and the level just stays cleared.
  StartGame(currentLevel);
}

// --- routines

void GameLogic::Run(std::string_view name, Routine routine) {
  // StopRoutines destroys the runner, so the next level needs a new one.
  if (!m_runner) m_runner = new Object;
  StartRoutine(m_runner.Get(), name, std::move(routine));
}
// Also ends the routine that has just found out that the level is over: it stops at its next wait.
void GameLogic::StopRoutines() { Destroy(m_runner.Get()); }

}  // namespace MiniGame_10
