// Values as bytes in this machine's order. Storing works at any alignment and keeps no state, so battles may
// encode on several threads at once.
#pragma once

#include <cstdint>
#include <span>

namespace QexGame {

struct UnsafeBitConvert {
  // Stores the value at dest[offset] and moves the offset behind it. Raises an error that names the bad argument.
  static void WriteBytes(uint32_t value, std::span<uint8_t> dest, int32_t& offset);
  static void WriteBytes(uint16_t value, std::span<uint8_t> dest, int32_t& offset);
  static void WriteBytes(uint64_t value, std::span<uint8_t> dest, int32_t& offset);
  static int32_t FloatToInt(float value);
  static float IntToFloat(int32_t bits);
};

}  // namespace QexGame
