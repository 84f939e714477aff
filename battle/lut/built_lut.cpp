/*
 * Reads the whole table file as raw bytes for LoadLut(), unless the sine table already has entries
 * from an earlier load.
 */
#include "battle/lut/built_lut.h"

#include <filesystem>
#include <fstream>
#include <string>

#include "battle/num/fix64_lut.h"

void BattleCore::LoadBuiltLut() {
  if (!Fix64LutData::SinLut.empty()) return;
  std::string bytes(std::filesystem::file_size(BUILT_LUT_FILE), '\0');
  std::ifstream(BUILT_LUT_FILE, std::ios::binary).read(bytes.data(), static_cast<std::streamsize>(bytes.size()));
  Fix64LutData::LoadLut(bytes);
}
