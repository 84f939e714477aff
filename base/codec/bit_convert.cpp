/*
 * The integer overloads share one template that checks the destination, copies the value's bytes
 * and advances the caller's offset. The float pair only reinterprets 32 bits and touches no
 * buffer.
 */
#include "base/codec/bit_convert.h"

#include <bit>
#include <cstring>

#include "base/error.h"

namespace QexGame {
namespace {
template <class T>
void Store(T value, std::span<uint8_t> dest, int32_t& offset) {
  if (!dest.data()) throw GameError("missing argument: dest");
  // The size test must come before the subtraction, which is unsigned: 3 bytes minus a 4-byte
  // value would wrap to a huge limit. With 7 bytes, the last offset that takes 4 is 3.
  if (offset < 0 || dest.size() < sizeof value || static_cast<size_t>(offset) > dest.size() - sizeof value) {
    throw GameError("argument out of range: offset");
  }
  std::memcpy(&dest[static_cast<size_t>(offset)], &value, sizeof value);
  offset += sizeof value;
}
}  // namespace

void UnsafeBitConvert::WriteBytes(uint32_t value, std::span<uint8_t> dest, int32_t& offset) {
  Store(value, dest, offset);
}
void UnsafeBitConvert::WriteBytes(uint16_t value, std::span<uint8_t> dest, int32_t& offset) {
  Store(value, dest, offset);
}
void UnsafeBitConvert::WriteBytes(uint64_t value, std::span<uint8_t> dest, int32_t& offset) {
  Store(value, dest, offset);
}
int32_t UnsafeBitConvert::FloatToInt(float value) { return std::bit_cast<int32_t>(value); }
float UnsafeBitConvert::IntToFloat(int32_t bits) { return std::bit_cast<float>(bits); }

}  // namespace QexGame
