// How datagrams reach the relay server. Builds whose platform has another way install their own.
#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>

#include "base/delegate.h"

namespace BattleCore {

class IBattleSocket {
 public:
  using OnHandleRead = Delegate<void(std::span<const uint8_t>)>;
  using BattleSocketOnConnect = Delegate<bool()>;

  virtual ~IBattleSocket() = default;
  // Opens the socket anew, with any free port of this machine. `onConnected` is called when the socket is ready to
  // send, and the answer is what it answers; true if the server's address isn't known yet.
  virtual bool Create(const std::string& server, int32_t port, const BattleSocketOnConnect& onConnected) = 0;
  virtual bool IsLookingUp() const { return false; }
  virtual void SetHandleRead(OnHandleRead handleRead) = 0;  // the bytes are valid only during the call
  virtual void Close() = 0;
  // Passes every datagram that has come to the read handler.
  virtual void Update() = 0;
  virtual bool SendTo(std::span<const uint8_t> data) = 0;
};

struct BattleSockectFactory {
  using BattleSocketCreateFunc = Delegate<std::unique_ptr<IBattleSocket>()>;
  // Without a function UDP is used.
  static void SetCreateFunc(BattleSocketCreateFunc createFunc);
  static std::unique_ptr<IBattleSocket> CreateBattleSocket();
};

}  // namespace BattleCore
