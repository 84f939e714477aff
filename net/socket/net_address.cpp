#include "net/socket/net_address.h"

#include <netdb.h>
#include <netinet/in.h>

#include <algorithm>
#include <chrono>
#include <cstring>
#include <map>
#include <thread>

using namespace std::chrono_literals;

namespace {
bool Pick(const std::vector<NetAddress>& all, bool v6, std::vector<NetAddress>& out) {
  std::vector<NetAddress> picked;
  for (const NetAddress& each : all) {
    if (each.IsV6() == v6) picked.push_back(each);
  }
  if (picked.empty()) return false;
  out = std::move(picked);
  return true;
}
}  // namespace

bool NetAddress::operator==(const NetAddress& other) const {
  if (Address.ss_family != other.Address.ss_family) return false;
  if (IsV6()) {
    const auto& one = reinterpret_cast<const sockaddr_in6&>(Address);
    const auto& two = reinterpret_cast<const sockaddr_in6&>(other.Address);
    return one.sin6_port == two.sin6_port && !std::memcmp(&one.sin6_addr, &two.sin6_addr, sizeof one.sin6_addr);
  }
  const auto& one = reinterpret_cast<const sockaddr_in&>(Address);
  const auto& two = reinterpret_cast<const sockaddr_in&>(other.Address);
  return one.sin_port == two.sin_port && one.sin_addr.s_addr == two.sin_addr.s_addr;
}

std::vector<NetAddress> NetUtil::Resolve(const std::string& host, int32_t port, std::string& error) {
  addrinfo hints{};
  hints.ai_socktype = SOCK_STREAM;
  hints.ai_flags = AI_NUMERICSERV;
  addrinfo* found = nullptr;
  int result = getaddrinfo(host.c_str(), std::to_string(port).c_str(), &hints, &found);
  std::vector<NetAddress> addresses;
  if (result != 0) {
    error = gai_strerror(result);
    return addresses;
  }
  for (addrinfo* each = found; each; each = each->ai_next) {
    if (each->ai_family != AF_INET && each->ai_family != AF_INET6) continue;
    NetAddress& address = addresses.emplace_back();
    std::memcpy(&address.Address, each->ai_addr, each->ai_addrlen);
    address.Length = each->ai_addrlen;
  }
  freeaddrinfo(found);
  if (addresses.empty()) error = "host has no address";
  // One address of IPv6 comes first, the others last: many networks know them, but have no way there.
  const auto firstV4 = std::stable_partition(addresses.begin(), addresses.end(),
                                             [](const NetAddress& each) { return each.IsV6(); });
  if (firstV4 != addresses.begin()) std::rotate(addresses.begin() + 1, firstV4, addresses.end());
  return addresses;
}

std::shared_future<HostAnswer> NetUtil::ResolveAside(const std::string& host, int32_t port) {
  static auto* const answers = new std::map<std::pair<std::string, int32_t>, std::shared_future<HostAnswer>>;
  std::shared_future<HostAnswer>& answer = (*answers)[{host, port}];
  if (answer.valid() && answer.wait_for(0s) == std::future_status::timeout) return answer;
  std::packaged_task<HostAnswer()> task([host, port] {
    HostAnswer answer;
    answer.Addresses = Resolve(host, port, answer.Error);
    return answer;
  });
  answer = task.get_future();
  // Whoever asked for a name may have given up before the answer. An address needs none.
  const bool isAddress = host.find_first_not_of("0123456789.") == std::string::npos;
  isAddress ? task() : std::thread(std::move(task)).detach();
  return answer;
}

bool NetUtil::IsHaveIpV6Address(const std::vector<NetAddress>& IPs, std::vector<NetAddress>& outIPs) {
  return Pick(IPs, true, outIPs);
}

bool NetUtil::IsHaveIpV4Address(const std::vector<NetAddress>& IPs, std::vector<NetAddress>& outIPs) {
  return Pick(IPs, false, outIPs);
}
