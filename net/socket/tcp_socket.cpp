#include "net/socket/tcp_socket.h"

#include <fcntl.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <cstring>
#include <utility>

#include "core/log/b_logger.h"
#include "engine/frame/clock.h"

using namespace std::chrono_literals;

namespace {
constexpr int32_t kClosedByPeer = 10058;
constexpr int32_t kHostNotFound = 11001;

int32_t NetworkCode(int error) {
  switch (error) {
    case 0: return 0;
    case EFAULT: return 10014;
    case ENETUNREACH: return 10051;
    case ECONNABORTED: return 10053;
    case ECONNRESET: return 10054;
    case EPIPE: return kClosedByPeer;
    case ETIMEDOUT: return 10060;
    case ECONNREFUSED: return 10061;
    case EHOSTUNREACH: return 10065;
    default: return -1;
  }
}

bool MustWait(int error) { return error == EAGAIN || error == EWOULDBLOCK || error == EINTR; }
}  // namespace

TcpSocket::TcpSocket(int32_t appSendBuffLen, int32_t appRecvBuffLen, bool autoIncreaseBuffSize)
    : m_appSendBuff(appSendBuffLen, autoIncreaseBuffSize), m_appRecvBuff(appRecvBuffLen, autoIncreaseBuffSize) {}

TcpSocket::~TcpSocket() { CloseSocket(); }

bool TcpSocket::Connect(const std::string& server, int32_t port, int32_t iTimeout, int32_t retryNum) {
  if (retryNum < 1) {
    BLogger::Info("socket connect retry num is zero, set default 1");
    retryNum = 1;
  }
  if (m_eState == SocketState::StateConnecting) {
    BLogger::Info("socket is connectting now...");
    return false;
  }
  m_connectRetryMaxNum = retryNum;
  m_connectTimeout = iTimeout;
  m_server = server;
  m_port = port;
  m_currConnectNum = 1;
  return StartAttempt(true);
}

bool TcpSocket::StartAttempt(bool preferV6) {
  Close();
  m_prefersV6 = preferV6;
  m_lookup = NetUtil::ResolveAside(m_server, m_port);
  m_eState = SocketState::StateConnecting;
  return m_lookup.wait_for(NetUtil::kQuickLookup) == std::future_status::timeout || TakeAddresses();
}

bool TcpSocket::TakeAddresses() {
  HostAnswer answer = std::exchange(m_lookup, {}).get();
  m_lastConnectTime = Clock::UnscaledTime();
  m_addresses = std::move(answer.Addresses);
  if (m_addresses.empty()) {
    SetErrorState(kHostNotFound, answer.Error);
  } else {
    std::vector<NetAddress> v6;
    if (!m_prefersV6) {
      NetUtil::IsHaveIpV4Address(m_addresses, m_addresses);
    } else if (NetUtil::IsHaveIpV6Address(m_addresses, v6)) {
      BLogger::Info("socket use addr ipV6: {0}, IP count:{1} AddressFamily[{2}]", m_server, v6.size(),
                    v6.front().Address.ss_family);
    }
    std::reverse(m_addresses.begin(), m_addresses.end());
    if (TryNextAddress()) return true;
  }
  m_eventHandler(ClientSocketEventType::EventConnectFail);
  return false;
}

