// Datagrams over UDP. It never blocks for long: a slow look-up goes on aside, and Update opens the socket then.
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
  bool IsLookingUp() const override { return m_lookup.valid(); }
  void Close() override;
  void Update() override;
  bool SendTo(std::span<const uint8_t> data) override;

  // Opens the first address that works: a device without IPv6 can't send to every one.
  bool OpenFirst(const std::vector<NetAddress>& addresses, const BattleSocketOnConnect& onConnected);

 private:
  bool TakeAddresses();
  bool Open(const NetAddress& server);

  std::string m_host;  // the host that has `m_addresses`
  int32_t m_port = 0;
  std::vector<NetAddress> m_addresses;
  std::shared_future<HostAnswer> m_lookup;  // until its addresses are taken
  BattleSocketOnConnect m_onConnected;      // for then
  int m_socket = -1;
  NetAddress m_server;
  bool m_isHeard = false;  // the server has answered from this address
  OnHandleRead m_handleRead;
};

}  // namespace BattleCore
