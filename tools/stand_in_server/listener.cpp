#include "tools/stand_in_server/listener.h"

#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <utility>

#include "base/error.h"

namespace stand_in {

Line::Line(Line&& other) noexcept : m_handle(std::exchange(other.m_handle, -1)) {}

Line& Line::operator=(Line&& other) noexcept {
  std::swap(m_handle, other.m_handle);
  return *this;
}

void Line::Close() {
  if (m_handle >= 0) close(m_handle);
  m_handle = -1;
}

bool Line::Read(std::string& into) {
  char part[65536];
  for (;;) {
    ssize_t count = recv(m_handle, part, sizeof part, MSG_DONTWAIT);
    if (count > 0) {
      into.append(part, static_cast<size_t>(count));
    } else {
      return count < 0 && (errno == EAGAIN || errno == EINTR);
    }
  }
}

void Line::Write(std::string& from) {
  if (from.empty()) return;
  ssize_t count = send(m_handle, from.data(), from.size(), MSG_DONTWAIT | MSG_NOSIGNAL);
  if (count > 0) from.erase(0, static_cast<size_t>(count));
}

Listener::Listener(int32_t port) : m_handle(socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0)) {
  int on = 1;
  setsockopt(m_handle, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_port = htons(static_cast<uint16_t>(port));
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socklen_t size = sizeof address;
  if (bind(m_handle, reinterpret_cast<sockaddr*>(&address), size) != 0 || listen(m_handle, 16) != 0) {
    std::string problem = std::strerror(errno);
    close(m_handle);
    throw GameError("port " + std::to_string(port) + ": " + problem);
  }
  getsockname(m_handle, reinterpret_cast<sockaddr*>(&address), &size);
  m_port = ntohs(address.sin_port);
}

Listener::~Listener() { close(m_handle); }

Line Listener::Accept() {
  int handle = accept4(m_handle, nullptr, nullptr, SOCK_CLOEXEC);
  int on = 1;
  if (handle >= 0) setsockopt(handle, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
  return Line(handle);
}

}  // namespace stand_in
