/*
 * Leads the player into a small game and back, and answers its requests from the server's data and
 * the audio system. StartGame shows the root window, then the loading screen, then loads the
 * scene; play begins when the scene is loaded and the game has called InitComplete, in either
 * order. ExitGame loads the home scene and cleans up afterwards, while closing the root window
 * ends the run at once. Callbacks remember m_run, which Stop raises, and so notice that their run
 * is over.
 */
#include "client/mini_games/mini_game_play_sys.h"

#include "client/audio/audio_sys.h"
#include "client/mini_games/mini_game_play_data_mgr.h"
#include "core/resources/vq_resources.h"
#include "core/service/upcalls.h"
#include "core/time/game_timer.h"
#include "game/event/ICommUI.h"
#include "game/event/IMiniGamePlayLogicEvent.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/text/tips.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

namespace {
// Like the game's main scene, but doesn't start the game once more.
constexpr char kHome[] = "SceneHome";

// All sounds of small games go through this one object, so Stop can silence them here.
SimpleAudioSys& Audio() { return AudioSys::MiniGP(); }
}  // namespace

MiniGamePlaySys::MiniGamePlaySys() {
  // Both events end in the same callback, so a small game learns that something changed, but not
  // what.
  GameEvent::AddListener<&MiniGamePlaySys::TellChange>(IMiniGamePlayLogicEvent_Event::OnCfgChg, this);
  GameEvent::AddListener<&MiniGamePlaySys::TellChange>(IMiniGamePlayLogicEvent_Event::OnDataChg, this);
}

// --- the way in

void MiniGamePlaySys::StartGame(int32_t gameId) {
  if (IsRunning()) return;
  m_curRunningGameId = gameId;
  // The root window comes first because closing it is what ends a run from outside. If it can't be
  // shown, Stop takes the game id back, or IsRunning would block later starts.
  if (!UISys::Mgr().ShowWindow<MiniGameRoot>(false)) return Stop();
  GameEvent::Get<ICommUI>().ShowLoadingUI(Callback::Fn(this, [this, run = m_run] {
    // The run may have ended while the loading screen was coming up; then no scene must be loaded.
    if (run != m_run) return;
    AudioSys::SetRuntimeMusicOn(false);
    LoadScene(Format("MiniGame_{0}", m_curRunningGameId), &MiniGamePlaySys::OnGameLoaded);
  }));
}

void MiniGamePlaySys::LoadScene(const std::string& name, void (MiniGamePlaySys::*onLoaded)()) {
  constexpr int32_t kWhole = 100;
  // Turns a part between 0 and 1 into whole percent, cut off: 0.456 becomes 45 of 100.
  auto progress = [](float part) {
    GameEvent::Get<ICommUI>().UpdateLoadingUIProgress(static_cast<int32_t>(part * kWhole), kWhole);
  };
  auto loaded = [this, onLoaded, run = m_run] {
    // If something else has begun while this scene was loading, the main scene is loaded again.
    run == m_run ? (this->*onLoaded)() : VqResources::LoadScene(kHome, false);
  };
  VqResources::LoadSceneAsync(name, Delegate<void(float)>::Fn(this, progress), Callback::Fn(this, loaded));
}

void MiniGamePlaySys::OnGameLoaded() {
  constexpr float kPatience = 3;
  m_loadedSceneComplete = true;
  TryDoStart();
  // If InitComplete came before the scene was reported as loaded, play has just begun and needs no
  // time limit. Otherwise the game has three seconds to call it.
  if (m_miniGameLogicReady) return;
  m_patience = GameTimerMgr::Instance().CreateUnscaleOnceTimer(
      "small game", kPatience, GameTimerAction::Of<&MiniGamePlaySys::GiveUp>(this));
}

void MiniGamePlaySys::InitComplete() {
  m_miniGameLogicReady = true;
  TryDoStart();
}

// Called from both sides; the first call finds one flag missing and returns, the second does the
// work.
void MiniGamePlaySys::TryDoStart() {
  if (!m_loadedSceneComplete || !m_miniGameLogicReady) return;
  // Without this the timer would still fire and throw the player out of a running game.
  GameTimerMgr::Instance().DestroyTimer(m_patience);
  GameEvent::Get<ICommUI>().CloseLoadingUI();
  GameEvent::Get<ICommUI>().CloseGameMainUI();
  GameEvent::Get<ICommUI>().CloseMiniGamePlayMainUI();
}

// The scene of the small game, or something that it needs, is missing.
void MiniGamePlaySys::GiveUp() {
  constexpr int32_t kCantBegin = 21210080;
  ShowTip(kCantBegin);
  ExitGame();
}

// --- the way home

void MiniGamePlaySys::ExitGame() {
  GameEvent::Get<ICommUI>().ShowLoadingUI(Callback::Fn(this, [this, run = m_run] {
    if (run == m_run) LoadScene(kHome, &MiniGamePlaySys::OnHomeLoaded);
  }));
  // Cleared at once, so that an answer arriving on the way home doesn't call into the game that is
  // being left. The game id stays set until home is loaded, which keeps StartGame from beginning
  // another.
  m_finLevelResCB = {};
}

void MiniGamePlaySys::OnHomeLoaded() {
  // Stop has to come before the window is closed: OnRootClosed then finds nothing running and
  // returns, instead of loading the home scene a second time.
  Stop();
  UISys::Mgr().CloseWindow<MiniGameRoot>();
  ShowHome();
}

