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
    uint32_t battleSeq = 0;  // handed back to BattleSys when the line is there, to tell which stage it is for
    std::string host;
    int32_t port = 0;
    uint32_t roomId = 0;
    uint32_t roomSeq = 0;
  };
  bool StartRelayLevel(const Room& room);
  void Update();  // call it in each frame, before the battle's own update
  void Reset();
  void Restart();  // connects again after the line was given up, once the game server answers

  bool IsConnecting() const { return m_status == Status::Logining; }
  bool IsInRelayBattle() const { return m_status == Status::Logining || m_status == Status::Logined; }
  bool IsWaitReady() const;  // whether the battle waits for other players, or catches up with them

 private:
  enum class Status { Init, Logining, LoadingErr, Logined };

  void OnClientEventHandle(BattleCore::BattleClientEvent event, int32_t errorCode);
  void OnClientConnected();
  void OnClientConnectFailed(int32_t errorCode);
  void CancelRelayBattle();

  Status m_status = Status::Init;
  Room m_room;
  // Commands of all players: the client writes them, the battle reads them.
  std::shared_ptr<BattleCore::RelayFrameDataSet> m_relaySource;
  std::shared_ptr<BattleCore::BattleClient> m_client;
};
