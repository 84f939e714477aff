#include "schema/tables/table_text.h"

#include <algorithm>
#include <memory>
#include <optional>

#include "base/codec/pb_buf.h"
#include "base/codec/record_codec.h"
#include "base/format.h"
#include "base/text.h"
#include "schema/tables/field_text.h"

using ProtoBase::Field;
using ProtoBase::FieldForm;
using ProtoBase::RecordTable;

namespace {

constexpr uint32_t kTableTag = 11759;

// A new row, which is freed together with its pointer.
using RowPtr = std::unique_ptr<void, void (*)(void*)>;
RowPtr NewRow(const RecordTable& table) { return {table.MakeRow(), table.FreeRow}; }

// The head of a table file: tag, length, version, number of rows, checksum. Readers use only the tag and the
// number.
std::string TableHead(uint32_t count, size_t size) {
  uint8_t head[20];
  ProtoBase::PbWriteBuf buf(head, sizeof head);
  for (uint32_t value : {kTableTag, static_cast<uint32_t>(size), 0u, count, 0u}) buf.writeUInt32(value);
  return std::string(reinterpret_cast<char*>(head), sizeof head);
}

bool HasLists(const RecordTable& table) {
  return std::any_of(table.Fields, table.Fields + table.FieldCount, [](const Field& field) {
    return field.Form == FieldForm::List || (field.Nested && HasLists(*field.Nested));
  });
}

class Faults {
 public:
  explicit Faults(const std::string& file) : m_file(file) {}

  template <class F>
  void Guard(size_t line, std::string_view column, F&& read) {
    try {
      read();
    } catch (const GameError& error) {
      if (++m_count > 20) return;
      m_text += Format("{0}:{1}: ", m_file, line + 1) + std::string(column) + (column.empty() ? "" : ": ") +
                error.what() + "\n";
    }
  }
  void Raise() const {
    if (m_count > 20) throw GameError(m_text + Format("and {0} more", m_count - 20));
    if (m_count > 0) throw GameError(m_text.substr(0, m_text.size() - 1));
  }

