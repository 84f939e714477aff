// How the ratio of a purchase rolls: in steps of a tenth, a few times through all that are possible, and then up
// to the true one. It always ends after its time.
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

struct RatioRoll {
  // `paid` diamonds were bought, `got` is what they became; the ratios are the lowest and the highest possible.
  RatioRoll(uint32_t paid, uint32_t got, float lowest, float highest, int32_t loops) {
    m_lowest = Tenths(lowest);
    m_steps = std::max(Tenths(highest) - m_lowest, 0) + 1;
    m_result = paid == 0 ? 0 : static_cast<int32_t>(static_cast<uint64_t>(got) * 10 / paid);
    const int32_t climb = std::clamp(m_result - m_lowest, 0, m_steps - 1);
    m_total = std::max(loops, 0) * m_steps + climb;
  }
  int32_t Total() const { return m_total; }
  float Result() const { return static_cast<float>(m_result) / 10; }
  // The ratio that is shown after `part` of the time.
  float At(float part) const {
    if (part >= 1) return Result();
    const auto step = static_cast<int32_t>(part * static_cast<float>(m_total));
    return static_cast<float>(m_lowest + step % m_steps) / 10;
  }

 private:
  static int32_t Tenths(float ratio) { return static_cast<int32_t>(std::lround(ratio * 10)); }

  int32_t m_lowest, m_steps, m_result, m_total;
};
