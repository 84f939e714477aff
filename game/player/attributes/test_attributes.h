// Numbers of attributes in tests.
#pragma once

#include <cstdint>

inline constexpr int32_t kAtk = 1, kHp = 2;
