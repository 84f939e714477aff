/*
 * Reads, copies and prepares records by walking their field tables, so no record needs code of its
 * own. Unpacking goes through Read, which sets a Reader on the unread bytes and afterwards stores
 * the new position in the buffer. Reader, CopyRecord and CreateRecord each call themselves for
 * nested records. A count, flag or selector is taken from the record itself, so when reading it
 * must stand in the table before the field that it rules.
 */
#include "base/codec/record_codec.h"

#include <algorithm>

#include "base/codec/field_access.h"
#include "base/codec/pb_buf.h"
#include "base/text.h"
#include "base/words.h"

namespace ProtoBase {
namespace {

constexpr int32_t kGood = PbError::PB_NO_ERROR;

// Memory that a received packet may ask for: this much whatever its size, and so much more for each of its bytes.
constexpr int64_t kSpareMemory = 1 << 20;
constexpr int64_t kMemoryForByte = 64;

// Indexed by FieldType, so the order must follow that enumeration. The two zeros are Text and
// Record; a 0 keeps them out of the fast path in Reader::Record.
constexpr uint8_t kNumberSizes[] = {1, 1, 2, 2, 4, 4, 8, 8, 4, 8, 8, 0, 0};

template <size_t kSize>
inline size_t CopyRunOf(void* to, const void* from, size_t count) {
  for (size_t i = 0; i < count; ++i) {
    CopySwapped<kSize>(static_cast<char*>(to) + i * kSize, static_cast<const char*>(from) + i * kSize);
  }
  return count * kSize;
}

// Most of a record is single numbers, so this is where the time goes.
inline size_t CopyRun(void* to, const void* from, size_t size, size_t count) {
  switch (size) {
    case 1: return CopyRunOf<1>(to, from, count);
    case 2: return CopyRunOf<2>(to, from, count);
    case 4: return CopyRunOf<4>(to, from, count);
    // Reached with size 8 only, because the caller has already sorted out size 0.
    default: return CopyRunOf<8>(to, from, count);
  }
}

// Holds the place in the bytes and one memory budget for the whole packet, however deep its
// records nest. The buffer itself isn't changed until Read stores the position.
class Reader {
 public:
  // With 100 bytes left the budget is 1,048,576 + 6,400 = 1,054,976 bytes.
  explicit Reader(const PbReadBuf& buf)
      : m_at(buf.beginPtr + buf.position),
        m_end(buf.beginPtr + buf.length),
        m_memory(kSpareMemory + kMemoryForByte * buf.getLeftSize()) {}

  const uint8_t* At() const { return m_at; }

  int32_t Record(const RecordTable& table, char* record) {
    const uint8_t* at = m_at;
    const Field* end = table.Fields + table.FieldCount;
    // A run of numbers is taken as one step, so Run must be at least 1, and exactly 1 for fields
    // that aren't single numbers: One handles just one of those.
    for (const Field* field = table.Fields; field != end; field += field->Run) {
      size_t size = field->Form == FieldForm::One ? kNumberSizes[static_cast<size_t>(field->Type)] : 0;
      // A run is copied at once only if all of it is there. Three U32 need 12 bytes; with 10 left,
      // One reads two of them, sets the third to 0 and leaves 2 bytes unread.
      if (size && static_cast<size_t>(m_end - at) >= size * field->Run) {
        at += CopyRun(record + field->Offset, at, size, field->Run);
        continue;
      }
      // The local position must be stored before One, which reads on from m_at, and fetched again
      // after it.
      m_at = at;
      if (int32_t result = One(*field, record)) return result;
      at = m_at;
    }
    m_at = at;
    return kGood;
  }

  int32_t Member(const RecordTable& table, char* holder, int32_t select) {
    int32_t index = table.Pick(select);
    // A selector that means no member takes no bytes and is no error.
    if (index < 0) return kGood;
    const Field& member = table.Fields[index];
    return Record(*member.Nested, Bytes(FreshRef(holder + member.Offset, *member.Nested)));
  }

