/*
 * Packs rows into one byte string per table as they are added, and puts a header in front when a
 * table is loaded.
 */
#include "battle/testing/memory_tables.h"

#include "base/codec/pb_buf.h"
#include "schema/tables/table_text.h"

namespace BattleCore {

void MemoryTables::AddRow(const std::string& name, const ProtoBase::RecordTable& table, const void* row) {
  Table& rows = m_tables[name];
  rows.packed += PackRecord(table, row);
  ++rows.count;
}

std::string MemoryTables::Load(const std::string& name) const {
  const auto table = m_tables.find(name);
  if (table == m_tables.end()) return {};
  uint8_t head[20];
  ProtoBase::PbWriteBuf buf(head, sizeof head);
  // Five words of four bytes fill the 20 bytes, and the fourth holds the row count.
  for (uint32_t value : {11759u, 0u, 0u, table->second.count, 0u}) buf.writeUInt32(value);
  return std::string(reinterpret_cast<char*>(head), sizeof head) + table->second.packed;
}

}  // namespace BattleCore
