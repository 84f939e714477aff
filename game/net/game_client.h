// The game's one connection to its game server. Features send requests and register for the commands that the
// server pushes; the data center connects, logs in and calls OnUpdate every frame.
#pragma once

#include "core/singleton/singleton.h"
#include "game/net/client_connect_watcher.h"
#include "game/net/msg_dispatcher.h"
#include "game/net/net_client.h"

enum class GameClientStatus : int32_t {
  StatusInit,
  StatusReconnect,  // connecting again after a loss
  StatusClose,      // failed or lost
  StatusLogin,      // connected; only the account login may be sent
  StatusEnter       // logged in
};

class GameClient : public Singleton<GameClient> {
 public:
  GameClient();

  GameClientStatus Status() const { return m_status; }
  void SetStatus(GameClientStatus status) { m_status = status; }
  bool IsEntered() const { return m_status == GameClientStatus::StatusEnter; }
  bool IsConnected() const { return IsEntered() || m_status == GameClientStatus::StatusLogin; }
  // Connected, and the server hasn't answered the account login yet. Without an answer this ends by itself.
  bool AwaitsLogin() const { return m_status == GameClientStatus::StatusLogin && m_silentSince >= 0; }
  // Why the connection failed or ended: a GameClientDisconnReason.
  int32_t LastNetErrCode() const { return m_lastNetErrCode; }
  // Seconds that a reply may take.
  float MsgTimeout() const { return m_msgTimeout; }

  // The result comes through the shell's OnServerConnected, or as a tip to the player.
  bool Connect(const std::string& host, int32_t port, bool reconnect);
  // Connects to the same server again, for the watcher or because the player wants it.
  void Reconnect();
  void Shutdown();
  // The player has left: requests that still wait end now, in silence, and not while the next player is here.
  void EndSession();
  void SetWatchReconnect(bool needWatch) { m_connectWatcher.SetEnable(needWatch); }
  void ResetReconnectCnt() { m_connectWatcher.ResetReconnectCnt(); }
  void SetEncryptKey(const std::string& key) { m_connect->SetEncryptKey(key); }
  void SetSimpleEncKey(uint32_t key) { m_connect->SetSimpleEncKey(key); }

  // Calls `resHandler` once: with the reply `resCmd`, or with what went wrong. False, and nothing called, when the
  // connection doesn't allow the request now.
  bool SendCSMsg(const Ref<net::CSPkg>& reqPkg, int32_t resCmd, CSMsgDelegate resHandler,
                 bool needShowWaitUI = true);
  // Without waiting for a reply.
  bool SendCSMsg(const Ref<net::CSPkg>& reqPkg);
  // The handler hears every packet of that command, pushed or not.
  void RegCmdHandle(int32_t cmdId, CSMsgDelegate handler) { m_dispatcher.RegCmdHandle(cmdId, std::move(handler)); }
  void RmvCmdHandle(int32_t cmdId, const CSMsgDelegate& handler) { m_dispatcher.RmvCmdHandle(cmdId, handler); }

  void OnUpdate();
  // 1 in a local network, 2 over mobile data, 0 without any.
  static uint8_t GetNetworkType();
  // Whether packet logs leave this command out.
  static bool IsIgnorLog(int32_t cmdId);

 private:
  bool IsStatusCanSendMsg(int32_t cmdId);
  bool DoSendData(const Ref<net::CSPkg>& reqPkg);

  void OnEventConnected();
  void OnEventConnectFail(int32_t errCode, const std::string& err);
  void OnEventClosed(int32_t errCode, const std::string& err);
  bool OnRecvData(ProtoBase::PbReadBuf& data);

  void CheckLoginTimeout();
  void TickHeartBeat();
  void HandleHeatBeatRes(CSMsgResult result, Ref<net::CSPkg> msg);
  void CheckHeatBeatTimeout();

  Ptr<IGameClient> m_connect;
  GameClientStatus m_status = GameClientStatus::StatusInit;
  ProtoBase::PbWriteBuf m_sendBuff;
  net::CSMiniPkgHead m_csMiniPkgHead;
  MsgDispatcher m_dispatcher;
  ClientConnectWatcher m_connectWatcher;
  std::string m_lastHost;
  int32_t m_lastPort = 0;
  int32_t m_lastNetErrCode = 0;
  double m_lastLogDisconnectErrTime = 0;
  float m_msgTimeout;

  double m_silentSince = -1;  // since when the server owes this connection a packet; below 0: it has come
  double m_lastHbTime = 0;
  float m_heartBeatDurTime;
  int32_t m_heatBeatTimeoutMaxCount;
  int32_t m_heatBeatTimeoutNum = 0;
};
