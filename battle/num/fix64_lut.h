// The tables behind FP::Sin, Cos and Tan. The program reads the file "Config/FixLibData/Fix64LutData" once, before
// the first battle, and hands its bytes in; every client and the server must use the same file.
// Tests load it with LoadBuiltLut() of battle/lut.
#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

namespace BattleCore {

struct Fix64LutData {
  // Entry i belongs to the angle i * (pi / 2) / 205886; raw values.
  static std::vector<int64_t> SinLut;
  static std::vector<int64_t> TanLut;

  // Raises a GameError, and keeps the tables as they are, when the bytes are no such file.
  static void LoadLut(std::string_view bytes);
};

}  // namespace BattleCore
