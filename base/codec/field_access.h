// How the codec reaches a field of which it knows only place and type.
#pragma once

#include <string>

#include "base/codec/byte_order.h"
#include "base/codec/pb_error.h"
#include "base/codec/record.h"
#include "base/codec/record_codec.h"
#include "base/format.h"

namespace ProtoBase {

// Members are Ref<some record>, which must not be accessed as Ref<RefCounted>: so the pointer's bytes are copied.
inline RefCounted* GetRef(const char* field) {
  RefCounted* object;
  std::memcpy(&object, field, sizeof object);
  return object;
}
inline void SetRef(char* field, Ref<RefCounted> value) {
  static_assert(sizeof value == sizeof(RefCounted*));
  char old[sizeof value];
  std::memcpy(old, field, sizeof value);
  std::memcpy(field, static_cast<void*>(&value), sizeof value);
  std::memcpy(static_cast<void*>(&value), old, sizeof value);
}
// The record that a field refers to. If the field is empty, an empty record is made for it first.
inline RefCounted* NeedRef(char* field, const RecordTable& table) {
  if (!GetRef(field)) SetRef(field, Ref<RefCounted>(table.Make()));
  return GetRef(field);
}
// The record to read new values into. If others hold the present one too, a new one takes its place: theirs stays.
inline RefCounted* FreshRef(char* field, const RecordTable& table) {
  RefCounted* old = GetRef(field);
  if (!old || old->IsShared()) SetRef(field, Ref<RefCounted>(table.Make()));
  return GetRef(field);
}
// Records have RefCounted as their first base, so both begin at the same place.
inline char* Bytes(const void* record) { return const_cast<char*>(static_cast<const char*>(record)); }

// Nested records of messages are references, those of plain rows lie in their owner.
inline bool IsRow(const RecordTable& table) { return !table.Make; }

struct ListAccess {
  static std::vector<Ref<RefCounted>>& Refs(char* field) { return reinterpret_cast<RefListBase*>(field)->m_items; }

  // Makes a counted list `count` long, and returns its first element; null when `count` is 0.
  static char* Grow(FieldType type, char* field, size_t count) {
    switch (type) {
      case FieldType::I8: return reinterpret_cast<char*>(Grown<int8_t>(field, count));
      case FieldType::U8: return reinterpret_cast<char*>(Grown<uint8_t>(field, count));
      case FieldType::I16: return reinterpret_cast<char*>(Grown<int16_t>(field, count));
      case FieldType::U16: return reinterpret_cast<char*>(Grown<uint16_t>(field, count));
      case FieldType::I32: return reinterpret_cast<char*>(Grown<int32_t>(field, count));
      case FieldType::U32: return reinterpret_cast<char*>(Grown<uint32_t>(field, count));
      case FieldType::I64: return reinterpret_cast<char*>(Grown<int64_t>(field, count));
      case FieldType::U64: return reinterpret_cast<char*>(Grown<uint64_t>(field, count));
      case FieldType::F32: return reinterpret_cast<char*>(Grown<float>(field, count));
      case FieldType::F64: return reinterpret_cast<char*>(Grown<double>(field, count));
      default: return reinterpret_cast<char*>(Grown<std::string>(field, count));
    }
  }

  template <class T>
  static T* Grown(char* field, size_t count) {
    std::vector<T>& items = reinterpret_cast<Counted<T>*>(field)->m_values;
    if (items.size() < count) items.resize(count);
    return items.data();
  }
};

inline int64_t GetWhole(FieldType type, const char* field) {
  auto get = [&](auto value) {
    std::memcpy(&value, field, sizeof value);
    return static_cast<int64_t>(value);
  };
  switch (type) {
    case FieldType::I8: return get(int8_t());
    case FieldType::U8: return get(uint8_t());
    case FieldType::I16: return get(int16_t());
    case FieldType::U16: return get(uint16_t());
    case FieldType::I32: return get(int32_t());
    case FieldType::U32: return get(uint32_t());
    default: return get(int64_t());
  }
}

// Sets `count` to the elements that are sent; 0 or 1 for a flagged record. Out of bounds: 0, and a PbError code.
inline int32_t CountOf(const Field& field, const char* record, size_t& count) {
  count = field.Max;
  if (field.Form == FieldForm::Fixed) return PbError::PB_NO_ERROR;
  count = 0;
  int64_t value = GetWhole(field.OwnerType, record + field.OwnerOffset);
  if (value < 0) return PbError::PB_ERR_REF_LEN_TOO_SMALL;
  if (value > field.Max) return PbError::PB_ERR_REF_LEN_TOO_BIG;
  count = static_cast<size_t>(value);
  return PbError::PB_NO_ERROR;
}

// The first of a field's `count` numbers or texts.
inline char* Elements(const Field& field, char* record, size_t count) {
  char* place = record + field.Offset;
  return field.Form == FieldForm::Counted ? ListAccess::Grow(field.Type, place, count) : place;
}

// The record that lies at `place`, or the one that a reference at `place` leads to; null when that is empty.
inline char* RecordAt(const RecordTable& table, char* place) {
  return IsRow(table) ? place : Bytes(GetRef(place));
}

// One of a field's `count` numbers, texts or records. Null for a record that was never made.
inline char* ElementAt(const Field& field, char* record, size_t count, size_t index) {
  char* place = record + field.Offset;
  if (field.Type == FieldType::Record && !IsRow(*field.Nested)) {
    const auto& items = ListAccess::Refs(place);
    return index < items.size() ? Bytes(items[index].Get()) : nullptr;
  }
  char* first = field.Form == FieldForm::List     ? static_cast<char*>(field.List->Resize(place, count))
                : field.Type == FieldType::Record ? place
                                                  : Elements(field, record, count);
  const size_t size = field.Type == FieldType::Record ? field.Nested->Size
                      : field.Type == FieldType::Text ? sizeof(std::string)
                                                      : NumberSize(field.Type);
  return first + index * size;
}

// The number or text at `place`, for Format.
FormatArg ValueOf(FieldType type, const char* place);

}  // namespace ProtoBase