 private:
  int32_t One(const Field& field, char* record) {
    char* place = record + field.Offset;
    if (field.Form == FieldForm::One) {
      if (field.Type < FieldType::Text) return Numbers(field.Type, place, field.Run);
      if (field.Type == FieldType::Text) return Text(*reinterpret_cast<std::string*>(place), field);
      return Nested(*field.Nested, place);
    }
    if (field.Form == FieldForm::Selected) {
      // The selector has been read into the record by now, being an earlier field.
      int32_t select = static_cast<int32_t>(GetWhole(field.OwnerType, record + field.OwnerOffset));
      return Member(*field.Nested, Bytes(FreshRef(place, *field.Nested)), select);
    }
    if (field.Form == FieldForm::List) return Growing(field, place);
    size_t count = 0;
    if (int32_t result = CountOf(field, record, count)) return result;
    // With the flag at 0 no bytes are read, and a record left from earlier use stays in place.
    if (field.Form == FieldForm::Flagged) return count ? Nested(*field.Nested, place) : kGood;
    if (field.Type == FieldType::Record) return Records(*field.Nested, place, count);
    char* elements = Elements(field, record, count);
    if (field.Type < FieldType::Text) return Numbers(field.Type, elements, count);
    for (size_t i = 0; i < count; ++i) {
      if (int32_t result = Text(reinterpret_cast<std::string*>(elements)[i], field)) return result;
    }
    return kGood;
  }

  // Reads a list that brings its own count. It grows with the bytes that are there, so a false count takes no
  // memory.
  int32_t Growing(const Field& field, char* list) {
    int32_t count;
    // If fewer than four bytes are left the count reads as 0, and the list ends up empty.
    NumbersOf<4>(reinterpret_cast<char*>(&count), 1);
    if (count < 0) return PbError::PB_ERR_REF_LEN_TOO_SMALL;
    // Each element is taken to need at least one byte, which bounds the count before any memory is
    // asked for.
    if (count > m_end - m_at) return PbError::PB_ERR_REF_LEN_TOO_BIG;
    auto first = [&](int32_t size) { return static_cast<char*>(field.List->Resize(list, size)); };
    // Numbers can be sized at once, as they take at most 8 bytes of memory for each byte left. A
    // count of 100 for U64 with 100 bytes left makes 800 bytes: 12 numbers are read and 88 are 0.
    if (field.Type < FieldType::Text) return Numbers(field.Type, first(count), count);
    // Drops the old elements, so that nothing of them shows through in the new ones.
    first(0);
    for (int32_t i = 0; i < count; ++i) {
      if (m_at == m_end) return PbError::PB_ERR_REF_LEN_TOO_BIG;
      // Growing may move the elements, so their address is taken anew in each round.
      char* elements = first(i + 1);
      int32_t result = field.Nested ? Record(*field.Nested, elements + i * field.Nested->Size)
                                    : Text(reinterpret_cast<std::string*>(elements)[i], field);
      if (result) return result;
    }
    return kGood;
  }

  int32_t Nested(const RecordTable& table, char* place) {
    return Record(table, IsRow(table) ? place : Bytes(FreshRef(place, table)));
  }

  int32_t Records(const RecordTable& table, char* place, size_t count) {
    // Plain rows lie side by side in the record itself, Size bytes apart, and need no memory of
    // their own.
    for (size_t i = 0; IsRow(table) && i < count; ++i) {
      if (int32_t result = Record(table, place + i * table.Size)) return result;
    }
    if (IsRow(table)) return kGood;
    auto& items = ListAccess::Refs(place);
    // The list only grows. Slots past the count keep their old records, so users must go by the
    // count field.
    if (items.size() < count) items.resize(count);
    for (size_t i = 0; i < count; ++i) {
      // A record that somebody else holds too is replaced, not overwritten, so the other holder
      // keeps its values. One held only here is used again and costs no budget.
      if (!items[i] || items[i]->IsShared()) {
        // Numbers past the end read as 0 without an error, so the bytes alone wouldn't stop a
        // false count. With a budget of 1,048,576 and a Size of 1,024, the 1,025th new record
        // fails.
        m_memory -= table.Size;
        if (m_memory < 0) return PbError::PB_ERR_REF_LEN_TOO_BIG;
        items[i] = Ref<RefCounted>(table.Make());
      }
      if (int32_t result = Record(table, Bytes(items[i].Get()))) return result;
    }
    return kGood;
  }

