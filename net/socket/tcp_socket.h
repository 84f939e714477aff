// The stream connection to a game server: never blocks for long, and is polled once a frame.
#pragma once

#include <future>
#include <memory>
#include <optional>
#include <vector>

#include "net/socket/client_socket.h"
#include "net/socket/net_address.h"
#include "net/socket/ring_buffer.h"

class TcpSocket : public IClientSocket {
 public:
  TcpSocket(int32_t appSendBuffLen, int32_t appRecvBuffLen, bool autoIncreaseBuffSize);
  ~TcpSocket() override;
  TcpSocket(const TcpSocket&) = delete;
  TcpSocket& operator=(const TcpSocket&) = delete;

  bool IsConnected() const override { return m_connected; }
  int32_t LastSockError() const override { return m_iErrorCode; }
  std::string LastErrDesc() const override { return m_sErrorString; }
  void RegEventHandle(Delegate<void(ClientSocketEventType)> handler) override {
    m_eventHandler.Add(std::move(handler));
  }
  bool Connect(const std::string& server, int32_t port, int32_t iTimeout, int32_t retryNum) override;
  void Close() override;
  void Shutdown() override;
  bool Send(const uint8_t* data, int32_t offset, int32_t len) override;
  int32_t Recv(uint8_t* buf, int32_t iOffset, int32_t maxSize) override;
  void Update() override;
  void LateUpdate() override;

 private:
  bool StartAttempt(bool preferV6);
  bool TakeAddresses();
  bool TryNextAddress();
  void PollConnect();
  bool CheckConnectTimeout();
  void RetryConnect();
  void ProcessSending();
  void ProcessReceiving();
  void SetErrorState(int32_t code, const std::string& text);
  void CloseSocket();

  Event<ClientSocketEventType> m_eventHandler;
  int m_socket = -1;
  bool m_connected = false;
  std::string m_server;
  int32_t m_port = 0;
  std::shared_future<HostAnswer> m_lookup;  // until an attempt takes the addresses
  bool m_prefersV6 = false;
  std::vector<NetAddress> m_addresses;  // not tried yet in this attempt; the next one is the last
  SocketState m_eState = SocketState::StateInit;
  RingBuffer m_appSendBuff;
  RingBuffer m_appRecvBuff;
  int32_t m_iErrorCode = 0;  // as game servers and logs number errors: 10060 is a time-out
  std::string m_sErrorString;
  std::optional<ClientSocketEventType> m_needNotify;
  bool m_lastConnected = false;  // there was a connection, and its end isn't reported yet
  double m_lastConnectTime = 0;
  int32_t m_currConnectNum = 0;
  int32_t m_connectRetryMaxNum = 1;
  int32_t m_connectTimeout = 0;
};

struct ClientTcpSocket final : TcpSocket {
  explicit ClientTcpSocket(const NetClientConfig& config)
      : TcpSocket(config.m_sendBuffSize, config.m_recvBuffSize, false) {}
};