 private:
  std::string m_file;
  std::string m_text;
  int32_t m_count = 0;
};

struct Column {
  std::string_view Name;
  std::optional<FieldPath> Path;
};

bool IsComment(std::string_view line) { return line.starts_with('#') || Trim(line).empty(); }

std::string_view WithoutReturn(std::string_view line) {
  if (line.ends_with('\r')) line.remove_suffix(1);
  return line;
}

// Some editors begin a text with a mark that nobody sees.
constexpr std::string_view kMark = "\xEF\xBB\xBF";
std::vector<std::string_view> LinesOf(const std::string& file, std::string_view text) {
  if (text.starts_with(kMark)) text.remove_prefix(kMark.size());
  std::vector<std::string_view> lines = Split(text, '\n');
  for (size_t i = 0; i < lines.size(); ++i) {
    if (utf::FromBytes(lines[i]) != lines[i]) throw GameError(Format("{0}:{1}: this is no UTF-8", file, i + 1));
    // All rows behind a comment would belong to it.
    if (Trim(lines[i]).find('\r') != std::string_view::npos)
      throw GameError(Format("{0}:{1}: these are the line ends of an old Mac", file, i + 1));
  }
  return lines;
}

// Stands before the name of a column that only windows read, not the battle.
constexpr char kForWindows = '~';

std::vector<Column> ReadColumns(const RecordTable& table, std::string_view line, size_t number, Faults& faults) {
  std::vector<Column> columns;
  for (std::string_view name : Split(line, '\t')) {
    Column& column = columns.emplace_back(Column{Trim(name), std::nullopt});
    for (size_t i = 0; i + 1 < columns.size(); ++i) {
      if (columns[i].Name == column.Name)
        faults.Guard(number, column.Name, [] { throw GameError("there twice"); });
    }
    if (column.Name.starts_with(kForWindows)) continue;
    faults.Guard(number, column.Name, [&] { column.Path.emplace(table, column.Name); });
  }
  return columns;
}

void ReadRow(const std::vector<Column>& columns, std::string_view line, size_t number, const CellCheck& check,
             Faults& faults, void* row) {
  std::vector<std::string_view> cells = Split(line, '\t');
  for (size_t i = 0; i < cells.size(); ++i) {
    std::string_view cell = Trim(cells[i]);
    if (cell.empty()) continue;
    if (i >= columns.size()) {
      faults.Guard(number, "", [&] { throw GameError(Format("\"{0}\" stands behind the last column", cell)); });
    } else if (columns[i].Path) {
      faults.Guard(number, columns[i].Name, [&] {
        columns[i].Path->Set(row, cell);
        if (check && i > 0) check(columns[i].Name, cell);
      });
    }
  }
}

// The columns of a table: all fields that fit a cell, and the single parts of larger ones.
void AddColumns(const RecordTable& table, const std::string& prefix, std::vector<std::string>& names) {
  for (uint32_t i = 0; i < table.FieldCount; ++i) {
    const Field& field = table.Fields[i];
    std::string name = prefix + field.Name;
    if (FitsOneCell(field)) {
      names.push_back(name);
      continue;
    }
    if (field.Form == FieldForm::List) throw GameError(Format("the list {0} fits no table", name));
    bool isArray = field.Form == FieldForm::Fixed || field.Form == FieldForm::Counted;
    for (uint32_t n = 0; n < (isArray ? field.Max : 1); ++n) {
      std::string element = isArray ? name + "." + std::to_string(n) : name;
      if (field.Nested) AddColumns(*field.Nested, element + ".", names);
      if (!field.Nested) names.push_back(element);
    }
  }
}

// The places of the columns that number the rows; without names that of the first column.
std::vector<size_t> KeyColumns(const std::string& names, std::string_view head) {
  if (names.empty()) return {0};
  const std::vector<std::string_view> all = Split(head, '\t');
  std::vector<size_t> columns;
  for (std::string_view name : Split(names, ',')) {
    const auto column = std::ranges::find(all, name, Trim);
    if (column == all.end()) throw GameError(Format("the column {0} is missing", name));
    columns.push_back(static_cast<size_t>(column - all.begin()));
  }
  return columns;
}

// What these columns say in a row, such as "101 3". An empty cell is a 0.
std::string KeyOf(std::string_view line, const std::vector<size_t>& columns) {
  const std::vector<std::string_view> cells = Split(line, '\t');
  std::string key;
  for (size_t column : columns) {
    const std::string_view cell = column < cells.size() ? Trim(cells[column]) : "";
    key.append(key.empty() ? "" : " ").append(cell.empty() ? "0" : cell);
  }
  return key;
}

size_t Indent(std::string_view line) { return std::min(line.find_first_not_of(' '), line.size()); }

// Writes the fields in which a record differs from a new one.
class RecordWriter {
 public:
  void Write(const RecordTable& table, const void* record, const void* fresh) {
    for (uint32_t i = 0; i < table.FieldCount; ++i) Write(table, table.Fields[i], record, fresh);
  }

  std::string Text;

 private:
  void Write(const RecordTable& table, const Field& field, const void* record, const void* fresh) {
    if (FitsOneCell(field)) {
      std::string value = FieldText(field, record);
      if (value != FieldText(field, fresh)) Text += m_indent + field.Name + " " + value + "\n";
    } else if (field.Form == FieldForm::List) {
      char* list = static_cast<char*>(const_cast<void*>(record)) + field.Offset;
      size_t count = field.List->Count(list);
      const char* elements = static_cast<const char*>(field.List->Resize(list, count));
      RowPtr element = NewRow(*field.Nested);
      for (size_t i = 0; i < count; ++i)
        Inside(*field.Nested, field.Name, elements + i * field.Nested->Size, element.get(), true);
    } else if (!IsLeftOut(field, record)) {
      WriteParts(table, field, record, fresh);
    }
  }

