#include "battle/config/reference_check.h"

namespace BattleCore {

constexpr int32_t kMostShown = 50;

void ReferenceCheck::AddFault(const ProtoBase::RecordTable& table, size_t number, uint32_t offset, int64_t id,
                              const char* target) {
  if (++m_count > kMostShown) return;
  const char* field = "";
  for (uint32_t i = 0; i < table.FieldCount; ++i) {
    if (table.Fields[i].Offset == offset) field = table.Fields[i].Name;
  }
  m_faults += Format("{0} row {1}: {2} {3} is not in {4}\n", table.Name, number + 1, field, id, target);
}

std::string ReferenceCheck::Faults() const {
  if (m_count > kMostShown) return m_faults + Format("and {0} more", m_count - kMostShown);
  return m_faults.substr(0, m_faults.size() - (m_count > 0));
}

}  // namespace BattleCore
