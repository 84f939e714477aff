// What a record is: a plain struct, which the build generates from a text list, and the table of its fields. One
// codec packs, reads, copies and prints all records by these tables.
#pragma once

#include <cstdint>

#include "base/codec/record_memory.h"
#include "base/list.h"
#include "base/ref.h"

namespace ProtoBase {
class PbPrintBuf;
class PbReadBuf;
class PbStack;
class PbWriteBuf;
struct RecordTable;

enum class FieldType : uint8_t { I8, U8, I16, U16, I32, U32, I64, U64, F32, F64, Fp, Text, Record };

// One value; always Max values; as many as an earlier field says; present if an earlier field is 1; the member of
// a union that an earlier field selects; a list that is sent with its own count.
enum class FieldForm : uint8_t { One, Fixed, Counted, Flagged, Selected, List };

// The names of an enumeration's values.
struct EnumTable {
  struct Value {
    const char* Name;
    int32_t Number;
  };
  const char* Name;
  const Value* Values;
  uint32_t Count;
};

// Access to a growing list for code that doesn't know the type of its elements.
struct ListTable {
  size_t (*Count)(const void* list);
  void* (*Resize)(void* list, size_t count);  // returns the first element
};

// What players write holds no tags (base/words.h), and a name has one line.
enum class TextKind : uint8_t { Plain, Words, Name };

struct Field {
  const char* Name;
  const RecordTable* Nested;
  uint32_t Offset;
  uint32_t OwnerOffset;  // where in the record the count, flag or selector lies
  uint32_t Max;          // the most elements
  uint32_t Limit;        // the most bytes of a text; of a number the default that `create` sets
  FieldType Type;
  FieldForm Form;
  FieldType OwnerType;
  uint8_t Run;  // how many single numbers of this size lie side by side from here on
  TextKind Kind = TextKind::Plain;
  const EnumTable* Names = nullptr;
  const ListTable* List = nullptr;
};

struct RecordTable {
  const char* Name;
  const Field* Fields;
  uint32_t FieldCount;
  uint32_t Size;
  // Makes a record that travels in messages. Null for a plain row.
  RefCounted* (*Make)();
  // Make and free plain rows, for callers that know only the table's name.
  void* (*MakeRow)();
  void (*FreeRow)(void* row);
  // Of a union: the position in Fields of the member that a selector means, or -1.
  int32_t (*Pick)(int32_t select);
  bool ReadOnly;              // `pack` refuses such a record
  const char* Key = nullptr;  // "PlantID,Star": the fields that number the rows of its table together
};

// Objects whose memory is kept after their end, and used again for the next object of the same size.
class KeptRecord : public RefCounted {
 public:
  static void* operator new(size_t size) { return TakeRecordMemory(size); }
  static void operator delete(void* memory, size_t size) { GiveRecordMemory(memory, size); }
};

// The base of every record that is a counted object: messages and what they hold.
class ProtoBaseStruct : public KeptRecord {
 public:
  virtual const RecordTable& Table() const = 0;

  // Prepares a record for sending: sets declared defaults and makes the selected members of unions.
  void create();
  // 0 or a code of PbError. The version and the stack change nothing in this protocol.
  int32_t pack(PbWriteBuf& destBuf, uint32_t cutVer = 0, PbStack* stack = nullptr) const;
  int32_t unpack(PbReadBuf& srcBuf, uint32_t cutVer = 0, PbStack* stack = nullptr);
  // Writes nothing; PrintRecord (record_codec.h) shows a record.
  int32_t print(PbPrintBuf*, int32_t, char16_t) const { return 0; }
  // A deep copy, into a new record when there is none.
  template <class T>
  void CopyTo(Ref<T>& other) const {
    if (!other) other = MakeRef<T>();
    CopyFields(*other);
  }

 protected:
  // Makes the record for a member, a Ref to a record of this table.
  static void MakePart(void* member, const RecordTable& table);

 private:
  void CopyFields(ProtoBaseStruct& other) const;
};
using BProtoBaseStruct = ProtoBaseStruct;

// The base of every union: one member for each alternative, none until it is made.
class ProtoBaseUnion : public KeptRecord {
 public:
  virtual const RecordTable& Table() const = 0;

  void create(int32_t select);
  int32_t pack(int32_t select, PbWriteBuf& destBuf, uint32_t cutVer = 0, PbStack* stack = nullptr) const;
  int32_t unpack(int32_t select, PbReadBuf& srcBuf, uint32_t cutVer = 0, PbStack* stack = nullptr);
  // Copies the selected member only.
  template <class T>
  void CopyTo(int32_t select, Ref<T>& other) const {
    if (!other) other = MakeRef<T>();
    CopyMember(select, *other);
  }
  // The record of the selected alternative. Null when it was never made.
  RefCounted* Member(int32_t select) const;

