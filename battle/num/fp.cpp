#include "battle/num/fp.h"

#include <array>

#include "base/error.h"

namespace BattleCore {
namespace {

// kRootOfTop[i] is the root of 256 * (i + 64), a little above: the first eight bits of any root.
constexpr std::array<uint8_t, 192> kRootOfTop = [] {
  std::array<uint8_t, 192> roots{};
  uint32_t root = 128;
  for (uint32_t i = 0; i < roots.size(); ++i) {
    while ((root + 1) * (root + 1) <= 256 * (i + 64) + 255) ++root;
    roots[i] = static_cast<uint8_t>(root);
  }
  return roots;
}();

// The whole root of x, where one of the top two bits of x is set. Each line doubles the number of right bits.
uint64_t WholeRoot(uint64_t x) {
  uint32_t root = kRootOfTop[(x >> 56) - 64];
  root = (root << 7) + static_cast<uint32_t>(x >> 41) / root;
  const uint64_t close = (static_cast<uint64_t>(root) << 15) + (x >> 17) / root;  // at most one above
  return close - (static_cast<unsigned __int128>(close) * close > x);
}

}  // namespace

FP FP::Sqrt(FP x) {
  if (x._serializedValue <= 0) {
    if (x._serializedValue == 0) return x;
    throw GameError("Negative value passed to Sqrt");
  }
  // The root of raw * 2^32, taken from the raw moved up to the top, then moved back down.
  const int shift = std::countl_zero(Bits(x)) / 2;
  const uint64_t top = Bits(x) << 2 * shift;
  const uint64_t high = WholeRoot(top);
  const uint64_t wide = (high << 16) + ((top - high * high) << 15) / high;  // at most one above the root
  uint64_t root = wide >> shift;
  const unsigned __int128 square = static_cast<unsigned __int128>(Bits(x)) << 32;
  if (static_cast<unsigned __int128>(root) * root > square) --root;
  const uint64_t rest = static_cast<uint64_t>(square - static_cast<unsigned __int128>(root) * root);
  return Wrapped(root + (rest > root));
}

}  // namespace BattleCore
