#include "battle/config/reference_check.h"

namespace BattleCore {

constexpr int32_t kMostShown = 50;

void ReferenceCheck::AddFault(const ProtoBase::RecordTable& table, const void* row, size_t number, uint32_t offset,
                              int64_t id, const char* target) {
  m_rows.push_back({&table, row});
  if (++m_count > kMostShown) return;
  const char* field = "";
  for (uint32_t i = 0; i < table.FieldCount; ++i) {
    if (table.Fields[i].Offset == offset) field = table.Fields[i].Name;
  }
  m_faults += Format("{0} row {1}: {2} {3} is not in {4}\n", table.Name, number + 1, field, id, target);
}

void ReferenceCheck::Raise() const {
  if (m_count > kMostShown) throw GameError(m_faults + Format("and {0} more", m_count - kMostShown));
  if (m_count > 0) throw GameError(m_faults.substr(0, m_faults.size() - 1));
}

const std::string& ReferenceCheck::DropTo(BadRows& badRows) const {
  for (const auto& [table, row] : m_rows) badRows.Add(*table, row);
  return m_faults;
}

}  // namespace BattleCore