 private:
  void CopyMember(int32_t select, ProtoBaseUnion& other) const;
};

// Makes a record for callers that know only its table (RecordTable::Make).
template <class T>
RefCounted* MakeRecord() {
  return new T;
}
template <class T>
void* MakeRow() {
  return new T;
}
template <class T>
void FreeRow(void* row) {
  delete static_cast<T*>(row);
}

template <class T>
inline constexpr ListTable kListOf = {
    [](const void* list) { return static_cast<const List<T>*>(list)->size(); },
    [](void* list, size_t count) -> void* {
      static_cast<List<T>*>(list)->resize(count);
      return static_cast<List<T>*>(list)->data();
    },
};

// The table of a struct that is written by hand and lies in generated rows.
template <class T, size_t kCount>
constexpr RecordTable RowTable(const char* name, const Field (&fields)[kCount]) {
  return {name, fields, kCount, sizeof(T), nullptr, MakeRow<T>, FreeRow<T>, nullptr, false};
}

int32_t PackRow(const RecordTable& table, const void* row, PbWriteBuf& destBuf);
int32_t UnpackRow(const RecordTable& table, void* row, PbReadBuf& srcBuf);

// The base of plain rows, which hold everything by value.
template <class T>
struct Row {
  void create() {}
  int32_t pack(PbWriteBuf& destBuf, uint32_t = 0, PbStack* = nullptr) const {
    return PackRow(T::kTable, static_cast<const T*>(this), destBuf);
  }
  int32_t unpack(PbReadBuf& srcBuf, uint32_t = 0, PbStack* = nullptr) {
    return UnpackRow(T::kTable, static_cast<T*>(this), srcBuf);
  }
  int32_t print(PbPrintBuf*, int32_t, char16_t) const { return 0; }
  void CopyTo(T& other) const { other = static_cast<const T&>(*this); }
};

// An enumeration that is stored and travels as a smaller number.
template <class E, class N>
class Enum {
 public:
  constexpr Enum(E value = E()) : m_value(static_cast<N>(value)) {}
  constexpr operator E() const { return static_cast<E>(m_value); }

 private:
  N m_value;
};

// An array of always kSize values, which lie in the record itself.
template <class T, size_t kSize>
class Fixed {
 public:
  static constexpr int32_t Count() { return kSize; }
  T& operator[](size_t index) {
    if (index >= kSize) RaiseOutOfRange(index, kSize);
    return m_values[index];
  }
  const T& operator[](size_t index) const { return const_cast<Fixed&>(*this)[index]; }
  T* begin() { return m_values; }
  T* end() { return m_values + kSize; }
  const T* begin() const { return m_values; }
  const T* end() const { return m_values + kSize; }

 private:
  T m_values[kSize]{};
};

// Numbers or texts whose count is another field of the record. Every element below the maximum can be used; memory
// is taken when the first one is.
template <class T>
class Counted {
 public:
  explicit Counted(uint32_t max) : m_max(max) {}

  int32_t Max() const { return static_cast<int32_t>(m_max); }
  T& operator[](size_t index) {
    if (index >= m_max) RaiseOutOfRange(index, m_max);
    if (index >= m_values.size()) m_values.resize(index + 1);
    return m_values[index];
  }
  const T& operator[](size_t index) const {
    static const T kNone{};
    if (index >= m_max) RaiseOutOfRange(index, m_max);
    return index < m_values.size() ? m_values[index] : kNone;
  }

 private:
  friend struct ListAccess;
  std::vector<T> m_values;
  uint32_t m_max;
};

// Nested records, each made when it is first used. If the list has a count, that is another field of the record.
class RefListBase {
 public:
  explicit RefListBase(uint32_t max) : m_max(max) {}
  int32_t Max() const { return static_cast<int32_t>(m_max); }

 protected:
  Ref<RefCounted>& Slot(size_t index) const {
    if (index >= m_max) RaiseOutOfRange(index, m_max);
    if (index >= m_items.size()) m_items.resize(index + 1);
    return m_items[index];
  }

 private:
  friend struct ListAccess;
  mutable std::vector<Ref<RefCounted>> m_items;
  uint32_t m_max;
};

template <class T>
class RefList : public RefListBase {
 public:
  using RefListBase::RefListBase;

  // Returns a const copy, because assigning to it wouldn't change the list: Set does.
  const Ref<T> operator[](size_t index) const {
    Ref<RefCounted>& slot = Slot(index);
    if (!slot) slot = MakeRef<T>();
    return Ref<T>(static_cast<T*>(slot.Get()));
  }
  void Set(size_t index, const Ref<T>& item) { Slot(index) = item; }
};

}  // namespace ProtoBase
