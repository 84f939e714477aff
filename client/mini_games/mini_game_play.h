// Everything that a small game may ask of the main game. It runs in a scene of its own, and otherwise uses only
// the engine, assets and widgets:
//
//   VqMiniGamePlay::Host().ReqFinLevel(kGameId, level, true);
#pragma once

#include "base/number.h"
#include "client/mini_games/mini_game_svr_data.h"
#include "core/singleton/base_cls_template.h"
#include "game/save/client_save_data.h"
#include "ui/window/ui_window.h"

class Camera;

class IMiniGamePlay {
 public:
  using Callback = Delegate<void()>;

  virtual ~IMiniGamePlay() = default;

  // InitComplete: the small game can be seen and played. ExitGame: it is over, and has cleaned up.
  virtual void InitComplete() {}
  virtual void ExitGame() {}

  // The player's progress; 0 or false while the server hasn't told any. If `data` is null, it is made.
  virtual void GetMiniGameSvrData(int32_t /*gameId*/, Ref<MiniGameSvrData>& /*data*/) {}
  virtual int32_t GetMaxFinishLevel(int32_t /*gameId*/) { return 0; }
  virtual int32_t GetMaxUnLockLevel(int32_t /*gameId*/) { return 0; }
  virtual bool IsLevelFinish(int32_t /*gameId*/, int32_t /*levelId*/) { return false; }
  virtual int32_t GetLeftChallengeCnt(int32_t /*gameId*/) { return 0; }
  // The callback is called when the server has accepted the result. The progress comes in a message of its own.
  virtual void ReqFinLevel(int32_t /*gameId*/, int32_t /*levelId*/, bool /*isWin*/) {}
  virtual void SetFinLevelResCB(Callback /*callback*/) {}
  virtual void AddDataChgCallback(Callback /*callback*/) {}
  virtual void RmvDataChgCallback(const Callback& /*callback*/) {}
  virtual uint64_t GetRoleId() { return 0; }
  // Texts that the small game has saved for this player; empty when there are none.
  std::string GetStorageString(const std::string& key) { return LoadKeptText(StorageKey(key)); }
  void SetStorageString(const std::string& key, const std::string& value) { KeepText(StorageKey(key), value); }

  // Play sounds by their path: see SimpleAudioSys.
  virtual uint32_t PlayAudioEffect(const std::string& /*audioPath*/) { return 0; }
  virtual void PlayBgm(const std::string& /*audioPath*/) {}
  virtual void StopBgm() {}
  virtual void StopAudioEffect(uint32_t /*gid*/) {}
  virtual void StopAllAudioEffect() {}
  virtual void PauseAllAudioEffect() {}
  virtual void PauseBgm() {}

  // The window in which the small game's own windows lie, and its camera, as long as it runs.
  virtual Handle<UIWindow> GetUIRoot() { return nullptr; }
  virtual Handle<Camera> GetUiCamera() { return nullptr; }

 private:
  std::string StorageKey(const std::string& key) { return NumberText(GetRoleId()) + "_" + key; }
};

struct VqMiniGamePlay : BaseClsTemplate<IMiniGamePlay> {
  static IMiniGamePlay& Host() {
    static IMiniGamePlay nobody;
    return m_imp ? *m_imp : nobody;
  }
};
