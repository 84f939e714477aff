// Which small games there are, and how far the player has come in each.
#pragma once

#include <vector>

#include "base/dict.h"
#include "core/service/msg_result.h"
#include "core/singleton/logic_sys.h"
#include "proto/mini_game.h"

class MiniGamePlayDataMgr : public DataCenterModule<MiniGamePlayDataMgr> {
 public:
  void Init() override;
  void OnRoleLogout() override;

  // All small games, in the server's order.
  List<Ref<net::CSMiniGameConfigEntry>> GetAllNeedShowOriMiniGameCfg() const;
  // Null for a game that the server hasn't mentioned.
  Ref<net::CSMiniGameDataEntry> GetSvrOriMiniGameData(int32_t gameId) const {
    return m_dicSvrMiniGameData.Get(gameId);
  }
  Ref<net::CSMiniGameConfigEntry> GetSvrOriMiniGameConfig(int32_t gameId) const {
    return m_dicSvrMiniGameConfig.Get(gameId);
  }

  // Tells the server that a level was won or lost. MiniGamePlaySys is told when it has accepted that, or has said
  // nothing for long: then a victory is told again and again. A result that can't be sent waits for the
  // connection; the level doesn't wait for it.
  void FinMiniGameReq(int32_t gameId, int32_t finLevelId, bool isWin);

 private:
  struct Result {
    int32_t Game, Level;
    bool IsWin;
    bool HasGoneOn = false;  // without the server's answer
  };

  void Tell(const Result& result);
  static void EndLevel(const Result& result);
  void OnNoAnswer(Result result);
  void OnReconnected();
  void NotifyMiniGameConfig(const Ref<net::CSNotifyMiniGameConfig>& told);
  void NotifyMiniGameData(const Ref<net::CSNotifyMiniGameData>& told);

  Dict<int32_t, Ref<net::CSMiniGameConfigEntry>> m_dicSvrMiniGameConfig;
  Dict<int32_t, Ref<net::CSMiniGameDataEntry>> m_dicSvrMiniGameData;
  std::vector<Result> m_untold;
};
inline MiniGamePlayDataMgr& MiniGamePlayData() { return MiniGamePlayDataMgr::Instance(); }
