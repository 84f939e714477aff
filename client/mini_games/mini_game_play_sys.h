// Starts small games, serves them while they run, and leads the player back to the main screen. Whatever else ends
// one, such as the back key, a logout or a battle of his team, closes its window, which ends the game, too.
#pragma once

#include "client/mini_games/mini_game_play.h"
#include "client/mini_games/mini_games_ui.h"
#include "core/singleton/singleton.h"

class GameTimer;

class MiniGamePlaySys : public Singleton<MiniGamePlaySys>, public IMiniGamePlay {
 public:
  MiniGamePlaySys();

  // Loads the scene "MiniGame_10" for game 10. Only one small game runs at a time.
  void StartGame(int32_t gameId);
  bool IsRunning() const { return m_curRunningGameId != 0; }
  // Called when the server has accepted the end of a level.
  void FinLevelRes() { m_finLevelResCB(); }
  void OnRootClosed();

  void InitComplete() override;
  void ExitGame() override;
  void GetMiniGameSvrData(int32_t gameId, Ref<MiniGameSvrData>& data) override;
  int32_t GetMaxFinishLevel(int32_t gameId) override;
  int32_t GetMaxUnLockLevel(int32_t gameId) override;
  bool IsLevelFinish(int32_t gameId, int32_t levelId) override;
  int32_t GetLeftChallengeCnt(int32_t gameId) override;
  void ReqFinLevel(int32_t gameId, int32_t levelId, bool isWin) override;
  void SetFinLevelResCB(Callback callback) override { m_finLevelResCB = std::move(callback); }
  void AddDataChgCallback(Callback callback) override { m_dataChgCB.Add(std::move(callback)); }
  void RmvDataChgCallback(const Callback& callback) override { m_dataChgCB.Remove(callback); }
  uint64_t GetRoleId() override;
  uint32_t PlayAudioEffect(const std::string& audioPath) override;
  void PlayBgm(const std::string& audioPath) override;
  void StopBgm() override;
  void StopAudioEffect(uint32_t gid) override;
  void StopAllAudioEffect() override;
  void PauseAllAudioEffect() override;
  void PauseBgm() override;
  Handle<UIWindow> GetUIRoot() override;
  Handle<Camera> GetUiCamera() override;

 private:
  void LoadScene(const std::string& name, void (MiniGamePlaySys::*onLoaded)());
  void OnGameLoaded();
  void OnHomeLoaded();
  void TryDoStart();
  void GiveUp();
  void Stop();
  void ShowHome();
  void TellChange() { m_dataChgCB(); }

  Event<> m_dataChgCB;
  Callback m_finLevelResCB;
  int32_t m_curRunningGameId = 0;  // 0: none
  uint32_t m_run = 0;              // counts the starts: loads and timers of earlier runs don't count any more
  bool m_loadedSceneComplete = false;
  bool m_miniGameLogicReady = false;
  Handle<GameTimer> m_patience;
};

struct MiniGameRoot : Bound<MiniGameRoot, MiniGameRootView, UIWindow> {
  bool IsFullScreen() override { return true; }
  void OnDestroy() override { MiniGamePlaySys::Instance().OnRootClosed(); }
};
