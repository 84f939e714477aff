#include "net/socket/web_socket.h"

#include "core/log/b_logger.h"
#include "engine/frame/clock.h"

namespace {
constexpr int32_t kRecvBuffSize = 2097152;
}

ClientWebSocket::ClientWebSocket() : m_appRecvBuff(kRecvBuffSize, false) {}

std::string ClientWebSocket::AddressOf(const std::string& server, int32_t port) {
  if (server.starts_with("wss:") && port == 443) return server;
  return Format("{0}:{1}", server, port);
}

bool ClientWebSocket::Connect(const std::string& server, int32_t port, int32_t iTimeout, int32_t retryNum) {
  std::string address = AddressOf(server, port);
  BLogger::Warning("start connect web socket {0}", address);
  if (retryNum < 1) {
    BLogger::Info("socket connect retry num is zero, set default 1");
    retryNum = 1;
  }
  if (m_eState == SocketState::StateConnecting) {
    BLogger::Info("socket is connectting now...");
    return false;
  }
  Close();
  m_connectRetryMaxNum = retryNum;
  m_connectTimeout = iTimeout;
  m_connServer = address;
  m_currConnectNum = 0;
  TryConnect();
  return true;
}

void ClientWebSocket::TryConnect() {
  m_lastConnectTime = Clock::UnscaledTime();
  ++m_currConnectNum;
  m_eState = SocketState::StateConnecting;
  if (m_link && m_link->TryNext()) return;  // a new link would begin with the address that is silent
  m_link = WebLink::Open(m_connServer, kRecvBuffSize, WebLink::OnMessage::Of<&ClientWebSocket::OnMessage>(this));
}

void ClientWebSocket::CheckConnectTimeout() {
  // The system itself gives up a look-up, after it has asked all name servers.
  if (m_link->IsLookingUp()) m_lastConnectTime = Clock::UnscaledTime();
  double waited = Clock::UnscaledTime() - m_lastConnectTime;
  if (m_connectTimeout <= 0 || m_eState != SocketState::StateConnecting || waited <= m_connectTimeout) return;
  bool again = m_currConnectNum < m_connectRetryMaxNum;
  BLogger::Warning("connect timeout: {0} need retry:{1}, last connect time: {2}", waited, again,
                   m_lastConnectTime);
  if (again) return TryConnect();
  SetErrorState(-1, "connect time out");
  m_eventHandler(ClientSocketEventType::EventConnectFail);
}

void ClientWebSocket::Close() {
  m_link.reset();
  m_eState = SocketState::StateInit;
  m_appRecvBuff.Clear();
  m_lastSockError = 0;
  m_lastErrDesc.clear();
}

bool ClientWebSocket::Send(const uint8_t* data, int32_t offset, int32_t len) {
  if (!IsConnected()) return false;
  m_link->Send({data + offset, static_cast<size_t>(len)});
  return true;
}

bool ClientWebSocket::OnMessage(std::span<const uint8_t> bytes) {
  return m_appRecvBuff.PushData(bytes.data(), 0, static_cast<int32_t>(bytes.size()));
}

void ClientWebSocket::Update() {
  if (!m_link) return;
  CheckConnectTimeout();
  if (m_link && m_eState != SocketState::StateSocketError) {
    WebLink::State state = m_link->Poll();
    bool wasOpened = state == WebLink::State::Open || state == WebLink::State::Closed;
    if (wasOpened && m_eState == SocketState::StateConnecting) {
      // All that the server has sent is read first, also when it has sent and closed within one frame.
      m_eState = SocketState::StateConnected;
      m_eventHandler(ClientSocketEventType::EventConnected);
    } else if (state == WebLink::State::Closed && m_appRecvBuff.GetDataLen() == 0) {
      SetErrorState(m_link->Code, m_link->Reason);
      m_eventHandler(ClientSocketEventType::EventDisconnected);
    } else if (state == WebLink::State::Failed) {
      SetErrorState(m_link->Code, m_link->Reason);
      m_eventHandler(ClientSocketEventType::EventConnectFail);
    }
  }
  if (m_eState == SocketState::StateSocketError) {
    BLogger::Info("socket error: {0}", m_lastErrDesc);
    Close();
  }
}

void ClientWebSocket::SetErrorState(int32_t code, const std::string& text) {
  m_eState = SocketState::StateSocketError;
  m_lastSockError = code;
  m_lastErrDesc = Format("errcode:{0}, err: {1}", code, text);
}
