// Odds and ends of the framework.
#pragma once

#include <cstdint>
#include <string_view>

struct VqZundaUtil {
  // Stored records are found again by this number: it must never change.
  static constexpr int32_t GetHashCodeByString(std::string_view text) {
    uint32_t hash = 2166136261u;
    for (char letter : text) hash = (hash ^ static_cast<uint8_t>(letter)) * 16777619u;
    return static_cast<int32_t>(hash);
  }
};