void MiniGamePlaySys::Stop() {
  // Makes every callback that captured the old number outdated, including a scene that is still
  // loading.
  ++m_run;
  m_curRunningGameId = 0;
  m_loadedSceneComplete = m_miniGameLogicReady = false;
  m_finLevelResCB = {};
  GameTimerMgr::Instance().DestroyTimer(m_patience);
  // Goes back to the player's own setting rather than simply on, since he may have music switched
  // off.
  AudioSys::SetRuntimeMusicOn(AudioSys::IsMusicOn());
  Audio().StopBgm();
  Audio().StopAllAudioEffect();
}

void MiniGamePlaySys::ShowHome() {
  // The list of small games is opened only from this callback, after the main screen and
  // OnLoadFinish, so it doesn't come up before them.
  GameEvent::Get<ICommUI>().ShowGameMainUI(Callback::Fn(this, [] {
    GameEvent::Get<ICommUI>().OnLoadFinish();
    Upcall<IUiUpcalls>().ShowWindow("MiniGamePlayMainUI", true, {});
  }));
}

void MiniGamePlaySys::OnRootClosed() {
  if (!IsRunning()) return;
  Stop();
  VqResources::LoadScene(kHome, false);
  // After a logout or when a battle begins, the player sees other windows.
  GameTimerMgr::Instance().CreateOnceFrameTimer("small game", Callback::Fn(this, [this] {
                                                  // Checked when the timer fires, not when the window
                                                  // closes, so that a logout or battle that closed it
                                                  // can take effect first.
                                                  if (CurPlayer() && !Features().IsRunningBattle()) ShowHome();
                                                }));
}

// --- requests of the small game

void MiniGamePlaySys::GetMiniGameSvrData(int32_t gameId, Ref<MiniGameSvrData>& data) {
  const Ref<net::CSMiniGameDataEntry> progress = MiniGamePlayData().GetSvrOriMiniGameData(gameId);
  const Ref<net::CSMiniGameConfigEntry> game = MiniGamePlayData().GetSvrOriMiniGameConfig(gameId);
  // Both messages are needed. If either is missing, data stays as it was, and a null stays null.
  if (!progress || !game) return;
  if (!data) data = MakeRef<MiniGameSvrData>();
  data->GameId = game->GameID;
  data->LeftChallengeCnt = progress->LeftChallengeCnt;
  data->MaxFinishLevelId = progress->MaxFinLevelID;
  data->MaxUnlockLevelId = progress->MaxUnlockLevelID;
  for (int32_t i = 0; i < game->LevelCount; ++i) {
    data->AddLevelData(MiniGameLevelSvrData(game->LevelList[i]->LevelID, {}));
  }
}

int32_t MiniGamePlaySys::GetMaxFinishLevel(int32_t gameId) {
  const auto progress = MiniGamePlayData().GetSvrOriMiniGameData(gameId);
  return progress ? progress->MaxFinLevelID : 0;
}
int32_t MiniGamePlaySys::GetMaxUnLockLevel(int32_t gameId) {
  const auto progress = MiniGamePlayData().GetSvrOriMiniGameData(gameId);
  return progress ? progress->MaxUnlockLevelID : 0;
}
bool MiniGamePlaySys::IsLevelFinish(int32_t gameId, int32_t levelId) {
  // Levels count as finished up to the highest one: with 5 as the maximum, 3 and 5 are finished
  // and 6 isn't. The first check matters for level 0, which would otherwise pass without any
  // progress, as the maximum is then 0.
  return MiniGamePlayData().GetSvrOriMiniGameData(gameId) && GetMaxFinishLevel(gameId) >= levelId;
}
int32_t MiniGamePlaySys::GetLeftChallengeCnt(int32_t gameId) {
  const auto progress = MiniGamePlayData().GetSvrOriMiniGameData(gameId);
  return progress ? progress->LeftChallengeCnt : 0;
}
void MiniGamePlaySys::ReqFinLevel(int32_t gameId, int32_t levelId, bool isWin) {
  // The answer comes back through FinLevelRes, which calls what SetFinLevelResCB has stored, so
  // the callback must be set before the answer arrives.
  MiniGamePlayData().FinMiniGameReq(gameId, levelId, isWin);
}
uint64_t MiniGamePlaySys::GetRoleId() { return CurPlayer() ? CurPlayer()->roleid : 0; }

uint32_t MiniGamePlaySys::PlayAudioEffect(const std::string& audioPath) {
  return Audio().PlayAudioEffect(audioPath);
}
void MiniGamePlaySys::PlayBgm(const std::string& audioPath) { Audio().PlayBgm(audioPath); }
void MiniGamePlaySys::StopBgm() { Audio().StopBgm(); }
void MiniGamePlaySys::StopAudioEffect(uint32_t gid) { Audio().StopAudioEffect(gid); }
void MiniGamePlaySys::StopAllAudioEffect() { Audio().StopAllAudioEffect(); }
void MiniGamePlaySys::PauseAllAudioEffect() { Audio().PauseAllAudioEffect(); }
void MiniGamePlaySys::PauseBgm() { Audio().PauseBgm(); }

Handle<UIWindow> MiniGamePlaySys::GetUIRoot() { return UISys::Mgr().GetWindow<MiniGameRoot>(); }
Handle<Camera> MiniGamePlaySys::GetUiCamera() { return UISys::Mgr().GetCamera(); }

void InGame_mini_games() {
  RegisterWindows<MiniGameRoot>();
  AddModule<MiniGamePlayDataMgr>();
}
