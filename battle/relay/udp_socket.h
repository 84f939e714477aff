// Datagrams over UDP. It never blocks except to look up a new host.
#pragma once

#include <vector>

#include "battle/relay/battle_socket.h"
#include "net/socket/net_address.h"

namespace BattleCore {

class UdpSocket final : public IBattleSocket {
 public:
  UdpSocket() = default;
  ~UdpSocket() override { Close(); }
  UdpSocket(const UdpSocket&) = delete;
  UdpSocket& operator=(const UdpSocket&) = delete;

  bool Create(const std::string& server, int32_t port, const BattleSocketOnConnect& onConnected) override;
  void SetHandleRead(OnHandleRead handleRead) override { m_handleRead = std::move(handleRead); }
  void Close() override;
  void Update() override;
  bool SendTo(std::span<const uint8_t> data) override;

  // Opens the first address that works: a device without IPv6 can't send to every one.
  bool OpenFirst(std::vector<NetAddress> addresses, const BattleSocketOnConnect& onConnected);

 private:
  bool Open(const NetAddress& server);

  std::string m_host;  // the host that has `m_addresses`
  int32_t m_port = 0;
  std::vector<NetAddress> m_addresses;
  int m_socket = -1;
  NetAddress m_server;
  OnHandleRead m_handleRead;
};

}  // namespace BattleCore
