// Reads the files of tables: a head of twenty bytes, then the rows, one behind the other.
#pragma once

#include <memory>
#include <set>
#include <vector>

#include "base/codec/pb_buf.h"
#include "base/codec/record.h"
#include "battle/config/config_source.h"
#include "battle/frame/reporter.h"

namespace BattleCore {

// Rows that stand in their files and don't count, known by what is in them.
class BadRows {
 public:
  void Add(const ProtoBase::RecordTable& table, const void* row) { m_rows.insert(KeyOf(table, row)); }
  size_t Count() const { return m_rows.size(); }
  template <class T>
  void DropFrom(std::vector<T>& rows) const {
    if (m_rows.empty()) return;
    std::erase_if(rows, [&](const T& row) { return m_rows.contains(KeyOf(T::kTable, &row)); });
  }

 private:
  static std::string KeyOf(const ProtoBase::RecordTable& table, const void* row);

  std::set<std::string> m_rows;
};

class TableReader {
 public:
  explicit TableReader(const ConfigSource& source, Reporter* reporter = nullptr,
                       std::shared_ptr<const BadRows> badRows = nullptr)
      : m_source(source), m_reporter(reporter), m_badRows(std::move(badRows)) {}

  // False when there is no such table. Rows that can't be read, and a file that is cut short, raise a GameError.
  template <class T>
  bool Read(const std::string& name, std::vector<T>& rows) const {
    const std::string bytes = m_source.Load(name);
    ProtoBase::PbReadBuf buf;
    uint32_t count = 0;
    rows.clear();
    if (!Open(T::kTable, name, bytes, buf, count)) return false;
    rows.resize(count);
    for (T& row : rows) CheckResult(row.unpack(buf), name, T::kTable);
    if (m_badRows) m_badRows->DropFrom(rows);
    return true;
  }
  // From the file that bears the name of its rows.
  template <class T>
  bool Read(std::vector<T>& rows) const {
    return Read(T::kTable.Name, rows);
  }

  std::string Load(const std::string& name) const { return m_source.Load(name); }
  bool DropsBadRows() const { return static_cast<bool>(m_badRows); }
  void Report(ReportLevel level, const std::string& text) const {
    if (m_reporter) m_reporter->Report(level, text);
  }

 private:
  bool Open(const ProtoBase::RecordTable& table, const std::string& name, const std::string& bytes,
            ProtoBase::PbReadBuf& buf, uint32_t& count) const;
  static void CheckResult(int32_t result, const std::string& name, const ProtoBase::RecordTable& table);

  const ConfigSource& m_source;
  Reporter* m_reporter;
  std::shared_ptr<const BadRows> m_badRows;
};

}  // namespace BattleCore
