// A web-socket connection, built on the library wslay. It works only within Poll, so events come on the main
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
  // False when there is no room for the message.
  using OnMessage = Delegate<bool(std::span<const uint8_t>)>;

  // `address` is such as "wss://host:port/path". A message that is longer than `mostBytes`, or finds no room, ends
  // the connection: without it the stream would go on as if nothing were missing.
  static std::unique_ptr<WebLink> Open(const std::string& address, int32_t mostBytes, OnMessage onMessage);
  // The answer by which a server shows that it has understood the key of a greeting.
  static std::string AnswerTo(const std::string& key);
  // Tells the server that the connection ends.
  virtual ~WebLink() = default;

  // The server's address isn't known yet.
  virtual bool IsLookingUp() const { return false; }
  // Leaves an address that is silent for the server's next one. False when there is none.
  virtual bool TryNext() { return false; }
  virtual State Poll() = 0;
  virtual void Send(std::span<const uint8_t> message) = 0;

  int32_t Code = 0;  // why the connection is closed; -1: it has failed
  std::string Reason;
};
