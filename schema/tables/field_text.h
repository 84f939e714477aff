// The fields of plain rows as readable text, for any record, by its table.
// Numbers are written as digits, or by name where an enumeration has one. Blanks part the elements of an array,
// commas the parts of a record: "1,0.5 2,3" are two of them. What is left out stays as it is in a new row.
// Texts have \n and \t for breaks and tabs; "" is an empty one.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/codec/record.h"

// The way to a value in a row: "BattleZoneInfos.0.GridXY.X".
class FieldPath {
 public:
  // Raises a GameError when the record has no such field.
  FieldPath(const ProtoBase::RecordTable& table, std::string_view text);

  // Raises a GameError that says what is wrong with the value.
  void Set(void* row, std::string_view value) const;
  // The value as text; nothing when an array of the row is too short for the path.
  std::string Get(const void* row) const;
  // The record at the end of the path. If that is a list of records, a new one is added to the list.
  char* Open(void* row) const;
  const ProtoBase::RecordTable& OpenedTable() const;

 private:
  struct Step {
    const ProtoBase::Field* field;
    int32_t index;  // -1: the whole field
  };
  char* Holder(void* row) const;

  std::vector<Step> m_steps;
};

std::string FieldText(const ProtoBase::Field& field, const void* record);
// Whether one cell holds the field: no array of texts, and no record with texts, arrays or records in it.
bool FitsOneCell(const ProtoBase::Field& field);
// Whether the flag before a record says that it isn't there.
bool IsLeftOut(const ProtoBase::Field& field, const void* record);