  void WriteParts(const RecordTable& table, const Field& field, const void* record, const void* fresh) {
    const char* part = static_cast<const char*>(record) + field.Offset;
    const char* freshPart = static_cast<const char*>(fresh) + field.Offset;
    if (field.Form != FieldForm::Fixed) return Inside(*field.Nested, field.Name, part, freshPart, false);
    for (uint32_t i = 0; i < field.Max; ++i) {
      std::string name = field.Name + ("." + std::to_string(i));
      if (field.Nested) {
        Inside(*field.Nested, name, part + i * field.Nested->Size, freshPart + i * field.Nested->Size, false);
      } else if (std::string value = FieldPath(table, name).Get(record); !value.empty()) {
        Text += m_indent + name + " " + value + "\n";
      }
    }
  }

  // Writes a nested record, indented below its name. With `always`, for elements of lists, also when nothing
  // differs.
  void Inside(const RecordTable& table, const std::string& name, const void* record, const void* fresh,
              bool always) {
    size_t start = Text.size();
    Text += m_indent + name + "\n";
    size_t end = Text.size();
    m_indent += "  ";
    Write(table, record, fresh);
    m_indent.resize(m_indent.size() - 2);
    if (Text.size() == end && !always) Text.resize(start);
  }

  std::string m_indent;
};

}  // namespace

std::string PackRecord(const RecordTable& table, const void* row) {
  for (int32_t size = 1 << 12;; size *= 4) {
    ProtoBase::PbWriteBuf buf(size);
    int32_t result = ProtoBase::PackFields(table, row, buf);
    if (!result) return std::string(reinterpret_cast<char*>(buf.beginPtr), buf.position);
    if (result != ProtoBase::PbError::PB_ERR_WRITE_BUFF_INSUFFIX || size > 1 << 28) {
      throw GameError(Format("{0} can't be packed: {1}", table.Name, ProtoBase::PbError::getErrorString(result)));
    }
  }
}

std::string WithWindowColumns(std::string text) {
  if (text.starts_with(kMark)) text.erase(0, kMark.size());
  size_t head = 0;
  while (head < text.size() && text[head] == '#') head = std::min(text.find('\n', head), text.size() - 1) + 1;
  const size_t end = std::min(text.find('\n', head), text.size());
  text.erase(std::remove(text.begin() + static_cast<ptrdiff_t>(head), text.begin() + static_cast<ptrdiff_t>(end),
                         kForWindows),
             text.begin() + static_cast<ptrdiff_t>(end));
  return text;
}

std::string PackTable(const RecordTable& table, const std::string& file, std::string_view text,
                      const CellCheck& check) {
  Faults faults(file);
  std::vector<Column> columns;
  std::string rows;
  uint32_t count = 0;
  std::vector<std::string_view> lines = LinesOf(file, text);
  for (size_t i = 0; i < lines.size(); ++i) {
    std::string_view line = WithoutReturn(lines[i]);
    if (IsComment(line)) continue;
    if (columns.empty()) {
      columns = ReadColumns(table, line, i, faults);
      continue;
    }
    RowPtr row = NewRow(table);
    ReadRow(columns, line, i, check, faults, row.get());
    faults.Guard(i, "", [&] { rows += PackRecord(table, row.get()); });
    ++count;
  }
  faults.Raise();
  return TableHead(count, rows.size()) + rows;
}

void TableKeys::Add(const std::string& file, std::string_view text) {
  Faults faults(file);
  const std::vector<std::string_view> lines = LinesOf(file, text);
  std::vector<size_t> columns;
  std::string last;
  for (size_t i = 0; i < lines.size(); ++i) {
    const std::string_view line = WithoutReturn(lines[i]);
    if (IsComment(line)) continue;
    if (columns.empty()) {
      faults.Guard(i, "", [&] { columns = KeyColumns(m_columns, line); });
      faults.Raise();
      continue;
    }
    const std::string key = KeyOf(line, columns);
    if (m_columns.empty() && key == last) continue;  // another one of the same group
    last = key;
    faults.Guard(i, key, [&] {
      const auto [known, isNew] = m_places.try_emplace(key, Format("{0}:{1}", file, i + 1));
      if (!isNew) throw GameError("is there already, at " + known->second);
    });
  }
  faults.Raise();
}

