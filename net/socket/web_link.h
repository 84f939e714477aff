// One web-socket connection over the library that we use. It works only inside Poll, so events come on the main
// thread.
#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>

#include "base/delegate.h"

class WebLink {
 public:
  enum class State { Connecting, Open, Closed, Failed };
  using OnMessage = Delegate<void(std::span<const uint8_t>)>;

  // An address such as "wss://host:port/path". A longer message than `mostBytes` ends the connection.
  static std::unique_ptr<WebLink> Open(const std::string& address, int32_t mostBytes, OnMessage onMessage);
  // What a server says to show that it has understood the key of a greeting.
  static std::string AnswerTo(const std::string& key);
  // Tells the other side.
  virtual ~WebLink() = default;

  virtual State Poll() = 0;
  virtual void Send(std::span<const uint8_t> message) = 0;

  int32_t Code = 0;  // why it is closed, or -1 when it failed
  std::string Reason;
};
