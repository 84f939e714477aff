#include "schema/tables/field_text.h"

#include <charconv>
#include <cstring>

#include "base/codec/field_access.h"
#include "base/format.h"
#include "base/text.h"

using ProtoBase::Field;
using ProtoBase::FieldForm;
using ProtoBase::FieldType;
using ProtoBase::RecordTable;

namespace {

bool IsArray(const Field& field) {
  return field.Form == FieldForm::Fixed || field.Form == FieldForm::Counted || field.Form == FieldForm::List;
}

size_t ElementSize(const Field& field) {
  if (field.Nested) return field.Nested->Size;
  return field.Type == FieldType::Text ? sizeof(std::string) : ProtoBase::NumberSize(field.Type);
}

void SetOwner(const Field& field, char* record, int64_t value) {
  std::memcpy(record + field.OwnerOffset, &value, ProtoBase::NumberSize(field.OwnerType));
}

// The elements of an array, which is made at least `count` long.
char* Grow(const Field& field, char* record, size_t count) {
  if (field.Form == FieldForm::List) {
    char* list = record + field.Offset;
    return static_cast<char*>(field.List->Resize(list, std::max(count, field.List->Count(list))));
  }
  if (count > field.Max) throw GameError(Format("{0} holds {1} at most", field.Name, field.Max));
  if (field.Form == FieldForm::Counted &&
      ProtoBase::GetWhole(field.OwnerType, record + field.OwnerOffset) < static_cast<int64_t>(count)) {
    SetOwner(field, record, static_cast<int64_t>(count));
  }
  return ProtoBase::Elements(field, record, count);
}

char* ElementOf(const Field& field, char* record, int32_t index) {
  if (field.Form == FieldForm::Flagged) SetOwner(field, record, 1);
  if (!IsArray(field)) return record + field.Offset;
  return Grow(field, record, index + 1) + index * ElementSize(field);
}

// Null for an index behind the end of an array, and for a record that is left out.
const char* PresentElement(const Field& field, const char* record, int32_t index) {
  char* place = const_cast<char*>(record) + field.Offset;
  if (!IsArray(field)) return IsLeftOut(field, record) ? nullptr : place;
  size_t count = 0;
  if (field.Form == FieldForm::List) {
    count = field.List->Count(place);
    place = static_cast<char*>(field.List->Resize(place, count));
  } else if (!ProtoBase::CountOf(field, record, count)) {
    place = ProtoBase::Elements(field, const_cast<char*>(record), count);
  }
  return static_cast<size_t>(index) < count ? place + index * ElementSize(field) : nullptr;
}

// Reads a decimal number as fixed-point: thirty-two bits after the point, rounded to the nearest.
int64_t ParseFixed(std::string_view text) {
  std::string_view digits = text;
  bool negative = digits.starts_with('-');
  if (negative) digits.remove_prefix(1);
  size_t point = digits.find('.');
  std::string_view fraction = point == std::string_view::npos ? std::string_view() : digits.substr(point + 1);
  uint32_t whole = 0;
  uint64_t part = 0;
  bool good = ParseNumber(digits.substr(0, point), whole) && whole <= 0x7FFFFFFF && fraction.size() <= 18 &&
              (point == std::string_view::npos || ParseNumber(fraction, part));
  if (!good) throw GameError(Format("\"{0}\" is no decimal number", text));
  unsigned __int128 scale = 1;
  for (size_t i = 0; i < fraction.size(); ++i) scale *= 10;
  int64_t raw = static_cast<int64_t>(((static_cast<unsigned __int128>(part) << 33) / scale + 1) >> 1);
  raw += static_cast<int64_t>(whole) << 32;
  return negative ? -raw : raw;
}

// Writes a fixed-point number with ten decimals, which is enough to tell any two of them apart.
std::string FixedText(int64_t raw) {
  uint64_t size = raw < 0 ? 0 - static_cast<uint64_t>(raw) : static_cast<uint64_t>(raw);
  constexpr uint64_t kScale = 10'000'000'000;
  uint64_t part =
      static_cast<uint64_t>((static_cast<unsigned __int128>(size & 0xFFFFFFFF) * kScale + (1u << 31)) >> 32);
  std::string digits = std::to_string(part % kScale);
  digits.insert(0, 10 - digits.size(), '0');
  digits.erase(digits.find_last_not_of('0') + 1);
  return (raw < 0 ? "-" : "") + std::to_string((size >> 32) + part / kScale) +
         (digits.empty() ? "" : "." + digits);
}

template <class N, class Wide>
bool Store(std::string_view text, char* place) {
  Wide value = 0;
  if (!ParseNumber(text, value) || static_cast<Wide>(static_cast<N>(value)) != value) return false;
  N narrow = static_cast<N>(value);
  std::memcpy(place, &narrow, sizeof narrow);
  return true;
}

bool StoreNumber(FieldType type, std::string_view text, char* place) {
  switch (type) {
    case FieldType::I8: return Store<int8_t, int64_t>(text, place);
    case FieldType::U8: return Store<uint8_t, uint64_t>(text, place);
    case FieldType::I16: return Store<int16_t, int64_t>(text, place);
    case FieldType::U16: return Store<uint16_t, uint64_t>(text, place);
    case FieldType::I32: return Store<int32_t, int64_t>(text, place);
    case FieldType::U32: return Store<uint32_t, uint64_t>(text, place);
    case FieldType::I64: return Store<int64_t, int64_t>(text, place);
    case FieldType::U64: return Store<uint64_t, uint64_t>(text, place);
    case FieldType::F32: return Store<float, float>(text, place);
    default: return Store<double, double>(text, place);
  }
}

std::string NamedNumber(const ProtoBase::EnumTable& names, std::string_view text) {
  for (uint32_t i = 0; i < names.Count; ++i) {
    if (names.Values[i].Name == text) return std::to_string(names.Values[i].Number);
  }
  if (!text.empty() && !isdigit(static_cast<unsigned char>(text.back()))) {
    throw GameError(Format("{0} has no \"{1}\"", names.Name, text));
  }
  return std::string(text);
}

void SetText(const Field& field, std::string_view value, char* place) {
  std::string text = value == "\"\"" ? "" : Replace(Replace(std::string(value), "\\n", "\n"), "\\t", "\t");
  if (text.size() >= field.Limit) throw GameError(Format("the text has more than {0} bytes", field.Limit - 1));
  *reinterpret_cast<std::string*>(place) = text;
}

void SetElement(const Field& field, std::string_view value, char* place);

void SetParts(const RecordTable& table, std::string_view value, char* record) {
  std::vector<std::string_view> parts = Split(value, ',');
  if (parts.size() > table.FieldCount)
    throw GameError(Format("{0} has only {1} parts", table.Name, table.FieldCount));
  for (size_t i = 0; i < parts.size(); ++i) {
    const Field& part = table.Fields[i];
    if (part.Nested || part.Type == FieldType::Text || part.Form != FieldForm::One) {
      throw GameError(Format("{0}.{1} must be written by its own name", table.Name, part.Name));
    }
    SetElement(part, parts[i], record + part.Offset);
  }
}

void SetElement(const Field& field, std::string_view value, char* place) {
  if (field.Nested) return SetParts(*field.Nested, value, place);
  if (field.Type == FieldType::Text) return SetText(field, value, place);
  if (field.Type == FieldType::Fp) {
    int64_t raw = ParseFixed(value);
    std::memcpy(place, &raw, sizeof raw);
    return;
  }
  std::string digits = field.Names ? NamedNumber(*field.Names, value) : std::string(value);
  if (!StoreNumber(field.Type, digits, place)) throw GameError(Format("\"{0}\" is no number that fits", value));
}

void SetArray(const Field& field, std::string_view value, char* record) {
  if (field.Type == FieldType::Text) throw GameError(Format("write {0}.0, {0}.1 and so on", field.Name));
  std::vector<std::string_view> words = Split(value, ' ');
  std::erase(words, std::string_view());
  if (field.Form == FieldForm::List) field.List->Resize(record + field.Offset, 0);
  if (field.Form == FieldForm::Counted) SetOwner(field, record, 0);
  char* elements = Grow(field, record, words.size());
  for (size_t i = 0; i < words.size(); ++i) SetElement(field, words[i], elements + i * ElementSize(field));
}

std::string ElementText(const Field& field, const char* place);

std::string PartsText(const RecordTable& table, const char* record) {
  std::string text;
  for (uint32_t i = 0; i < table.FieldCount; ++i) {
    text += (i ? "," : "") + ElementText(table.Fields[i], record + table.Fields[i].Offset);
  }
  return text;
}

template <class N>
std::string Shortest(const char* place) {
  N value;
  std::memcpy(&value, place, sizeof value);
  char digits[32];
  return std::string(digits, std::to_chars(digits, std::end(digits), value).ptr);
}

std::string NumberText(const Field& field, const char* place) {
  if (field.Type == FieldType::F32) return Shortest<float>(place);
  if (field.Type == FieldType::F64) return Shortest<double>(place);
  int64_t value = ProtoBase::GetWhole(field.Type, place);
  if (field.Type == FieldType::U64) return std::to_string(static_cast<uint64_t>(value));
  for (uint32_t i = 0; field.Names && i < field.Names->Count; ++i) {
    if (field.Names->Values[i].Number == value) return field.Names->Values[i].Name;
  }
  return std::to_string(value);
}

std::string ElementText(const Field& field, const char* place) {
  if (field.Nested) return PartsText(*field.Nested, place);
  if (field.Type == FieldType::Fp) return FixedText(ProtoBase::GetWhole(FieldType::I64, place));
  if (field.Type != FieldType::Text) return NumberText(field, place);
  return Replace(Replace(*reinterpret_cast<const std::string*>(place), "\n", "\\n"), "\t", "\\t");
}

}  // namespace

