// Collects exceptions that the game has survived: whoever calls handlers reports what they raise.
#pragma once

#include <string>
#include <utility>

#include "base/console.h"

class HeardExceptions {
 public:
  HeardExceptions() { console::OnMessage.Add<&HeardExceptions::Hear>(this); }
  ~HeardExceptions() { console::OnMessage.Remove<&HeardExceptions::Hear>(this); }
  HeardExceptions(const HeardExceptions&) = delete;
  // All exceptions since the last call, each on a line.
  std::string Take() { return std::exchange(m_all, ""); }

 private:
  void Hear(ConsoleKind kind, const std::string& message, const std::string&) {
    if (kind == ConsoleKind::Exception) m_all += message + "\n";
  }
  std::string m_all;
};
