// How a request to a server ended: the first argument of every reply handler.
#pragma once

#include <cstdint>
#include <string_view>

enum class CSMsgResult : int32_t { NoError, NetworkError, InternalError, MsgTimeOut, PingTimeOut };

inline std::string_view EnumName(CSMsgResult result) {
  constexpr std::string_view kNames[] = {"NoError", "NetworkError", "InternalError", "MsgTimeOut", "PingTimeOut"};
  size_t index = static_cast<size_t>(result);
  return index < std::size(kNames) ? kNames[index] : std::string_view();
}
