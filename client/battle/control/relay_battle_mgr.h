// Joins the battles of several players: connects to the relay server before the level begins.
#pragma once

#include <memory>
#include <string>

#include "client/battle/core/battle_core_sys.h"

namespace BattleCore {
enum class BattleClientEvent : int32_t;
}

class RelayBattleMgr {
 public:
  struct Room {
    uint32_t battleSeq = 0;  // goes back to BattleSys with the connection
    std::string host;
    int32_t port = 0;
    uint32_t roomId = 0;
    uint32_t roomSeq = 0;
  };
  bool StartRelayLevel(const Room& room);
  void Update();  // in each frame, before the battle
  void Reset();
  void Restart();  // a line that was given up, once the game server answers again

  bool IsInRelayBattle() const { return m_status == Status::Logining || m_status == Status::Logined; }
  bool IsWaitReady() const;  // for the other players, or to catch up with them

 private:
  enum class Status { Init, Logining, LoadingErr, Logined };

  void OnClientEventHandle(BattleCore::BattleClientEvent event, int32_t errorCode);
  void OnClientConnected();
  void OnClientConnectFailed(int32_t errorCode);
  void CancelRelayBattle();

  Status m_status = Status::Init;
  Room m_room;
  // Shared with the battle.
  std::shared_ptr<BattleCore::RelayFrameDataSet> m_relaySource;
  std::shared_ptr<BattleCore::BattleClient> m_client;
};
