// Turns config tables and single records into texts that people edit, and back. All faults of a text are raised
// together as one GameError, with a line for each: "MonsterCfg.txt:4: MoveSpeed: ...".
//
// A table has the names of its columns in the first line and a row in each other, parted by tabs:
//   MonsterID  Hp   Skills   DefaultAttr.0.Value
//   101        250  7 8      0.5
// An empty cell leaves the value of a new row. Lines that start with # are comments. For the values see
// field_text.h.
//
// Tables that the battle and the windows share are written once. Columns that only windows read begin with ~.
//
// A record has a line for each value. Indented lines belong to the record above them, and the name of a list on
// its own opens one more element:
//   m_allElemBullet
//     m_targetType SkillTargetEnemy
//     m_bulletData.m_initMoveSpeed 12.5
#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "base/codec/record.h"

// Raises a GameError if a cell of this column can't be right. Cells of the first column, the rows' own keys,
// aren't asked.
using CellCheck = std::function<void(std::string_view column, std::string_view cell)>;

// The table as the file that the game reads: a head of twenty bytes and the packed rows.
std::string PackTable(const ProtoBase::RecordTable& table, const std::string& file, std::string_view text,
                      const CellCheck& check = nullptr);

// The text of a shared table as windows read it: all columns, without the ~ before their names.
std::string WithWindowColumns(std::string text);

// Finds keys that come twice in a table of several texts: the game would lose the rows behind them. `columns`,
// such as "PlantID,Star", together number the rows. Without them rows with the same first cell stand together, in
// one text. Raises a GameError with both places.
class TableKeys {
 public:
  explicit TableKeys(const char* columns = nullptr) : m_columns(columns ? columns : "") {}
  void Add(const std::string& file, std::string_view text);
  bool Has(std::string_view key) const { return m_places.contains(key); }

 private:
  std::string m_columns;
  std::map<std::string, std::string, std::less<>> m_places;
};

// Writes a table with only the columns that some row uses.
std::string TableText(const ProtoBase::RecordTable& table, const std::vector<const void*>& rows);

void ReadRecord(const ProtoBase::RecordTable& table, const std::string& file, std::string_view text, void* row);
std::string RecordText(const ProtoBase::RecordTable& table, const void* row);

// The packed fields of a record, without a head.
std::string PackRecord(const ProtoBase::RecordTable& table, const void* row);

// The whole file of a table from its text, and back. Records that have lists lie in a file of their own and are
// written as records, all others as tables.
std::string PackFile(const ProtoBase::RecordTable& table, const std::string& file, std::string_view text);
std::string FileText(const ProtoBase::RecordTable& table, const std::string& file, const std::string& bytes);