  int32_t Numbers(FieldType type, char* to, size_t count) {
    switch (NumberSize(type)) {
      case 1: return NumbersOf<1>(to, count);
      case 2: return NumbersOf<2>(to, count);
      case 4: return NumbersOf<4>(to, count);
      default: return NumbersOf<8>(to, count);
    }
  }

  // Reads numbers. Those past the end of the bytes read as 0.
  template <size_t kSize>
  int32_t NumbersOf(char* to, size_t count) {
    const uint8_t* at = m_at;
    // Only whole numbers are read. A shorter rest stays unread, and a later field of smaller size
    // may still take it.
    size_t whole = std::min(count, static_cast<size_t>(m_end - at) / kSize);
    for (size_t i = 0; i < whole; ++i) CopySwapped<kSize>(to + i * kSize, at + i * kSize);
    m_at = at + whole * kSize;
    if (whole < count) std::memset(to + whole * kSize, 0, (count - whole) * kSize);
    return kGood;
  }

  int32_t Text(std::string& text, const Field& field) {
    int32_t size;
    NumbersOf<4>(reinterpret_cast<char*>(&size), 1);
    // The size counts one byte more than the text, so an empty text has size 1 and "abc" has size
    // 4. A size of 0, which is also what missing bytes give, is an error. Testing for less than 1
    // first keeps negative sizes out of the unsigned comparison.
    if (size < 1 || static_cast<uint32_t>(size) > field.Limit || size > m_end - m_at) {
      text.clear();
      return size < 1 ? PbError::PB_ERR_STR_LEN_TOO_SMALL : PbError::PB_ERR_STR_LEN_TOO_BIG;
    }
    // The extra last byte isn't part of the text; it is skipped below without being looked at.
    utf::FromBytes({reinterpret_cast<const char*>(m_at), static_cast<size_t>(size) - 1}, text);
    if (field.Kind != TextKind::Plain) MakeLetters(text, field.Kind);
    m_at += size;
    return kGood;
  }

  static void MakeLetters(std::string& text, TextKind kind) {
    // Texts without these characters, the usual case, are left as they are.
    if (std::ranges::none_of(text, [](char c) { return c == '<' || c == '[' || c == '\n'; })) return;
    // A name "A\nB" becomes "A B". Other words keep their line breaks.
    if (kind == TextKind::Name) std::ranges::replace(text, '\n', ' ');
    text = words::AsLetters(std::move(text));
  }

