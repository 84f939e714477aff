/*
 * Runs one socket connection as a small state machine. Update polls the socket, whose events
 * change m_eConnState and call the registered handlers; then the received bytes, kept between
 * m_iRecvBuffHead and m_iRecvBuffTail, are opened frame by frame and handed to m_onRecvData. A
 * packet key has to be set before Connect. Handlers may call Connect or Close from inside an
 * event, so CloseConnect raises m_connection, and code that goes on after a handler compares it.
 */
#include "game/net/net_client.h"

#include <algorithm>

#include "core/log/b_logger.h"

namespace {
constexpr int32_t kMostFramesPerUpdate = 100;  // a burst is spread over several frames of the game
}

NetClient::NetClient(std::unique_ptr<IClientSocket> socket, const NetClientConfig& config)
    : m_socket(std::move(socket)),
      m_config(config),
      m_sendEncBuff(static_cast<size_t>(config.m_sendBuffSize)),
      m_recvBuff(static_cast<size_t>(config.m_recvBuffSize)) {
  m_frame.SetEncryptKey(config.encKey);
  // The socket keeps a pointer to this object, so the client must stay at its address while the
  // socket lives.
  m_socket->RegEventHandle(Delegate<void(ClientSocketEventType)>::Of<&NetClient::OnSocketEvent>(this));
}

bool NetClient::Connect(const std::string& serverHost, int32_t serverPort) {
  Close();
  m_serverHost = serverHost;
  m_serverPort = serverPort;
  BLogger::Warning("start connect server[{0}:{1}]...", serverHost, serverPort);
  // Set before the socket starts, for OnSocketEvent takes EventConnected only in this state.
  m_eConnState = GameClientConnState::StatusConnect;
  if (!m_frame.HasEncryptKey()) {
    OnConnectFailed(GameClientDisconnReason::ReasonOther, "no packet key is set");
    return false;
  }
  // Read after Close has raised it. Say it is 1: a failure reported inside m_socket->Connect makes
  // it 2, a handler that connects again makes it 3, and the check below leaves that new attempt
  // alone. The answer is still false, as it speaks of this attempt only.
  uint32_t attempt = m_connection;
  if (m_socket->Connect(serverHost, serverPort, m_config.connTimeout, m_config.connRetryMaxNum)) return true;
  // When the handler of the failure has begun the next attempt, there is nothing left to close here.
  if (m_connection == attempt) {
    CloseConnect();
    m_eConnState = GameClientConnState::StatusConnectFail;
  }
  return false;
}

void NetClient::Close() {
  CloseConnect();
  m_eConnState = GameClientConnState::StatusInit;
}

// Drops what belongs to one connection: unread bytes, frame sequence, socket. The state is left to
// the callers, which need different ones.
void NetClient::CloseConnect() {
  ++m_connection;
  m_iRecvBuffHead = m_iRecvBuffTail = 0;
  m_frame.ResetSequence();
  m_socket->Close();
}

bool NetClient::SendCsMsg(const ProtoBase::PbWriteBuf& buff, bool simpleEnc) {
  std::span<const uint8_t> packet(buff.getBeginPtr(), static_cast<size_t>(buff.getUsedSize()));
  int32_t length = m_frame.Seal(packet, simpleEnc, m_sendEncBuff);
  if (length == 0) {
    BLogger::ReportFatal("packet of {0} bytes is too long to be sent", packet.size());
    return false;
  }
  if (!m_socket->Send(m_sendEncBuff.data(), 0, length)) return false;
  // Moves on only after the socket has taken the frame; a packet that failed leaves its number to
  // the next one.
  m_frame.NextSequence();
  return true;
}

void NetClient::OnSocketEvent(ClientSocketEventType type) {
  switch (type) {
    case ClientSocketEventType::EventConnected:
      if (m_eConnState != GameClientConnState::StatusConnect) {
        BLogger::Warning("invalid connect status: {0}", m_eConnState);
        return;
      }
      m_eConnState = GameClientConnState::StatusConnected;
      return m_onConnected();
    case ClientSocketEventType::EventConnectFail:
      return OnConnectFailed(GameClientDisconnReason::ReasonSocketErr, m_socket->LastErrDesc());
    case ClientSocketEventType::EventDisconnected: return OnDisconnect(GameClientDisconnReason::ReasonSvrClose);
  }
}

