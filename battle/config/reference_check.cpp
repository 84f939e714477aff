/*
 * Turns each broken link into a line of text that names the table, row, field, missing id and
 * target table.
 */
#include "battle/config/reference_check.h"

#include "base/codec/field_access.h"

namespace BattleCore {

constexpr int32_t kMostShown = 50;

void ReferenceCheck::AddFault(const ProtoBase::RecordTable& table, const char* row, size_t number, uint32_t offset,
                              int64_t id, const char* target) {
  // Counting goes on past the limit, so that Faults can tell how many were left out.
  if (++m_count > kMostShown) return;
  const char* field = "";
  for (uint32_t i = 0; i < table.FieldCount; ++i) {
    if (table.Fields[i].Offset == offset) field = table.Fields[i].Name;
  }
  const int64_t key = ProtoBase::GetWhole(table.Fields[0].Type, row + table.Fields[0].Offset);
  // A first field of 0 or less can't name the row, so its place in the table is given, counted
  // from 1.
  const std::string place = key > 0 ? std::to_string(key) : Format("row {0}", number + 1);
  m_faults += Format("{0} {1}: {2} {3} is not in {4}\n", table.Name, place, field, id, target);
}

std::string ReferenceCheck::Faults() const {
  // With 53 faults, 50 are listed and the end reads "and 3 more".
  if (m_count > kMostShown) return m_faults + Format("and {0} more", m_count - kMostShown);
  // Cuts the last line break, if there is any text at all.
  return m_faults.substr(0, m_faults.size() - (m_count > 0));
}

}  // namespace BattleCore
