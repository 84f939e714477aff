// Connections from this machine, taken and served without ever waiting.
#pragma once

#include <cstdint>
#include <string>

namespace stand_in {

class Line {
 public:
  explicit Line(int handle) : m_handle(handle) {}
  Line(Line&& other) noexcept;
  Line& operator=(Line&& other) noexcept;
  ~Line() { Close(); }

  // Adds what has arrived. False when the other side has left.
  bool Read(std::string& into);
  // Writes as much as the system accepts, and takes it from the front.
  void Write(std::string& from);
  void Close();
  bool IsOpen() const { return m_handle >= 0; }

 private:
  int m_handle;
};

class Listener {
 public:
  // The port 0 picks a free one.
  explicit Listener(int32_t port);
  ~Listener();
  Listener(const Listener&) = delete;

  int32_t Port() const { return m_port; }
  // An open line, or a closed one when nobody waits.
  Line Accept();

 private:
  int m_handle;
  int32_t m_port;
};

}  // namespace stand_in
