#include "battle/relay/udp_socket.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <utility>

#include "core/log/b_logger.h"

namespace BattleCore {
namespace {

BattleSockectFactory::BattleSocketCreateFunc g_createFunc;

}  // namespace

void BattleSockectFactory::SetCreateFunc(BattleSocketCreateFunc createFunc) {
  g_createFunc = std::move(createFunc);
}

std::unique_ptr<IBattleSocket> BattleSockectFactory::CreateBattleSocket() {
  return g_createFunc ? g_createFunc() : std::make_unique<UdpSocket>();
}

// Looking up a host can take many seconds on a bad line. So a battle that connects again uses the addresses that
// were found before, and the one that was silent last.
bool UdpSocket::Create(const std::string& server, int32_t port, const BattleSocketOnConnect& onConnected) {
  Close();
  if (server != m_host || port != m_port) m_addresses.clear();
  const auto used = std::find(m_addresses.begin(), m_addresses.end(), m_server);
  if (!m_isHeard && used != m_addresses.end()) std::rotate(m_addresses.begin(), used + 1, m_addresses.end());
  if (OpenFirst(m_addresses, onConnected)) return true;
  m_host = server;
  m_port = port;
  m_onConnected = onConnected;
  m_lookup = NetUtil::ResolveAside(server, port);
  return m_lookup.wait_for(NetUtil::kQuickLookup) == std::future_status::timeout || TakeAddresses();
}

bool UdpSocket::TakeAddresses() {
  std::vector<NetAddress> found = std::exchange(m_lookup, {}).get().Addresses;
  if (found.empty()) {
    BLogger::Warning("GetEndPoint failed: {0}:{1}", m_host, m_port);
    return false;
  }
  m_addresses = std::move(found);
  return OpenFirst(m_addresses, m_onConnected);
}

bool UdpSocket::OpenFirst(const std::vector<NetAddress>& addresses, const BattleSocketOnConnect& onConnected) {
  return std::any_of(addresses.begin(), addresses.end(),
                     [&](const NetAddress& each) { return Open(each) && onConnected && onConnected(); });
}

bool UdpSocket::Open(const NetAddress& server) {
  Close();
  m_server = server;
  m_isHeard = false;
  m_socket = socket(m_server.Address.ss_family, SOCK_DGRAM, 0);
  if (m_socket < 0) return false;
  fcntl(m_socket, F_SETFL, fcntl(m_socket, F_GETFL) | O_NONBLOCK);
  fcntl(m_socket, F_SETFD, FD_CLOEXEC);
  return true;
}

void UdpSocket::Close() {
  if (m_socket >= 0) close(m_socket);
  m_socket = -1;
  m_lookup = {};
}

bool UdpSocket::SendTo(std::span<const uint8_t> data) {
  if (m_socket < 0) {
    BLogger::Warning("send to server failed, socket is null");
    return false;
  }
  const ssize_t sent = sendto(m_socket, data.data(), data.size(), MSG_NOSIGNAL,
                              reinterpret_cast<const sockaddr*>(&m_server.Address), m_server.Length);
  if (sent == static_cast<ssize_t>(data.size())) return true;
  BLogger::Warning("Send to server failed: {0}, {1}", errno, std::strerror(errno));
  return false;
}

// Ignores datagrams that come from another address than the server's. The system can't do that check: a socket
// tied to an address breaks when the player changes the network. The handler may close the socket.
void UdpSocket::Update() {
  if (IsLookingUp() && m_lookup.wait_for(std::chrono::seconds(0)) == std::future_status::ready) TakeAddresses();
  uint8_t buffer[1 << 16];  // for any datagram: one that doesn't fit would come again and again
  while (m_socket >= 0) {
    NetAddress sender{.Length = sizeof sender.Address};
    const ssize_t size =
        recvfrom(m_socket, buffer, sizeof buffer, 0, reinterpret_cast<sockaddr*>(&sender.Address), &sender.Length);
    if (size < 0) {
      if (errno != EAGAIN && errno != EWOULDBLOCK) {
        BLogger::Warning("socket receive failed: {0}, {1}", errno, std::strerror(errno));
      }
      return;
    }
    if (size > 0 && sender == m_server) {
      m_isHeard = true;
      m_handleRead(std::span(buffer, static_cast<size_t>(size)));
    }
  }
}

}  // namespace BattleCore
