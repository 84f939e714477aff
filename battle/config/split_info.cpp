/*
 * Decodes the index of a split table: a count of parts, then for each part its number, a count of
 * keys and the keys. Empty input gives no parts.
 */
#include "battle/config/split_info.h"

#include "base/error.h"

namespace BattleCore {

SplitInfo::SplitInfo(const std::string& bytes) {
  if (bytes.empty()) return;
  size_t position = 0;
  // Numbers in an index begin with their lowest byte, unlike those in tables.
  auto next = [&] {
    if (bytes.size() - position < 4) throw GameError("the index of a table's parts is cut short");
    uint32_t value = 0;
    // The bytes 01 02 00 00 give 1 + 2 * 256 = 513.
    for (int32_t i = 0; i < 4; ++i)
      value |= static_cast<uint32_t>(static_cast<uint8_t>(bytes[position++])) << 8 * i;
    return value;
  };
  const int32_t partCount = static_cast<int32_t>(next());
  for (int32_t i = 0; i < partCount; ++i) {
    const uint32_t part = next();
    const int32_t keyCount = static_cast<int32_t>(next());
    if (part != 0) m_parts.push_back(part);
    for (int32_t k = 0; k < keyCount; ++k) {
      // The keys of part 0 are read too, though not kept, because the next part begins after them.
      const uint32_t key = next();
      // A key listed again moves to the later part.
      if (part != 0) m_partOf[key] = part;
    }
  }
}

}  // namespace BattleCore
