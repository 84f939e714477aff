// What the net client asks of a connection, whatever carries it. Everything runs on the main thread; events come
// out of Update, or out of Connect when no attempt could be started.
#pragma once

#include <cstdint>
#include <string>

#include "base/delegate.h"

enum class ClientSocketEventType : int32_t { EventConnected, EventConnectFail, EventDisconnected };

enum class SocketState : int32_t { StateInit, StateConnecting, StateConnected, StateShutDown, StateSocketError };

struct NetClientConfig {
  int32_t m_sendBuffSize = 102400;  // bytes that wait to be sent; also the longest frame
  int32_t m_recvBuffSize = 102400;
  int32_t connTimeout = 5;  // seconds for each attempt
  int32_t connRetryMaxNum = 3;
  std::string encKey{};  // the packet key, unless another one is set
};

class IClientSocket {
 public:
  virtual ~IClientSocket() = default;

  virtual bool IsConnected() const = 0;
  virtual int32_t LastSockError() const = 0;
  virtual std::string LastErrDesc() const = 0;
  virtual void RegEventHandle(Delegate<void(ClientSocketEventType)> handler) = 0;
  // True when an attempt was started. No time-out when `iTimeout` is 0 or less.
  virtual bool Connect(const std::string& server, int32_t port, int32_t iTimeout, int32_t retryNum) = 0;
  // Forgets the connection without an event.
  virtual void Close() = 0;
  // Ends the connection; the next Update reports it.
  virtual void Shutdown() = 0;
  // All bytes or none.
  virtual bool Send(const uint8_t* data, int32_t offset, int32_t len) = 0;
  virtual int32_t Recv(uint8_t* buf, int32_t iOffset, int32_t maxSize) = 0;
  virtual void Update() = 0;
  virtual void LateUpdate() = 0;
};
