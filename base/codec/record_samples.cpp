#include "base/codec/record_samples.h"

#include <algorithm>

#include "base/codec/field_access.h"

namespace ProtoBase {
namespace {

class Filler {
 public:
  Filler(std::mt19937& random, uint32_t most) : m_random(random), m_most(most) {}

  void Record(const RecordTable& table, char* record) {
    for (uint32_t i = 0; i < table.FieldCount; ++i) Fill(table.Fields[i], record);
  }

 private:
  uint32_t Below(uint32_t limit) { return m_random() % limit; }

  void Fill(const Field& field, char* record) {
    char* place = record + field.Offset;
    switch (field.Form) {
      case FieldForm::One: return Value(field, place);
      case FieldForm::Flagged: SetOwner(field, record, Below(2)); return Value(field, place);
      case FieldForm::Selected: return Member(field, record, Below(field.Nested->FieldCount + 1));
      case FieldForm::Counted: SetOwner(field, record, Below(std::min(field.Max, m_most) + 1)); break;
      case FieldForm::Fixed: break;
      case FieldForm::List: return List(field, place);
    }
    size_t count = 0;
    CountOf(field, record, count);
    if (field.Type == FieldType::Record) return Records(*field.Nested, place, count);
    char* elements = Elements(field, record, count);
    size_t size = field.Type == FieldType::Text ? sizeof(std::string) : NumberSize(field.Type);
    for (size_t i = 0; i < count; ++i) Value(field, elements + i * size);
  }

  void List(const Field& field, char* list) {
    size_t count = Below(m_most + 1);
    size_t size = field.Nested                    ? field.Nested->Size
                  : field.Type == FieldType::Text ? sizeof(std::string)
                                                  : NumberSize(field.Type);
    char* elements = static_cast<char*>(field.List->Resize(list, count));
    for (size_t i = 0; i < count; ++i) Value(field, elements + i * size);
  }

  void Value(const Field& field, char* place) {
    if (field.Type == FieldType::Record) {
      Record(*field.Nested, IsRow(*field.Nested) ? place : Bytes(NeedRef(place, *field.Nested)));
    } else if (field.Type == FieldType::Text) {
      std::string& text = *reinterpret_cast<std::string*>(place);
      text.assign(Below(std::min(field.Limit, 20u)), static_cast<char>('a' + Below(26)));
    } else if (field.Type == FieldType::F32 || field.Type == FieldType::F64) {
      float value = static_cast<float>(static_cast<int32_t>(m_random())) / 256;
      double wide = value;
      std::memcpy(place, field.Type == FieldType::F32 ? static_cast<void*>(&value) : &wide,
                  NumberSize(field.Type));
    } else {
      uint64_t bits = m_random() | static_cast<uint64_t>(m_random()) << 32;
      std::memcpy(place, &bits, NumberSize(field.Type));
    }
  }

  void Records(const RecordTable& table, char* place, size_t count) {
    if (!IsRow(table)) ListAccess::Refs(place).resize(count);
    for (size_t i = 0; i < count; ++i) {
      if (IsRow(table)) {
        Record(table, place + i * table.Size);
      } else {
        char* slot = reinterpret_cast<char*>(&ListAccess::Refs(place)[i]);
        Record(table, Bytes(NeedRef(slot, table)));
      }
    }
  }

  // The last value to choose from is a selector that no member belongs to.
  void Member(const Field& field, char* record, uint32_t index) {
    const RecordTable& holder = *field.Nested;
    int32_t select = 0;
    while (select < 127 && holder.Pick(select) != (index < holder.FieldCount ? static_cast<int32_t>(index) : -1))
      ++select;
    SetOwner(field, record, static_cast<uint32_t>(select));
    if (index < holder.FieldCount)
      Value(holder.Fields[index], Bytes(NeedRef(record + field.Offset, holder)) + holder.Fields[index].Offset);
  }

  static void SetOwner(const Field& field, char* record, uint32_t value) {
    uint64_t bits = value;
    std::memcpy(record + field.OwnerOffset, &bits, NumberSize(field.OwnerType));
  }

  std::mt19937& m_random;
  uint32_t m_most;
};

}  // namespace

void FillRecord(const RecordTable& table, void* record, std::mt19937& random, uint32_t most) {
  Filler(random, most).Record(table, static_cast<char*>(record));
}

}  // namespace ProtoBase
