// Which small games there are, and how far the player has come in each.
#pragma once

#include "base/dict.h"
#include "core/service/msg_result.h"
#include "core/singleton/logic_sys.h"
#include "proto/mini_game.h"

namespace net {
struct CSPkg;
}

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
  // nothing for long. A victory is told until the server has it, also after the next login.
  void FinMiniGameReq(int32_t gameId, int32_t finLevelId, bool isWin);

 private:
  void EndLevel();
  void NotifyMiniGameConfig(const Ref<net::CSNotifyMiniGameConfig>& told);
  void NotifyMiniGameData(const Ref<net::CSNotifyMiniGameData>& told);
  void OnPrizes(CSMsgResult, const Ref<net::CSFinMiniGameRes>&) {}  // he has seen them with his victory

  Dict<int32_t, Ref<net::CSMiniGameConfigEntry>> m_dicSvrMiniGameConfig;
  Dict<int32_t, Ref<net::CSMiniGameDataEntry>> m_dicSvrMiniGameData;
  Ref<net::CSPkg> m_awaited;  // tells the result of the level that waits for the server
};
inline MiniGamePlayDataMgr& MiniGamePlayData() { return MiniGamePlayDataMgr::Instance(); }
