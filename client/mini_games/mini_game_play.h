// All that a small game asks of the game around it. It runs in a scene of its own and knows nothing else of the
// house but the engine, assets and widgets:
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

  // It can be seen and played; it is over and has cleaned up.
  virtual void InitComplete() {}
  virtual void ExitGame() {}

  // The player's progress; 0 and false while the server hasn't told any. `data` is made when it is none.
  virtual void GetMiniGameSvrData(int32_t /*gameId*/, Ref<MiniGameSvrData>& /*data*/) {}
  virtual int32_t GetMaxFinishLevel(int32_t /*gameId*/) { return 0; }
  virtual int32_t GetMaxUnLockLevel(int32_t /*gameId*/) { return 0; }
  virtual bool IsLevelFinish(int32_t /*gameId*/, int32_t /*levelId*/) { return false; }
  virtual int32_t GetLeftChallengeCnt(int32_t /*gameId*/) { return 0; }
  // The callback comes when the server has accepted it. Progress changes by itself, before or after that.
  virtual void ReqFinLevel(int32_t /*gameId*/, int32_t /*levelId*/, bool /*isWin*/) {}
  virtual void SetFinLevelResCB(Callback /*callback*/) {}
  virtual void AddDataChgCallback(Callback /*callback*/) {}
  virtual void RmvDataChgCallback(const Callback& /*callback*/) {}
  virtual uint64_t GetRoleId() { return 0; }
  // What the small game wants to remember of this player; empty when there is nothing.
  std::string GetStorageString(const std::string& key) { return LoadKeptText(StorageKey(key)); }
  void SetStorageString(const std::string& key, const std::string& value) { KeepText(StorageKey(key), value); }

  // Sounds by path, as SimpleAudioSys plays them.
  virtual uint32_t PlayAudioEffect(const std::string& /*audioPath*/) { return 0; }
  virtual void PlayBgm(const std::string& /*audioPath*/) {}
  virtual void StopBgm() {}
  virtual void StopAudioEffect(uint32_t /*gid*/) {}
  virtual void StopAllAudioEffect() {}
  virtual void PauseAllAudioEffect() {}
  virtual void PauseBgm() {}

  // In which its windows stand, while it runs.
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