std::string TableText(const RecordTable& table, const std::vector<const void*>& rows) {
  std::vector<std::string> names;
  AddColumns(table, "", names);
  RowPtr fresh = NewRow(table);
  std::string head;
  std::vector<std::string> lines(rows.size());
  for (const std::string& name : names) {
    FieldPath path(table, name);
    std::string start = path.Get(fresh.get());
    std::vector<std::string> cells;
    for (const void* row : rows) cells.push_back(path.Get(row));
    bool isKey = head.empty();
    auto differs = [&](const std::string& cell) { return cell != start; };
    if (!isKey && std::none_of(cells.begin(), cells.end(), differs)) continue;
    head += (isKey ? "" : "\t") + name;
    for (size_t i = 0; i < rows.size(); ++i) {
      if (isKey && cells[i].empty()) cells[i] = "\"\"";  // a line with only empty cells would be skipped
      lines[i] += isKey ? cells[i] : "\t" + (differs(cells[i]) ? cells[i] : std::string());
    }
  }
  for (const std::string& line : lines) head += "\n" + line;
  return head + "\n";
}

void ReadRecord(const RecordTable& table, const std::string& file, std::string_view text, void* row) {
  struct Level {
    const RecordTable* Table;
    void* Record;
  };
  std::vector<Level> levels = {{&table, row}};
  Faults faults(file);
  std::vector<std::string_view> lines = LinesOf(file, text);
  for (size_t i = 0; i < lines.size(); ++i) {
    std::string_view line = WithoutReturn(lines[i]);
    if (IsComment(Trim(line))) continue;
    size_t level = Indent(line) / 2;
    line = Trim(line);
    size_t end = std::min(line.find(' '), line.size());
    faults.Guard(i, line.substr(0, end), [&] {
      if (level >= levels.size()) throw GameError("too far to the right: there is no record above it");
      levels.resize(level + 1);
      FieldPath path(*levels.back().Table, line.substr(0, end));
      if (end < line.size()) return path.Set(levels.back().Record, Trim(line.substr(end)));
      const RecordTable& opened = path.OpenedTable();
      levels.push_back({&opened, path.Open(levels.back().Record)});
    });
  }
  faults.Raise();
}

std::string RecordText(const RecordTable& table, const void* row) {
  RowPtr fresh = NewRow(table);
  RecordWriter writer;
  writer.Write(table, row, fresh.get());
  return writer.Text;
}

std::string PackFile(const RecordTable& table, const std::string& file, std::string_view text) {
  if (!HasLists(table)) return PackTable(table, file, text);
  RowPtr row = NewRow(table);
  ReadRecord(table, file, text, row.get());
  std::string bytes = PackRecord(table, row.get());
  return TableHead(1, bytes.size()) + bytes;
}

std::string FileText(const RecordTable& table, const std::string& file, const std::string& bytes) {
  ProtoBase::PbReadBuf buf(reinterpret_cast<const uint8_t*>(bytes.data()), static_cast<int32_t>(bytes.size()));
  uint32_t tag = 0, length = 0, version = 0, count = 0, checksum = 0;
  for (uint32_t* value : {&tag, &length, &version, &count, &checksum}) buf.readUInt32(*value);
  if (tag != kTableTag) throw GameError(Format("{0} is no table file", file));
  std::vector<RowPtr> rows;
  std::vector<const void*> views;
  for (uint32_t i = 0; i < count; ++i) {
    if (buf.getLeftSize() == 0) throw GameError(Format("{0} is cut short", file));
    views.push_back(rows.emplace_back(NewRow(table)).get());
    if (int32_t result = ProtoBase::UnpackRow(table, rows.back().get(), buf)) {
      throw GameError(Format("{0}: row {1}: {2}", file, i + 1, ProtoBase::PbError::getErrorString(result)));
    }
  }
  if (!HasLists(table)) return TableText(table, views);
  std::string text;
  for (const void* row : views) text += RecordText(table, row);
  return text;
}
