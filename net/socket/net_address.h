// Finds the network addresses of a host name.
#pragma once

#include <sys/socket.h>

#include <chrono>
#include <future>
#include <string>
#include <vector>

struct NetAddress {
  sockaddr_storage Address{};
  socklen_t Length = 0;

  bool IsV6() const { return Address.ss_family == AF_INET6; }
  bool operator==(const NetAddress& other) const;  // compares host and port
};

struct HostAnswer {
  std::vector<NetAddress> Addresses;  // in the order in which they are best tried
  std::string Error;                  // when there is none
};

struct NetUtil {
  static constexpr std::chrono::milliseconds kQuickLookup{200};  // most hosts are known by then

  // Blocks until the system has answered. Empty, with the reason in `error`, when the host has no address.
  static std::vector<NetAddress> Resolve(const std::string& host, int32_t port, std::string& error);
  // Asks in a thread of its own: in a network without a way out the system looks for an answer for a long time.
  // Whoever asks again meanwhile gets the same answer: begun anew, a slow look-up would never be in time.
  static std::shared_future<HostAnswer> ResolveAside(const std::string& host, int32_t port);
  // Copy the addresses of one kind to `outIPs`. Without any it stays as it is, and the answer is false.
  static bool IsHaveIpV6Address(const std::vector<NetAddress>& IPs, std::vector<NetAddress>& outIPs);
  static bool IsHaveIpV4Address(const std::vector<NetAddress>& IPs, std::vector<NetAddress>& outIPs);
};
