// The connection to a server, as NetClient uses it: TCP or a web socket. It works on the main thread. Its events
// are raised within Update, or within Connect when no attempt could be started.
#pragma once

#include <cstdint>
#include <string>

#include "base/delegate.h"

enum class ClientSocketEventType : int32_t { EventConnected, EventConnectFail, EventDisconnected };

enum class SocketState : int32_t { StateInit, StateConnecting, StateConnected, StateShutDown, StateSocketError };

struct NetClientConfig {
  int32_t m_sendBuffSize = 102400;  // the most bytes that wait to be sent, and so the longest frame
  int32_t m_recvBuffSize = 102400;
  int32_t connTimeout = 5;  // seconds for each attempt
  int32_t connRetryMaxNum = 3;
  std::string encKey{};  // the key for packets, unless another one is set
};

class IClientSocket {
 public:
  virtual ~IClientSocket() = default;

  virtual bool IsConnected() const = 0;
  virtual int32_t LastSockError() const = 0;
  virtual std::string LastErrDesc() const = 0;
  virtual void RegEventHandle(Delegate<void(ClientSocketEventType)> handler) = 0;
  // Begins to connect. False when it can't even try. With `iTimeout` 0 or less attempts have no time-out.
  virtual bool Connect(const std::string& server, int32_t port, int32_t iTimeout, int32_t retryNum) = 0;
  // Drops the connection without an event.
  virtual void Close() = 0;
  // Ends the connection. The next Update raises the event.
  virtual void Shutdown() = 0;
  // Takes all bytes, or none and answers false.
  virtual bool Send(const uint8_t* data, int32_t offset, int32_t len) = 0;
  virtual int32_t Recv(uint8_t* buf, int32_t iOffset, int32_t maxSize) = 0;
  virtual void Update() = 0;
  virtual void LateUpdate() = 0;
};
