#include "battle/lut/built_lut.h"

#include <fstream>
#include <iterator>
#include <string>

#include "battle/num/fix64_lut.h"

void BattleCore::LoadBuiltLut() {
  if (!Fix64LutData::SinLut.empty()) return;
  std::ifstream file(BUILT_LUT_FILE, std::ios::binary);
  Fix64LutData::LoadLut(std::string{std::istreambuf_iterator<char>(file), {}});
}