bool TcpSocket::TryNextAddress() {
  int error = 0;
  while (!m_addresses.empty()) {
    NetAddress address = m_addresses.back();
    m_addresses.pop_back();
    CloseSocket();
    m_socket = socket(address.Address.ss_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    if (m_socket >= 0 && (connect(m_socket, reinterpret_cast<sockaddr*>(&address.Address), address.Length) == 0 ||
                          errno == EINPROGRESS)) {
      m_eState = SocketState::StateConnecting;
      return true;
    }
    error = errno;
  }
  CloseSocket();
  SetErrorState(NetworkCode(error), std::strerror(error));
  return false;
}

void TcpSocket::PollConnect() {
  if (m_eState != SocketState::StateConnecting) return;
  if (m_lookup.valid()) {
    if (m_lookup.wait_for(0s) == std::future_status::ready) TakeAddresses();
    return;
  }
  pollfd waiting{m_socket, POLLOUT, 0};
  if (poll(&waiting, 1, 0) <= 0) return;
  int error = 0;
  socklen_t size = sizeof error;
  getsockopt(m_socket, SOL_SOCKET, SO_ERROR, &error, &size);
  if (error == 0) {
    // Without this option a request waits until the server has confirmed the one before.
    int on = 1;
    setsockopt(m_socket, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
    m_connected = m_lastConnected = true;
    m_eState = SocketState::StateConnected;
    m_needNotify = ClientSocketEventType::EventConnected;
    return;
  }
  if (!m_addresses.empty() && TryNextAddress()) return;
  CloseSocket();
  SetErrorState(NetworkCode(error), std::strerror(error));
  m_needNotify = ClientSocketEventType::EventConnectFail;
}

// False when the next attempt has begun. The system itself gives up a look-up, after it has asked all name
// servers.
bool TcpSocket::CheckConnectTimeout() {
  if (m_lookup.valid()) return true;
  double waited = Clock::UnscaledTime() - m_lastConnectTime;
  if (m_connectTimeout <= 0 || m_eState != SocketState::StateConnecting || waited <= m_connectTimeout) return true;
  bool again = m_currConnectNum < m_connectRetryMaxNum;
  BLogger::Warning("connect timeout: {0} need retry:{1}, last connect time: {2}", waited, again,
                   m_lastConnectTime);
  if (again) {
    RetryConnect();
    return false;
  }
  Close();
  m_iErrorCode = NetworkCode(ETIMEDOUT);
  m_sErrorString = "connect timeout";
  m_needNotify = ClientSocketEventType::EventConnectFail;
  return true;
}

// Goes on with the next address: after a new look-up the silent one would be the first again. Once all were
// silent, those of IPv4 have the better chances.
void TcpSocket::RetryConnect() {
  ++m_currConnectNum;
  BLogger::Info("RetryConnect: {0}:{1} retrynum:{2}", m_server, m_port, m_currConnectNum);
  m_lastConnectTime = Clock::UnscaledTime();
  if (!TryNextAddress()) StartAttempt(false);
}

void TcpSocket::Close() {
  CloseSocket();
  m_addresses.clear();
  m_appSendBuff.Clear();
  m_appRecvBuff.Clear();
  m_eState = SocketState::StateInit;
  m_needNotify.reset();
  m_lastConnected = false;
  m_iErrorCode = 0;
}

void TcpSocket::Shutdown() {
  m_eState = SocketState::StateShutDown;
  if (m_connected) shutdown(m_socket, SHUT_RDWR);
  CloseSocket();
}

void TcpSocket::CloseSocket() {
  if (m_socket >= 0) close(m_socket);
  m_socket = -1;
  m_connected = false;
}

bool TcpSocket::Send(const uint8_t* data, int32_t offset, int32_t len) {
  if (m_appSendBuff.PushData(data, offset, len)) return true;
  BLogger::Warning("socket send buffer overflow, currsize[{0}], SendSize[{1}]", m_appSendBuff.GetDataLen(), len);
  return false;
}

int32_t TcpSocket::Recv(uint8_t* buf, int32_t iOffset, int32_t maxSize) {
  return m_appRecvBuff.FetchData(buf, iOffset, maxSize);
}

void TcpSocket::Update() {
  PollConnect();
  if (!CheckConnectTimeout()) return;
  if (m_needNotify) {
    ClientSocketEventType type = *std::exchange(m_needNotify, std::nullopt);
    BLogger::Info("notify socket event: {0}, connect:{1}:{2}", type, m_server, m_port);
    m_eventHandler(type);
  }
  if (m_eState == SocketState::StateSocketError) {
    BLogger::Info("socket error: {0}", m_sErrorString);
    Shutdown();
    m_iErrorCode = 0;
  } else if (m_connected) {
    ProcessSending();
    ProcessReceiving();
  }
  if (m_lastConnected && !m_connected) {
    m_lastConnected = false;
    if (m_eState == SocketState::StateConnected) m_eState = SocketState::StateShutDown;
    m_eventHandler(ClientSocketEventType::EventDisconnected);
  }
}

void TcpSocket::LateUpdate() {
  if (m_connected && m_eState != SocketState::StateSocketError) ProcessSending();
}

void TcpSocket::ProcessSending() {
  while (m_appSendBuff.GetDataLen() > 0) {
    auto run = m_appSendBuff.Front();
    ssize_t sent = send(m_socket, run.data(), run.size(), MSG_NOSIGNAL);
    if (sent < 0) {
      if (!MustWait(errno)) SetErrorState(NetworkCode(errno), std::strerror(errno));
      return;
    }
    m_appSendBuff.Drop(static_cast<int32_t>(sent));
  }
}

void TcpSocket::ProcessReceiving() {
  // Bytes that don't fit stay in the system's buffer. When that is full, the server has to wait.
  while (m_appRecvBuff.GetFreeLen() > 0) {
    auto run = m_appRecvBuff.Back();
    ssize_t received = recv(m_socket, run.data(), run.size(), 0);
    if (received == 0) return SetErrorState(kClosedByPeer, "close by peer");
    if (received < 0) {
      if (!MustWait(errno)) SetErrorState(NetworkCode(errno), std::strerror(errno));
      return;
    }
    m_appRecvBuff.Append(static_cast<int32_t>(received));
  }
}

void TcpSocket::SetErrorState(int32_t code, const std::string& text) {
  m_eState = SocketState::StateSocketError;
  m_iErrorCode = code;
  m_sErrorString = Format("errcode:{0}, err: {1}", code, text);
}
