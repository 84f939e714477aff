// Numbers to and from bytes at any alignment. Compilers turn each of these into one or two instructions.
#pragma once

#include <bit>
#include <cstdint>
#include <cstring>

namespace ProtoBase {
template <size_t kSize>
struct BitsOf;
template <>
struct BitsOf<1> {
  using Type = uint8_t;
  static Type Swap(Type bits) { return bits; }
};
template <>
struct BitsOf<2> {
  using Type = uint16_t;
  static Type Swap(Type bits) { return __builtin_bswap16(bits); }
};
template <>
struct BitsOf<4> {
  using Type = uint32_t;
  static Type Swap(Type bits) { return __builtin_bswap32(bits); }
};
template <>
struct BitsOf<8> {
  using Type = uint64_t;
  static Type Swap(Type bits) { return __builtin_bswap64(bits); }
};

// Copies one value of kSize bytes, turning it between this machine's order and the network's.
template <size_t kSize>
inline void CopySwapped(void* to, const void* from) {
  typename BitsOf<kSize>::Type bits;
  std::memcpy(&bits, from, kSize);
  if constexpr (std::endian::native == std::endian::little) bits = BitsOf<kSize>::Swap(bits);
  std::memcpy(to, &bits, kSize);
}
}  // namespace ProtoBase
