// Joins a battle on the relay server: logs into a room, reports ready, sends what the player does and takes the
// frames of all players. When they stop coming it reports ready again, until the server lets it back in.
#pragma once

#include <set>
#include <vector>

#include "battle/num/fp.h"
#include "battle/relay/battle_net_stat.h"
#include "battle/relay/battle_socket.h"
#include "battle/relay/relay_pkg.h"
#include "battle/step/battle_step.h"

namespace BattleCore {

class RelayFrameDataSet;

enum class BattleClientStatus : int32_t {
  StatusInit = 0,
  StatusConnecting = 1,
  StatusConnected = 2,
  StatusWaitBattle = 3,      // has reported ready
  StatusWaitTraceReady = 4,  // far behind the server: the battle catches up, and the player can do nothing
  StatusBattle = 5,
  StatusOffline = 6,  // has given up until TryReReadyFromOffline()
  StatusFinish = 7,   // the room is over, or doesn't want this client
};

enum class BattleClientEvent : int32_t { EventConnected = 0, EventConnectFail = 1, EventConnectTimeout = 2 };

enum class BattleClientFinishReason : int32_t { SvrRoomStatusFinish = 1, SvrRoomReadyError = 2 };

class BattleClient {
 public:
  using Status = BattleClientStatus;
  using EventHandler = Delegate<void(BattleClientEvent, int32_t errorCode)>;

  explicit BattleClient(BattleStep::Clock clock);
  ~BattleClient();

  // The handler may close the client, but not delete it.
  void RegEventHandle(EventHandler handler) { m_eventHandle = std::move(handler); }
  struct Room {
    std::string server;
    int32_t port = 0;
    uint32_t roomId = 0;
    uint32_t roomSeq = 0;
    uint64_t roleId = 0;
    float syncMinDurTime = 1.0f / 60;  // least seconds between two messages to the server
    float timeout = 2;                 // seconds for each attempt to log in
  };
  // Begins to log in. False when the room has no server.
  bool Connect(const Room& room, RelayFrameDataSet& frameDataSet);
  // Call both in each frame of the game: Update() before the battle, LateUpdate() after it.
  void Update();
  void LateUpdate() { PollSocket(); }
  void Close(CSRelayClientCloseReason reason);

  // Reports that this client has loaded the level, and has the frames of the server up to this one.
  bool SendReadyBattleData(uint32_t frameId);
  void TryReReadyFromOffline();
  // Of several steps of the hero only the last one is sent: no message has two commands of one type. Outside the
  // battle nothing is sent, and the answer is false.
  bool SendFrameCmdData(const BattleFrameCmd& cmdData);
  void SendRelaySetSpeedUpReq(int32_t speedUp);  // 10 is the usual speed

  Status GetStatus() const { return m_status; }
  bool IsTraceReady() const { return HasRoom() && m_status == Status::StatusWaitTraceReady; }
  bool IsWaitOtherReady() const { return m_status == Status::StatusWaitBattle && m_waitOtherReady; }
  bool IsFirstTryReady() const { return m_status == Status::StatusWaitBattle && !m_onceReadyed; }
  bool IsOfflineAndAutoConnecting() const { return m_status == Status::StatusWaitBattle && m_onceReadyed; }
  bool IsOfflined() const { return m_status == Status::StatusOffline; }
  uint32_t ClientRunFrameId() const;              // the last frame that was played
  uint32_t SvrRunFrameId() const;                 // the last frame of the server
  bool IsSlowMode() const { return m_slowMode; }  // 15 frames in a second
  FP SpeedUp = 1;                                 // of the room
  uint8_t PlayerId() const { return m_playerId; }
  double Now() const { return m_clock(); }
  void RefreshStatusTime() { m_statusTime = m_clock(); }  // the present status gets its full time again

  const BattleNetStat& SendStat() const { return m_sendStat; }
  const BattleNetStat& RecvStat() const { return m_recvStat; }
  void RecordReqTime(uint32_t seqID) { m_ping.RecordReqTime(seqID, m_clock()); }
  void RefrshPing(uint32_t seqID) { m_ping.RefrshPing(seqID, m_clock()); }
  int32_t CurPing() const { return m_ping.CurPing(m_clock()); }

 private:
  void PollSocket();
  bool HasRoom() const { return m_socket && m_roomInfo->RoomID != 0; }
  void SetStatus(Status status);
  void Finish(BattleClientFinishReason reason);
  bool CheckNeedFinishBattle(int32_t svrRoomStatus);
  bool IsOwnRoom(const CSRelayRoomInfo& roomInfo) const;
  void ClearUploads();
  void PrepareReReady();

  bool Send(CSRelayPkg& pkg);
  bool SendLogin();
  bool SendReadyAgain();
  bool Reconnect(bool (BattleClient::*onConnected)());

  void OnDatagram(std::span<const uint8_t> data);
  void OnLoginRes(const CSRelayLoginRoomRes& res);
  void OnReadyRes(const CSRelayReadyBattleRes& res);
  void OnBroadcast(const CSRelayBroadcastFrameData& data);
  void OnNeedReReady(const CSRelayNotifyNeedReReady& notify);

  void UpdateConnecting();
  void UpdateWaitBattle();
  void UpdateBattle();
  void Upload();

  BattleStep::Clock m_clock;
  EventHandler m_eventHandle;
  std::shared_ptr<IBattleSocket> m_socket;
  RelayFrameDataSet* m_frameDataSet = nullptr;
  Room m_room;
  Ref<CSRelayRoomInfo> m_roomInfo = MakeRef<CSRelayRoomInfo>();
  uint8_t m_playerId = 0;  // the number of the player in the room

  Status m_status = Status::StatusInit;
  double m_statusTime = 0;
  int32_t m_connectRetryCount = 0;
  bool m_onceReadyed = false;
  bool m_waitOtherReady = false;
  bool m_slowMode = false;
  double m_lastRecvFrameTime = 0;
  double m_lastSendReadyBattleTime = 0;
  double m_lastUploadTime = 0;
  std::set<uint32_t> m_newFrames;  // frames to tell the server of; some come twice
  std::vector<Ref<BattleFrameCmd>> m_waitingCmds;
  BattleNetStat m_sendStat, m_recvStat;
  BattlePing m_ping;
};

}  // namespace BattleCore
