// The connection of web builds: frames are sent as messages of a web socket, and arrive as one stream of bytes.
#pragma once

#include <memory>

#include "net/socket/client_socket.h"
#include "net/socket/ring_buffer.h"
#include "net/socket/web_link.h"

class ClientWebSocket final : public IClientSocket {
 public:
  ClientWebSocket();

  bool IsConnected() const override { return m_eState == SocketState::StateConnected; }
  int32_t LastSockError() const override { return m_lastSockError; }
  std::string LastErrDesc() const override { return m_lastErrDesc; }
  void RegEventHandle(Delegate<void(ClientSocketEventType)> handler) override {
    m_eventHandler.Add(std::move(handler));
  }
  // `server` is an address with "ws:" or "wss:".
  bool Connect(const std::string& server, int32_t port, int32_t iTimeout, int32_t retryNum) override;
  void Close() override;
  void Shutdown() override { Close(); }
  bool Send(const uint8_t* data, int32_t offset, int32_t len) override;
  int32_t Recv(uint8_t* buf, int32_t iOffset, int32_t maxSize) override {
    return m_appRecvBuff.FetchData(buf, iOffset, maxSize);
  }
  void Update() override;
  void LateUpdate() override {}

  static std::string AddressOf(const std::string& server, int32_t port);

 private:
  void TryConnect();
  void CheckConnectTimeout();
  bool OnMessage(std::span<const uint8_t> bytes);
  void SetErrorState(int32_t code, const std::string& text);

  std::unique_ptr<WebLink> m_link;
  Event<ClientSocketEventType> m_eventHandler;
  RingBuffer m_appRecvBuff;
  SocketState m_eState = SocketState::StateInit;
  int32_t m_connectRetryMaxNum = 1;
  int32_t m_connectTimeout = 0;
  int32_t m_currConnectNum = 0;
  double m_lastConnectTime = 0;
  std::string m_connServer;
  int32_t m_lastSockError = 0;
  std::string m_lastErrDesc;
};
