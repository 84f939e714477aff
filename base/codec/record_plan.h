// What writing a record comes to, worked out of its field table when it is first written: single numbers go
// sixteen bytes at a time, whatever their sizes and the gaps between them.
#pragma once

#include <atomic>

#include "base/codec/record.h"

namespace ProtoBase {

struct RecordPlan;

// Takes sixteen bytes of the record and brings those that travel to the front, in their order there.
struct alignas(16) NumberMove {
  static constexpr int32_t kBytes = 16;

  uint8_t Order[kBytes];
  uint32_t From;
  int32_t Size;  // so many travel; the rest is written in vain
};

struct PlanStep;
struct WriteRoom;
// Writes one step of a record and all that follow it. Returns where the next byte goes.
using StepWriter = uint8_t* (*)(WriteRoom& room, const PlanStep* step, char* record, uint8_t* at);

struct PlanStep {
  static constexpr int32_t kMostMoves = 32;

  StepWriter Write;
  const NumberMove* First;  // single numbers, side by side or not
  const NumberMove* Last;   // behind the last one
  const Field* What;        // anything else
  const RecordPlan* Nested;
  uint32_t Offset;
};

// For a field; null: for the end of a record.
StepWriter WriterOf(const Field* field);
StepWriter NumbersWriter(bool last);

struct RecordPlan {
  const RecordTable* Table;
  const PlanStep* Steps;   // for a union one for each member
  const RecordPlan* Next;  // on its shelf
};

// Plans stay until the process ends. Any thread may ask.
class RecordPlans {
 public:
  static const RecordPlan& Of(const RecordTable& table) {
    const RecordPlan* known = Known(table);
    return known ? *known : Make(table);
  }
  static const RecordPlan* Known(const RecordTable& table) {
    const RecordPlan* plan = Shelf(table).load(std::memory_order_acquire);
    while (plan && plan->Table != &table) plan = plan->Next;
    return plan;
  }
  static std::atomic<const RecordPlan*>& Shelf(const RecordTable& table) {
    return s_shelves[reinterpret_cast<uintptr_t>(&table) / alignof(RecordTable) % kShelves];
  }

 private:
  static const RecordPlan& Make(const RecordTable& table);

  static constexpr size_t kShelves = 1024;
  static constinit inline std::atomic<const RecordPlan*> s_shelves[kShelves] = {};
};

}  // namespace ProtoBase