void NetClient::OnConnectFailed(GameClientDisconnReason reason, const std::string& err) {
  BLogger::Warning("OnConnectFailed, sockerr[{0}] Desc[{1}] DisconectReason[{2}] ServerAddr[{3}:{4}]",
                   m_socket->LastSockError(), err, reason, m_serverHost, m_serverPort);
  CloseConnect();
  // State first, handler last: the handler may call Connect, and nothing here may overwrite what
  // that sets.
  m_eConnState = GameClientConnState::StatusConnectFail;
  m_onConnectFail(static_cast<int32_t>(reason), err);
}

void NetClient::OnDisconnect(GameClientDisconnReason reason) {
  if (m_eConnState == GameClientConnState::StatusConnect) return OnConnectFailed(reason, m_socket->LastErrDesc());
  // After a bad frame we have closed the connection ourselves, and the socket reports that end, too.
  if (m_eConnState != GameClientConnState::StatusConnected) return;
  BLogger::Warning("Connect server disconnect");
  m_eConnState = GameClientConnState::StatusClosed;
  m_onClosed(static_cast<int32_t>(reason), "closed by server");
}

void NetClient::Update() {
  m_socket->Update();
  for (int32_t i = 0; i < kMostFramesPerUpdate && HandleNextFrame(); ++i) {
  }
}

// False when there is nothing more to do in this update.
bool NetClient::HandleNextFrame() {
  if (m_eConnState != GameClientConnState::StatusConnected || !m_socket->IsConnected()) return false;

  PacketFrame::Head head;
  ProtoBase::PbReadBuf packet;
  std::string problem;
  for (;;) {
    // Made anew on each pass, because PullBytes moves the bytes and both indices.
    std::span<uint8_t> received(m_recvBuff.data() + m_iRecvBuffHead,
                                static_cast<size_t>(m_iRecvBuffTail - m_iRecvBuffHead));
    auto opened = PacketFrame::Opened::Incomplete;
    if (PacketFrame::ReadHead(received, head)) {
      if (!head.HasKnownMagic()) {
        RefuseFrame(Format("invalid pkg magic: {0}, server host:{1}, port:{2}, recv tail: {3}, last Cmd: {4}",
                           head.Magic, m_serverHost, m_serverPort, received.size(), m_frame.LastCmdId()));
        return false;
      }
      opened = m_frame.Open(head, received, m_recvBuff.size(), packet, problem);
    }
    if (opened == PacketFrame::Opened::Good) break;
    if (opened == PacketFrame::Opened::Bad) {
      RefuseFrame(problem);
      return false;
    }
    if (!PullBytes()) return false;
  }

  // The frame is done with even when its handler throws. A handler may also have closed or renewed the connection,
  // and with it emptied the buffer.
  struct Consume {
    NetClient& client;
    int32_t length;
    uint32_t connection;
    ~Consume() {
      // Connect in the handler has set head and tail to 0. Adding the old length, say 120, would
      // put the head 120 bytes past the tail.
      if (client.m_connection == connection) client.m_iRecvBuffHead += length;
    }
  } consume{*this, static_cast<int32_t>(head.PkgLen), m_connection};
  m_onRecvData(packet);
  return m_connection == consume.connection;
}

// Moves what is left of the buffer to its front and fills it up. False when nothing has arrived.
bool NetClient::PullBytes() {
  std::copy(m_recvBuff.begin() + m_iRecvBuffHead, m_recvBuff.begin() + m_iRecvBuffTail, m_recvBuff.begin());
  m_iRecvBuffTail -= m_iRecvBuffHead;
  m_iRecvBuffHead = 0;
  // With head 300, tail 420 and a buffer of 1000, 120 bytes have moved to the front and 880 are
  // free; if 500 arrive, the tail becomes 620.
  int32_t room = static_cast<int32_t>(m_recvBuff.size()) - m_iRecvBuffTail;
  int32_t arrived = m_socket->Recv(m_recvBuff.data(), m_iRecvBuffTail, room);
  m_iRecvBuffTail += arrived;
  return arrived > 0;
}

void NetClient::RefuseFrame(const std::string& problem) {
  // The unread bytes may stay in the buffer: the state that OnDisconnect sets keeps
  // HandleNextFrame from reading on, and the next Connect empties it.
  m_socket->Shutdown();
  OnDisconnect(GameClientDisconnReason::ReasonInvalidPkg);
  BLogger::Fatal("{0}", problem);
}
