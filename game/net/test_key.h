// The key that seals packets in tests and measurements.
#pragma once

#include <string>

inline const std::string kTestKey = "sixteen letters!";
