// The index of a table that is kept in parts: which part has the rows of which keys.
#pragma once

#include <string>
#include <vector>

#include "battle/num/flat_map.h"

namespace BattleCore {

class SplitInfo {
 public:
  // No bytes are an empty index. Bytes that end too early raise a GameError.
  explicit SplitInfo(const std::string& bytes);

  const std::vector<uint32_t>& Parts() const { return m_parts; }
  // 0 when no part has the key. Of several the last one has it.
  uint32_t PartOf(uint32_t key) const { return m_partOf.Get(key); }

 private:
  std::vector<uint32_t> m_parts;
  FlatMap<uint32_t, uint32_t> m_partOf;
};

}  // namespace BattleCore
