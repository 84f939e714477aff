// The battle's tables made of rows in memory, for tests.
//   tables.Add<MonsterCfg>([](auto& row) { row.MonsterID = 7; });
#pragma once

#include <map>

#include "base/codec/record.h"
#include "battle/config/config_source.h"

namespace BattleCore {

class MemoryTables : public ConfigSource {
 public:
  template <class T, class Fill>
  void Add(Fill&& fill) {
    T row;
    fill(row);
    AddRow(T::kTable.Name, T::kTable, &row);
  }
  // Adds a record that has a file of its own, such as "SkillDisp/7".
  template <class T>
  void AddFile(const std::string& name, const T& record) {
    AddRow(name, T::kTable, &record);
  }
  // Adds a table without rows, where a missing table would be an error.
  template <class T>
  void AddEmpty() {
    m_tables[T::kTable.Name];
  }
  std::string Load(const std::string& name) const override;

 private:
  void AddRow(const std::string& name, const ProtoBase::RecordTable& table, const void* row);

  struct Table {
    uint32_t count = 0;
    std::string packed;  // rows, one behind the other
  };
  std::map<std::string, Table> m_tables;
};

}  // namespace BattleCore
