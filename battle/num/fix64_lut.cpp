/*
 * Unpacks the sine and tangent tables from one block of bytes: two counts, then all sines, then
 * all tangents. Each read shortens the view, so the order of the calls is the layout of the file.
 */
#include "battle/num/fix64_lut.h"

#include "base/error.h"
#include "battle/num/fp.h"

namespace BattleCore {
namespace {

// Reads one big-endian number, and takes its bytes off the front of `bytes`.
template <class N>
N Read(std::string_view& bytes) {
  uint64_t value = 0;
  // Without the cast, a byte above 127 could be sign-extended and overwrite the bits already read.
  for (size_t i = 0; i < sizeof(N); ++i) value = value << 8 | static_cast<uint8_t>(bytes[i]);
  bytes.remove_prefix(sizeof(N));
  return static_cast<N>(value);
}

std::vector<int64_t> ReadTable(std::string_view& bytes) {
  std::vector<int64_t> table(FP::LUT_SIZE);
  for (int64_t& entry : table) entry = Read<int64_t>(bytes);
  return table;
}

}  // namespace

std::vector<int64_t> Fix64LutData::SinLut;
std::vector<int64_t> Fix64LutData::TanLut;

void Fix64LutData::LoadLut(std::string_view bytes) {
  // Read() checks no bounds, so the exact size has to be settled first.
  if (bytes.size() != 2 * sizeof(int32_t) + 2 * FP::LUT_SIZE * sizeof(int64_t)) {
    throw GameError("the sine and tangent tables have " + std::to_string(bytes.size()) + " bytes");
  }
  const int32_t sinCount = Read<int32_t>(bytes);
  const int32_t tanCount = Read<int32_t>(bytes);
  if (sinCount != FP::LUT_SIZE || tanCount != FP::LUT_SIZE) {
    throw GameError("the sine and tangent tables announce a wrong number of entries");
  }
  SinLut = ReadTable(bytes);
  TanLut = ReadTable(bytes);
}

}  // namespace BattleCore
