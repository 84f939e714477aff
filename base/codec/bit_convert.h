// Values as bytes in this machine's order. The mode chosen at start-up changes no byte: stores work at any
// alignment and share nothing, so battles on other threads may encode too.
#pragma once

#include <cstdint>
#include <span>

namespace QexGame {

enum class ProtoUnsafeBitMode : int32_t { UnsafeModeNoAlign = 0, UnSafeModeAlign = 1 };

struct UnsafeBitConvert {
  static void SetBitMode(ProtoUnsafeBitMode mode);

  // Stores the value at dest[offset] and moves the offset behind it. Raises an error that names the bad argument.
  static void WriteBytes(uint32_t value, std::span<uint8_t> dest, int32_t& offset);
  static void WriteBytes(uint16_t value, std::span<uint8_t> dest, int32_t& offset);
  static void WriteBytes(uint64_t value, std::span<uint8_t> dest, int32_t& offset);
  static int32_t FloatToInt(float value);
  static float IntToFloat(int32_t bits);
};

}  // namespace QexGame
