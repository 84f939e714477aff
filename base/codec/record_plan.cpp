#include "base/codec/record_plan.h"

#include <algorithm>
#include <bit>
#include <mutex>
#include <unordered_map>
#include <vector>

#include "base/codec/field_access.h"

namespace ProtoBase {
namespace {

// Whether a field is always sent, and its numbers lie in the record itself.
bool IsNumber(const Field& field) {
  return field.Type < FieldType::Text && (field.Form == FieldForm::One || field.Form == FieldForm::Fixed);
}

// Makes the plans of a record and all that it holds. Records can hold each other in a circle, so other threads see
// these plans only when all of them are whole.
class Planner {
 public:
  const RecordPlan* Plan(const RecordTable& table) {
    if (const RecordPlan* known = RecordPlans::Known(table)) return known;
    auto [place, isNew] = m_made.emplace(&table, nullptr);
    if (!isNew) return place->second;
    RecordPlan* plan = place->second = new RecordPlan{&table, nullptr, nullptr};
    plan->Steps = Steps(table);
    return plan;
  }

  void Publish() {
    for (auto& [table, plan] : m_made) {
      std::atomic<const RecordPlan*>& shelf = RecordPlans::Shelf(*table);
      plan->Next = shelf.load(std::memory_order_relaxed);
      shelf.store(plan, std::memory_order_release);
    }
  }

 private:
  const PlanStep* Steps(const RecordTable& table) {
    std::vector<PlanStep> steps;
    std::vector<NumberMove> moves;
    auto endMoves = [&](bool last = false) {
      if (moves.empty()) return;
      const NumberMove* first = Kept(moves);
      steps.push_back({NumbersWriter(last), first, first + moves.size(), nullptr, nullptr, 0});
      moves.clear();
    };
    for (const Field* field = table.Fields; field != table.Fields + table.FieldCount; ++field) {
      if (IsNumber(*field) && table.Size >= NumberMove::kBytes) {
        const uint32_t size = NumberSize(field->Type);
        for (uint32_t i = 0; i < (field->Form == FieldForm::Fixed ? field->Max : 1); ++i) {
          if (moves.size() == PlanStep::kMostMoves) endMoves();
          AddNumber(table, field->Offset + i * size, size, moves);
        }
      } else {
        endMoves();
        const RecordPlan* nested = field->Nested ? Plan(*field->Nested) : nullptr;
        steps.push_back({WriterOf(field), nullptr, nullptr, field, nested, field->Offset});
      }
    }
    endMoves(true);
    steps.push_back({WriterOf(nullptr), nullptr, nullptr, nullptr, nullptr, 0});
    return Kept(steps);
  }

  // Adds a number to the last move if that still reaches the number, else to a new move.
  static void AddNumber(const RecordTable& table, uint32_t offset, uint32_t size, std::vector<NumberMove>& moves) {
    if (moves.empty() || offset < moves.back().From || offset + size > moves.back().From + NumberMove::kBytes) {
      moves.push_back({{}, std::min(offset, table.Size - NumberMove::kBytes), 0});
    }
    NumberMove& move = moves.back();
    for (uint32_t i = 0; i < size; ++i) {
      const uint32_t byte = std::endian::native == std::endian::little ? size - 1 - i : i;
      move.Order[move.Size++] = static_cast<uint8_t>(offset - move.From + byte);
    }
  }

  template <class T>
  static const T* Kept(const std::vector<T>& items) {
    T* kept = new T[items.size()];
    std::copy(items.begin(), items.end(), kept);
    return kept;
  }

  std::unordered_map<const RecordTable*, RecordPlan*> m_made;
};

}  // namespace

const RecordPlan& RecordPlans::Make(const RecordTable& table) {
  static std::mutex s_making;
  std::lock_guard lock(s_making);
  Planner planner;
  const RecordPlan* plan = planner.Plan(table);
  planner.Publish();
  return *plan;
}

}  // namespace ProtoBase
