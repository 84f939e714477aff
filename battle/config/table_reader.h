// Reads the files of tables: a head of twenty bytes, then all rows.
#pragma once

#include <vector>

#include "base/codec/pb_buf.h"
#include "base/codec/record.h"
#include "base/error.h"
#include "battle/config/config_source.h"
#include "battle/frame/reporter.h"

namespace BattleCore {

class TableReader {
 public:
  explicit TableReader(const ConfigSource& source, Reporter* reporter = nullptr,
                       TableFaults faults = TableFaults::Refuse)
      : m_source(source), m_reporter(reporter), m_faults(faults) {}

  // False when there is no such table. Raises a GameError for damaged rows, and for a file that is cut off.
  template <class T>
  bool Read(const std::string& name, std::vector<T>& rows) const {
    const std::string bytes = m_source.Load(name);
    ProtoBase::PbReadBuf buf;
    uint32_t count = 0;
    rows.clear();
    if (!Open(T::kTable, name, bytes, buf, count)) return false;
    rows.resize(count);
    for (T& row : rows) CheckResult(row.unpack(buf), name, T::kTable);
    return true;
  }
  // Reads the file that has the name of its rows.
  template <class T>
  bool Read(std::vector<T>& rows) const {
    return Read(T::kTable.Name, rows);
  }

  std::string Load(const std::string& name) const { return m_source.Load(name); }
  void Report(ReportLevel level, const std::string& text) const {
    if (m_reporter) m_reporter->Report(level, text);
  }
  // Reports a fault in a table's content: as a GameError or as a line in the log, as TableFaults says.
  void TellFault(const std::string& text) const {
    if (m_faults == TableFaults::Refuse) throw GameError(text);
    Report(ReportLevel::Error, text);
  }

 private:
  bool Open(const ProtoBase::RecordTable& table, const std::string& name, const std::string& bytes,
            ProtoBase::PbReadBuf& buf, uint32_t& count) const;
  static void CheckResult(int32_t result, const std::string& name, const ProtoBase::RecordTable& table);

  const ConfigSource& m_source;
  Reporter* m_reporter;
  TableFaults m_faults;
};

}  // namespace BattleCore