  const uint8_t* m_at;
  const uint8_t* m_end;
  int64_t m_memory;
};

void CopyRecord(const RecordTable& table, char* from, char* to);

void CopyRef(const RecordTable& table, RefCounted* from, char* to) {
  // A null in the source also clears the target, so no old record survives the copy.
  if (!from) return SetRef(to, nullptr);
  CopyRecord(table, Bytes(from), Bytes(NeedRef(to, table)));
}

void CopyMember(const RecordTable& table, char* from, char* to, int32_t select) {
  int32_t index = table.Pick(select);
  // Nothing is copied for an unknown selector. The target's other members are never touched.
  if (index < 0) return;
  const Field& member = table.Fields[index];
  CopyRef(*member.Nested, GetRef(from + member.Offset), to + member.Offset);
}

void CopyList(const Field& field, char* from, char* to) {
  size_t count = field.Max;
  if (field.Form == FieldForm::Counted) {
    int64_t value = GetWhole(field.OwnerType, from + field.OwnerOffset);
    // The count is held between 0 and Max: with Max 200, -1 gives 0 and 300 gives 200. The sign is
    // tested first because a negative value would turn into a huge size_t.
    count = value < 0 ? 0 : std::min(count, static_cast<size_t>(value));
  }
  if (field.Type == FieldType::Record) {
    auto& source = ListAccess::Refs(from + field.Offset);
    auto& target = ListAccess::Refs(to + field.Offset);
    if (target.size() < count) target.resize(count);
    for (size_t i = 0; i < count; ++i) {
      // Slots appear when they are first used, so the source may have fewer than the count says.
      // The missing ones are copied as null.
      CopyRef(*field.Nested, i < source.size() ? source[i].Get() : nullptr, reinterpret_cast<char*>(&target[i]));
    }
    return;
  }
  char* source = Elements(field, from, count);
  char* target = Elements(field, to, count);
  if (field.Type == FieldType::Text) {
    std::copy_n(reinterpret_cast<std::string*>(source), count, reinterpret_cast<std::string*>(target));
  } else if (count) {
    // Skipped for a count of 0, since memcpy must not be given null pointers even for no bytes.
    std::memcpy(target, source, count * NumberSize(field.Type));
  }
}

// Copies a record of a message. Plain rows need none of this: they are copied as values.
void CopyRecord(const RecordTable& table, char* from, char* to) {
  for (uint32_t i = 0; i < table.FieldCount; ++i) {
    const Field& field = table.Fields[i];
    char* source = from + field.Offset;
    char* target = to + field.Offset;
    // This test comes first because such a field can also have the type Record, and its place then
    // holds a list and not a single Ref.
    if (field.Form == FieldForm::Fixed || field.Form == FieldForm::Counted) {
      CopyList(field, from, to);
    } else if (field.Form == FieldForm::Selected && GetRef(source)) {
      int32_t select = static_cast<int32_t>(GetWhole(field.OwnerType, from + field.OwnerOffset));
      CopyMember(*field.Nested, Bytes(GetRef(source)), Bytes(NeedRef(target, *field.Nested)), select);
    } else if (field.Type == FieldType::Record) {
      // The flag isn't asked here: a flagged record is copied if it exists, and cleared in the
      // target if it doesn't.
      CopyRef(*field.Nested, GetRef(source), target);
    } else if (field.Type == FieldType::Text) {
      *reinterpret_cast<std::string*>(target) = *reinterpret_cast<std::string*>(source);
    } else {
      std::memcpy(target, source, NumberSize(field.Type));
    }
  }
}

void CreateRecord(const RecordTable& table, char* record);

void CreateMember(const RecordTable& table, char* holder, int32_t select) {
  int32_t index = table.Pick(select);
  if (index < 0) return;
  const Field& member = table.Fields[index];
  CreateRecord(*member.Nested, Bytes(NeedRef(holder + member.Offset, *member.Nested)));
}

// Goes through the fields in table order. A selector must have its value before this runs, or the
// wrong member of the union is made.
void CreateRecord(const RecordTable& table, char* record) {
  for (uint32_t i = 0; i < table.FieldCount; ++i) {
    const Field& field = table.Fields[i];
    char* place = record + field.Offset;
    if (field.Form == FieldForm::Selected) {
      int32_t select = static_cast<int32_t>(GetWhole(field.OwnerType, record + field.OwnerOffset));
      CreateMember(*field.Nested, Bytes(NeedRef(place, *field.Nested)), select);
    } else if (field.Type == FieldType::Record &&
               (field.Form == FieldForm::One || field.Form == FieldForm::Flagged)) {
      CreateRecord(*field.Nested, Bytes(NeedRef(place, *field.Nested)));
    } else if (field.Type == FieldType::Record) {
      // Prepares only the records that are already in the list, whatever the count says; it makes
      // no new ones.
      for (const Ref<RefCounted>& item : ListAccess::Refs(place)) {
        if (item) CreateRecord(*field.Nested, Bytes(item.Get()));
      }
    } else if (field.Type < FieldType::Text && field.Limit) {
      // Overwrites what the caller has set before, so fields with a default must be changed after
      // create. Copying the first bytes of Limit relies on the low byte lying first: a default of
      // 5 for a U8 copies the byte 05. An 8-byte number gets only its first four bytes, and the
      // others stay as they were.
      std::memcpy(place, &field.Limit, std::min<size_t>(NumberSize(field.Type), sizeof field.Limit));
    }
  }
}

// Runs one reading step on a fresh Reader, so each call has its own memory budget.
template <class F>
int32_t Read(PbReadBuf& buf, F read) {
  if (!buf.beginPtr) return PbError::PB_ERR_ARG_IS_NULL;
  Reader reader(buf);
  int32_t result = read(reader);
  // Stored after a failure too, so the position then shows how far the reading came.
  buf.position = static_cast<int32_t>(reader.At() - buf.beginPtr);
  return result;
}

}  // namespace

uint32_t NumberSize(FieldType type) { return kNumberSizes[static_cast<size_t>(type)]; }

// Counted, flagged and selected fields add nothing, as they may be empty. A U32, a text and a
// fixed array of three U16 give 4 + 5 + 6 = 15. Nested tables are followed whatever the form of
// the field, so a table must not contain itself, not even through a list.
uint64_t LeastSize(const RecordTable& table) {
  uint64_t size = 0;
  for (const Field* field = table.Fields; field != table.Fields + table.FieldCount; ++field) {
    // Four bytes of size and the one extra byte that each text has.
    constexpr uint64_t kEmptyText = 5;
    const uint64_t one = field->Nested                    ? LeastSize(*field->Nested)
                         : field->Type == FieldType::Text ? kEmptyText
                                                          : NumberSize(field->Type);
    if (field->Form == FieldForm::One) size += one;
    if (field->Form == FieldForm::Fixed) size += one * field->Max;
    if (field->Form == FieldForm::List) size += sizeof(int32_t);
  }
  return size;
}

int32_t UnpackRow(const RecordTable& table, void* row, PbReadBuf& srcBuf) {
  return Read(srcBuf, [&](Reader& reader) { return reader.Record(table, Bytes(row)); });
}

void ProtoBaseStruct::create() { CreateRecord(Table(), Bytes(this)); }

int32_t ProtoBaseStruct::unpack(PbReadBuf& srcBuf, uint32_t, PbStack*) { return UnpackRow(Table(), this, srcBuf); }

void ProtoBaseStruct::MakePart(void* member, const RecordTable& table) {
  SetRef(static_cast<char*>(member), Ref<RefCounted>(table.Make()));
}

void ProtoBaseStruct::CopyFields(ProtoBaseStruct& other) const {
  // Tables are compared by address, so each type needs a single table. Offsets of one type used on
  // another would write to the wrong places.
  if (&Table() != &other.Table())
    throw GameError(std::string("a copy of ") + Table().Name + " into " + other.Table().Name);
  CopyRecord(Table(), Bytes(this), Bytes(&other));
}

void ProtoBaseUnion::create(int32_t select) { CreateMember(Table(), Bytes(this), select); }

int32_t ProtoBaseUnion::unpack(int32_t select, PbReadBuf& srcBuf, uint32_t, PbStack*) {
  // Returns before Read, so an unknown selector is good even with a buffer that has no bytes at
  // all.
  if (Table().Pick(select) < 0) return kGood;
  return Read(srcBuf, [&](Reader& reader) { return reader.Member(Table(), Bytes(this), select); });
}

RefCounted* ProtoBaseUnion::Member(int32_t select) const {
  int32_t index = Table().Pick(select);
  // Null has two meanings here: no such alternative, or one that was never made.
  return index < 0 ? nullptr : GetRef(Bytes(this) + Table().Fields[index].Offset);
}

void ProtoBaseUnion::CopyMember(int32_t select, ProtoBaseUnion& other) const {
  // The full name is needed, because the plain one would find this method and not the function
  // above. The offsets of this table are used for both unions, so other must be of the same type.
  ProtoBase::CopyMember(Table(), Bytes(this), Bytes(&other), select);
}

}  // namespace ProtoBase