bool IsLeftOut(const Field& field, const void* record) {
  const char* owner = static_cast<const char*>(record) + field.OwnerOffset;
  return field.Form == FieldForm::Flagged && ProtoBase::GetWhole(field.OwnerType, owner) == 0;
}

FieldPath::FieldPath(const RecordTable& start, std::string_view text) {
  const RecordTable* table = &start;
  std::vector<std::string_view> words = Split(text, '.');
  for (size_t i = 0; i < words.size(); ++i) {
    const Field* field = nullptr;
    for (uint32_t f = 0; table && f < table->FieldCount; ++f) {
      if (table->Fields[f].Name == words[i]) field = &table->Fields[f];
    }
    if (!field) throw GameError(Format("{0} has no field {1}", start.Name, text));
    int32_t index = -1;
    if (IsArray(*field) && i + 1 < words.size()) {
      if (!ParseNumber(words[++i], index) || index < 0 || index >= 1 << 16) {
        throw GameError(Format("{0} is an array: write {0}.0", words[i - 1]));
      }
    }
    m_steps.push_back({field, index});
    table = field->Nested;
  }
}

char* FieldPath::Holder(void* row) const {
  char* record = static_cast<char*>(row);
  for (size_t i = 0; i + 1 < m_steps.size(); ++i) record = ElementOf(*m_steps[i].field, record, m_steps[i].index);
  return record;
}

