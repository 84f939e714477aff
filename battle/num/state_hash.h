// One number for the state of a battle: two runs that differ anywhere differ here.
#pragma once

#include <concepts>
#include <cstdint>

#include "battle/num/fp.h"

namespace BattleCore {

class StateHash {
 public:
  template <std::integral N>
  StateHash& Add(N value) {
    m_hash = (m_hash ^ static_cast<uint64_t>(value)) * 0x9E3779B97F4A7C15ull;
    m_hash ^= m_hash >> 32;
    return *this;
  }
  StateHash& Add(FP value) { return Add(value.RawValue()); }
  uint64_t Value() const { return m_hash; }

 private:
  uint64_t m_hash = 0x42;
};

}  // namespace BattleCore
