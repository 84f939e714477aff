// How to write a record, worked out of its field table when it is first written: single numbers go sixteen bytes
// at a time, whatever their sizes and the gaps between them.
#pragma once

#include <atomic>

#include "base/codec/record.h"

namespace ProtoBase {

struct RecordPlan;

// Loads sixteen bytes of the record, and orders them so that the bytes to be sent come first, in their order.
struct alignas(16) NumberMove {
  static constexpr int32_t kBytes = 16;

  uint8_t Order[kBytes];
  uint32_t From;
  int32_t Size;  // the bytes that count; what is stored behind them is overwritten
};

struct PlanStep;
struct WriteRoom;
// Writes one step of a plan and all steps after it. Returns where the next byte goes.
using StepWriter = uint8_t* (*)(WriteRoom& room, const PlanStep* step, char* record, uint8_t* at);

struct PlanStep {
  static constexpr int32_t kMostMoves = 32;

  StepWriter Write;
  const NumberMove* First;  // moves for single numbers of the record
  const NumberMove* Last;   // behind the last move
  const Field* What;        // the field that any other step writes
  const RecordPlan* Nested;
  uint32_t Offset;
};

// The function that writes a field; for null the one that ends a record.
StepWriter WriterOf(const Field* field);
StepWriter NumbersWriter(bool last);

struct RecordPlan {
  const RecordTable* Table;
  const PlanStep* Steps;   // a union has one for each member
  const RecordPlan* Next;  // in the list of all plans
};

// Plans stay until the process ends. Any thread may ask for one.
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
