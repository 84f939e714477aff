// Turns records into bytes. Each step of a plan writes its part and calls the next step as the last thing it does,
// so that the compiler keeps the shared values in registers.
#include "base/codec/field_access.h"
#include "base/codec/pb_buf.h"
#include "base/codec/record_plan.h"
#include "base/words.h"

#if defined(__SSSE3__)
#include <tmmintrin.h>
#elif defined(__aarch64__)
#include <arm_neon.h>
#endif

namespace ProtoBase {

// A failure moves the buffer's end to here, so that nothing more is written.
struct WriteRoom {
  [[gnu::noinline]] uint8_t* Fail(int32_t result, uint8_t* at) {
    if (!Result) Result = result;
    End = at;
    return at;
  }

  uint8_t* End;
  int32_t Result = PbError::PB_NO_ERROR;
};

namespace {

inline void DoMove(const NumberMove& move, const char* record, uint8_t* to) {
  const char* from = record + move.From;
#if defined(__SSSE3__)
  const __m128i bytes = _mm_loadu_si128(reinterpret_cast<const __m128i*>(from));
  const __m128i order = _mm_load_si128(reinterpret_cast<const __m128i*>(move.Order));
  _mm_storeu_si128(reinterpret_cast<__m128i*>(to), _mm_shuffle_epi8(bytes, order));
#elif defined(__aarch64__)
  vst1q_u8(to, vqtbl1q_u8(vld1q_u8(reinterpret_cast<const uint8_t*>(from)), vld1q_u8(move.Order)));
#else
  for (int32_t i = 0; i < NumberMove::kBytes; ++i) to[i] = static_cast<uint8_t>(from[move.Order[i]]);
#endif
}

// The record isn't const because its lists may grow to their counts, which changes no value.
uint8_t* WriteRecord(WriteRoom& room, const RecordPlan& plan, char* record, uint8_t* at) {
  return plan.Steps->Write(room, plan.Steps, record, at);
}

uint8_t* Next(WriteRoom& room, const PlanStep* step, char* record, uint8_t* at) {
  ++step;
  return step->Write(room, step, record, at);
}

uint8_t* WriteEnd(WriteRoom&, const PlanStep*, char*, uint8_t* at) { return at; }

// Near the end of the buffer sixteen bytes don't fit any more: only those that count are stored.
[[gnu::noinline]] uint8_t* MoveCarefully(WriteRoom& room, const PlanStep& step, const char* record, uint8_t* at) {
  for (const NumberMove* move = step.First; move != step.Last; ++move) {
    if (room.End - at < move->Size) return room.Fail(PbError::PB_ERR_WRITE_BUFF_INSUFFIX, at);
    uint8_t bytes[NumberMove::kBytes];
    DoMove(*move, record, bytes);
    std::memcpy(at, bytes, move->Size);
    at += move->Size;
  }
  return at;
}

uint8_t* Move(const PlanStep& step, const char* record, uint8_t* at) {
  const NumberMove* move = step.First;
  do {
    DoMove(*move, record, at);
    at += move->Size;
  } while (++move != step.Last);
  return at;
}

bool IsRoomy(const WriteRoom& room, const uint8_t* at) {
  return room.End - at >= PlanStep::kMostMoves * NumberMove::kBytes;
}

[[gnu::noinline]] uint8_t* WriteCarefully(WriteRoom& room, const PlanStep* step, char* record, uint8_t* at) {
  at = MoveCarefully(room, *step, record, at);
  return Next(room, step, record, at);
}

uint8_t* WriteNumbers(WriteRoom& room, const PlanStep* step, char* record, uint8_t* at) {
  if (!IsRoomy(room, at)) return WriteCarefully(room, step, record, at);
  at = Move(*step, record, at);
  return Next(room, step, record, at);
}

// The same as WriteNumbers, for a record that ends with these numbers.
uint8_t* WriteLastNumbers(WriteRoom& room, const PlanStep* step, char* record, uint8_t* at) {
  return IsRoomy(room, at) ? Move(*step, record, at) : MoveCarefully(room, *step, record, at);
}

template <class T>
uint8_t* WriteValues(WriteRoom& room, const T* from, size_t count, uint8_t* at) {
  if (static_cast<size_t>(room.End - at) < count * sizeof(T)) {
    return room.Fail(PbError::PB_ERR_WRITE_BUFF_INSUFFIX, at);
  }
  for (; count; --count, at += sizeof(T), ++from) CopySwapped<sizeof(T)>(at, from);
  return at;
}

// Most texts are short: two moves, which may overlap, take less than a call.
inline void CopyText(uint8_t* to, const char* from, size_t size) {
  if (size < 8 || size > 32) {
    std::memcpy(to, from, size);
  } else if (size < 16) {
    std::memcpy(to, from, 8);
    std::memcpy(to + size - 8, from + size - 8, 8);
  } else {
    std::memcpy(to, from, 16);
    std::memcpy(to + size - 16, from + size - 16, 16);
  }
}

inline uint8_t* WriteOneText(WriteRoom& room, const std::string& text, uint32_t max, uint8_t* at) {
  // The wire wants a closing zero. A text that ends in one already gets no second.
  size_t size = text.size() + (text.empty() || text.back() != 0);
  if (!text.empty() && size > max) return room.Fail(PbError::PB_ERR_STR_LEN_TOO_BIG, at);
  if (static_cast<size_t>(room.End - at) < sizeof(uint32_t) + size) {
    return room.Fail(PbError::PB_ERR_WRITE_BUFF_INSUFFIX, at);
  }
  uint32_t length = static_cast<uint32_t>(size);
  CopySwapped<sizeof length>(at, &length);
  CopyText(at + sizeof length, text.data(), text.size());
  at += sizeof length + size;
  at[-1] = 0;
  return at;
}

uint8_t* WriteText(WriteRoom& room, const PlanStep* step, char* record, uint8_t* at) {
  at = WriteOneText(room, *reinterpret_cast<std::string*>(record + step->Offset), step->What->Limit, at);
  return Next(room, step, record, at);
}

// Others get the words of players as they were written.
[[gnu::noinline]] uint8_t* WriteOneWords(WriteRoom& room, const std::string& text, uint32_t max, uint8_t* at) {
  if (text.find('\r') == text.npos) return WriteOneText(room, text, max, at);
  return WriteOneText(room, words::AsWritten(text), max, at);
}

uint8_t* WriteWords(WriteRoom& room, const PlanStep* step, char* record, uint8_t* at) {
  at = WriteOneWords(room, *reinterpret_cast<std::string*>(record + step->Offset), step->What->Limit, at);
  return Next(room, step, record, at);
}

uint8_t* WriteHeldRecord(WriteRoom& room, const PlanStep& step, char* holder, uint8_t* at) {
  RefCounted* held = GetRef(holder + step.Offset);
  return held ? WriteRecord(room, *step.Nested, Bytes(held), at) : room.Fail(PbError::PB_ERR_ARG_IS_NULL, at);
}

uint8_t* WriteHeld(WriteRoom& room, const PlanStep* step, char* record, uint8_t* at) {
  at = WriteHeldRecord(room, *step, record, at);
  return Next(room, step, record, at);
}

uint8_t* WriteInside(WriteRoom& room, const PlanStep* step, char* record, uint8_t* at) {
  at = WriteRecord(room, *step->Nested, record + step->Offset, at);
  return Next(room, step, record, at);
}

uint8_t* WriteFlagged(WriteRoom& room, const PlanStep* step, char* record, uint8_t* at) {
  size_t count = 0;
  if (int32_t result = CountOf(*step->What, record, count)) at = room.Fail(result, at);
  if (count) at = WriteHeldRecord(room, *step, record, at);
  return Next(room, step, record, at);
}

uint8_t* WriteMember(WriteRoom& room, const RecordPlan& plan, char* holder, int32_t select, uint8_t* at) {
  int32_t index = plan.Table->Pick(select);
  return index < 0 ? at : WriteHeldRecord(room, plan.Steps[index], holder, at);
}

uint8_t* WriteSelected(WriteRoom& room, const PlanStep* step, char* record, uint8_t* at) {
  RefCounted* held = GetRef(record + step->Offset);
  int64_t select = GetWhole(step->What->OwnerType, record + step->What->OwnerOffset);
  at = held ? WriteMember(room, *step->Nested, Bytes(held), static_cast<int32_t>(select), at)
            : room.Fail(PbError::PB_ERR_ARG_IS_NULL, at);
  return Next(room, step, record, at);
}

// An element of a list that was never made is sent as a new, empty record.
[[gnu::noinline]] uint8_t* WriteUntouched(WriteRoom& room, const RecordPlan& plan, uint8_t* at) {
  Ref<RefCounted> made(plan.Table->Make());
  return WriteRecord(room, plan, Bytes(made.Get()), at);
}

uint8_t* WriteRecords(WriteRoom& room, const PlanStep* step, char* record, uint8_t* at) {
  size_t count = 0;
  if (int32_t result = CountOf(*step->What, record, count)) at = room.Fail(result, at);
  const RecordPlan& plan = *step->Nested;
  const auto& items = ListAccess::Refs(record + step->Offset);
  const bool onlyNumbers = plan.Steps->Write == WriteLastNumbers;
  const size_t made = std::min(count, items.size());
  for (const Ref<RefCounted>*item = items.data(), *end = item + made; item != end; ++item) {
    char* there = Bytes(item->Get());
    if (!there) {
      at = WriteUntouched(room, plan, at);
    } else if (onlyNumbers && IsRoomy(room, at)) {
      at = Move(*plan.Steps, there, at);
    } else {
      at = WriteRecord(room, plan, there, at);
    }
  }
  for (size_t i = made; i < count; ++i) at = WriteUntouched(room, plan, at);
  return Next(room, step, record, at);
}

template <class T>
uint8_t* WriteCounted(WriteRoom& room, const PlanStep* step, char* record, uint8_t* at) {
  size_t count = 0;
  if (int32_t result = CountOf(*step->What, record, count)) at = room.Fail(result, at);
  at = WriteValues(room, ListAccess::Grown<T>(record + step->Offset, count), count, at);
  return Next(room, step, record, at);
}

inline uint8_t* WriteElement(WriteRoom& room, const std::string& text, const Field& field, uint8_t* at) {
  if (field.Kind != TextKind::Plain) return WriteOneWords(room, text, field.Limit, at);
  return WriteOneText(room, text, field.Limit, at);
}

// Writes the numbers of a list, which lie side by side.
uint8_t* WriteEach(WriteRoom& room, const PlanStep& step, char* elements, size_t count, uint8_t* at) {
  switch (NumberSize(step.What->Type)) {
    case 1: return WriteValues(room, reinterpret_cast<uint8_t*>(elements), count, at);
    case 2: return WriteValues(room, reinterpret_cast<uint16_t*>(elements), count, at);
    case 4: return WriteValues(room, reinterpret_cast<uint32_t*>(elements), count, at);
    case 8: return WriteValues(room, reinterpret_cast<uint64_t*>(elements), count, at);
  }
  for (size_t i = 0; i < count; ++i) {
    at = step.Nested ? WriteRecord(room, *step.Nested, elements + i * step.Nested->Table->Size, at)
                     : WriteElement(room, reinterpret_cast<std::string*>(elements)[i], *step.What, at);
  }
  return at;
}

uint8_t* WriteList(WriteRoom& room, const PlanStep* step, char* record, uint8_t* at) {
  const Field& field = *step->What;
  size_t count = 1;
  if (field.Form != FieldForm::One) {
    if (int32_t result = CountOf(field, record, count)) at = room.Fail(result, at);
  }
  at = WriteEach(room, *step, field.Nested ? record + step->Offset : Elements(field, record, count), count, at);
  return Next(room, step, record, at);
}

uint8_t* WriteGrowing(WriteRoom& room, const PlanStep* step, char* record, uint8_t* at) {
  char* list = record + step->Offset;
  const ListTable& access = *step->What->List;
  int32_t count = static_cast<int32_t>(access.Count(list));
  at = WriteValues(room, &count, 1, at);
  at = WriteEach(room, *step, static_cast<char*>(access.Resize(list, count)), count, at);
  return Next(room, step, record, at);
}

StepWriter CountedWriter(FieldType type) {
  switch (type) {
    case FieldType::I8: return WriteCounted<int8_t>;
    case FieldType::U8: return WriteCounted<uint8_t>;
    case FieldType::I16: return WriteCounted<int16_t>;
    case FieldType::U16: return WriteCounted<uint16_t>;
    case FieldType::I32: return WriteCounted<int32_t>;
    case FieldType::U32: return WriteCounted<uint32_t>;
    case FieldType::I64: return WriteCounted<int64_t>;
    case FieldType::U64: return WriteCounted<uint64_t>;
    case FieldType::F32: return WriteCounted<float>;
    case FieldType::F64: return WriteCounted<double>;
    default: return WriteList;
  }
}

template <class F>
int32_t Write(PbWriteBuf& buf, F write) {
  if (!buf.beginPtr) return PbError::PB_ERR_ARG_IS_NULL;
  WriteRoom room{buf.beginPtr + buf.length};
  buf.position = static_cast<int32_t>(write(room, buf.beginPtr + buf.position) - buf.beginPtr);
  return room.Result;
}

}  // namespace

StepWriter WriterOf(const Field* field) {
  if (!field) return WriteEnd;
  const bool held = field->Nested && !IsRow(*field->Nested);
  switch (field->Form) {
    case FieldForm::One:
      if (field->Type == FieldType::Text) return field->Kind == TextKind::Plain ? WriteText : WriteWords;
      if (!field->Nested) return WriteList;  // a number in a record of less than sixteen bytes
      return held ? WriteHeld : WriteInside;
    case FieldForm::Flagged: return held ? WriteFlagged : WriteList;
    case FieldForm::Selected: return WriteSelected;
    case FieldForm::List: return WriteGrowing;
    case FieldForm::Fixed: return held ? WriteRecords : WriteList;
    case FieldForm::Counted: break;
  }
  return held ? WriteRecords : CountedWriter(field->Type);
}

StepWriter NumbersWriter(bool last) { return last ? WriteLastNumbers : WriteNumbers; }

int32_t PackFields(const RecordTable& table, const void* record, PbWriteBuf& destBuf) {
  return Write(destBuf, [&](WriteRoom& room, uint8_t* at) {
    return WriteRecord(room, RecordPlans::Of(table), Bytes(record), at);
  });
}

int32_t PackRow(const RecordTable& table, const void* row, PbWriteBuf& destBuf) {
  return table.ReadOnly ? static_cast<int32_t>(PbError::PB_NO_IMP) : PackFields(table, row, destBuf);
}

int32_t ProtoBaseStruct::pack(PbWriteBuf& destBuf, uint32_t, PbStack*) const {
  return PackRow(Table(), this, destBuf);
}

int32_t ProtoBaseUnion::pack(int32_t select, PbWriteBuf& destBuf, uint32_t, PbStack*) const {
  if (Table().Pick(select) < 0) return PbError::PB_NO_ERROR;
  return Write(destBuf, [&](WriteRoom& room, uint8_t* at) {
    return WriteMember(room, RecordPlans::Of(Table()), Bytes(this), select, at);
  });
}

}  // namespace ProtoBase
