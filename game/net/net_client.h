// One connection to a game server: opens and closes it, wraps packets into frames and hands on what arrives. Its
// events come on the main thread, out of Update or, when no attempt could be started, out of Connect.
#pragma once

#include <memory>
#include <vector>

#include "base/delegate.h"
#include "game/net/packet_frame.h"
#include "net/socket/client_socket.h"

enum class GameClientConnState : int32_t {
  StatusInit,
  StatusWaitClose,
  StatusClosed,
  StatusConnect,  // on the way
  StatusConnectFail,
  StatusConnected
};

// The code that comes with a failure or a close.
enum class GameClientDisconnReason : int32_t {
  ReasonUnknown,
  ReasonSocketErr,
  ReasonSvrClose,
  ReasonInvalidPkg,
  ReasonOther
};

class IGameClient {
 public:
  using Failure = Delegate<void(int32_t errCode, const std::string& err)>;

  virtual ~IGameClient() = default;

  virtual bool Connect(const std::string& host, int32_t port) = 0;
  virtual void Close() = 0;
  virtual void SetSimpleEncKey(uint32_t key) = 0;
  virtual void SetEncryptKey(const std::string& key) = 0;
  // Sends what has been written into `buff`; nothing when it answers false.
  virtual bool SendCsMsg(const ProtoBase::PbWriteBuf& buff, bool simpleEnc) = 0;
  // Each event has one handler; a new one takes the place of the old.
  virtual void RegEventConnected(Delegate<void()> handler) = 0;
  virtual void RegEventConnectFail(Failure handler) = 0;
  virtual void RegEventClosed(Failure handler) = 0;
  // The buffer stands at the packet's head and is valid during the call.
  virtual void RegEventRecvData(Delegate<bool(ProtoBase::PbReadBuf&)> handler) = 0;
};

class NetClient final : public IGameClient {
 public:
  NetClient(std::unique_ptr<IClientSocket> socket, const NetClientConfig& config);

  bool Connect(const std::string& serverHost, int32_t serverPort) override;
  void Close() override;
  void SetSimpleEncKey(uint32_t key) override { m_frame.SetSimpleEncKey(key); }
  void SetEncryptKey(const std::string& key) override { m_frame.SetEncryptKey(key); }
  bool SendCsMsg(const ProtoBase::PbWriteBuf& buff, bool simpleEnc) override;
  void RegEventConnected(Delegate<void()> handler) override { m_onConnected = std::move(handler); }
  void RegEventConnectFail(Failure handler) override { m_onConnectFail = std::move(handler); }
  void RegEventClosed(Failure handler) override { m_onClosed = std::move(handler); }
  void RegEventRecvData(Delegate<bool(ProtoBase::PbReadBuf&)> handler) override {
    m_onRecvData = std::move(handler);
  }

  void Update();
  void LateUpdate() { m_socket->LateUpdate(); }
  GameClientConnState ClientState() const { return m_eConnState; }

 private:
  void OnSocketEvent(ClientSocketEventType type);
  void OnConnectFailed(GameClientDisconnReason reason, const std::string& err);
  void OnDisconnect(GameClientDisconnReason reason);
  void CloseConnect();
  bool HandleNextFrame();
  bool PullBytes();
  void RefuseFrame(const std::string& problem);

  std::unique_ptr<IClientSocket> m_socket;
  NetClientConfig m_config;
  PacketFrame m_frame;
  std::string m_serverHost;
  int32_t m_serverPort = 0;
  GameClientConnState m_eConnState = GameClientConnState::StatusInit;
  uint32_t m_connection = 0;  // counts connections: a handler may open the next one

  std::vector<uint8_t> m_sendEncBuff;
  std::vector<uint8_t> m_recvBuff;
  int32_t m_iRecvBuffHead = 0;
  int32_t m_iRecvBuffTail = 0;

  Delegate<void()> m_onConnected;
  Failure m_onConnectFail;
  Failure m_onClosed;
  Delegate<bool(ProtoBase::PbReadBuf&)> m_onRecvData;
};