void FieldPath::Set(void* row, std::string_view value) const {
  auto [field, index] = m_steps.back();
  char* record = Holder(row);
  if (IsArray(*field) && index < 0) return SetArray(*field, value, record);
  SetElement(*field, value, ElementOf(*field, record, index));
}

std::string FieldPath::Get(const void* row) const {
  const char* record = static_cast<const char*>(row);
  for (auto [field, index] : m_steps) {
    if (IsArray(*field) && index < 0) return FieldText(*field, record);
    record = PresentElement(*field, record, index);
    if (!record) return {};
  }
  return ElementText(*m_steps.back().field, record);
}

const RecordTable& FieldPath::OpenedTable() const {
  const Field& field = *m_steps.back().field;
  if (!field.Nested) throw GameError(Format("{0} needs a value", field.Name));
  return *field.Nested;
}

char* FieldPath::Open(void* row) const {
  auto [field, index] = m_steps.back();
  char* record = Holder(row);
  if (field->Form == FieldForm::List && index < 0) {
    index = static_cast<int32_t>(field->List->Count(record + field->Offset));
  }
  if (IsArray(*field) && index < 0) throw GameError(Format("write {0}.0, {0}.1 and so on", field->Name));
  return ElementOf(*field, record, index);
}

bool FitsOneCell(const Field& field) {
  if (!field.Nested) return !IsArray(field) || field.Type != FieldType::Text;
  for (uint32_t i = 0; i < field.Nested->FieldCount; ++i) {
    const Field& part = field.Nested->Fields[i];
    if (part.Nested || part.Type == FieldType::Text || part.Form != FieldForm::One) return false;
  }
  return field.Form != FieldForm::Flagged;
}

std::string FieldText(const Field& field, const void* record) {
  char* place = static_cast<char*>(const_cast<void*>(record));
  if (!IsArray(field)) return ElementText(field, place + field.Offset);
  size_t count = 0;
  if (field.Form == FieldForm::List) {
    count = field.List->Count(place + field.Offset);
  } else if (ProtoBase::CountOf(field, place, count)) {
    return {};
  }
  const char* elements = Grow(field, place, count);
  std::string text;
  for (size_t i = 0; i < count; ++i)
    text += (i ? " " : "") + ElementText(field, elements + i * ElementSize(field));
  return text;
}
