// The index of a table that is kept in parts: which part has the rows of which keys.
#pragma once

#include <string>
#include <vector>

#include "battle/num/flat_map.h"

namespace BattleCore {

class SplitInfo {
 public:
  // Without bytes the index is empty. Raises a GameError when they end too early.
  explicit SplitInfo(const std::string& bytes);

  const std::vector<uint32_t>& Parts() const { return m_parts; }
  // 0 when no part has the key. If several have it, the last one counts.
  uint32_t PartOf(uint32_t key) const { return m_partOf.Get(key); }

 private:
  std::vector<uint32_t> m_parts;
  FlatMap<uint32_t, uint32_t> m_partOf;
};

}  // namespace BattleCore
