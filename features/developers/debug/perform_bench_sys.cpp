/*
 * Runs four small loads one after another, each repeated as often as the test count says. What
 * they build is dropped again when each load returns.
 */
#include "features/developers/debug/perform_bench_sys.h"

#include <algorithm>
#include <list>
#include <memory>
#include <vector>

#include "base/delegate.h"
#include "client/actor/game_actor.h"

namespace {
struct TestActor {};
struct ExternClssCall {
  virtual ~ExternClssCall() = default;
  virtual void TestVir() {}
};
struct ChildExternClssCall : ExternClssCall {
  void TestVir() override {}
};
void Take(ExternClssCall&) {}

// Keeps the compiler from leaving a load out because nobody needs its result.
template <class T>
void Use(const T& value) {
  // The empty assembly takes the value's address and claims to touch memory, so the compiler must
  // have the value ready there.
  asm volatile("" : : "r"(&value) : "memory");
}

void ReadArray(size_t count) {
  std::vector<Handle<GameActor>> actors(count);
  for (const Handle<GameActor>& actor : actors) Use(actor);
}

void FillList(size_t count) {
  std::vector<std::unique_ptr<TestActor>> actors;
  // Each actor is an allocation of its own, and the vector grows without a reserve, so its moves
  // are part of the cost.
  for (size_t i = 0; i < count; ++i) actors.push_back(std::make_unique<TestActor>());
  for (const auto& actor : actors) Use(actor);
}

void Call(size_t count) {
  std::unique_ptr<ExternClssCall> child = std::make_unique<ChildExternClssCall>();
  // Hides from the compiler which class the pointer holds, so the virtual call below can't simply
  // be resolved in advance.
  Use(child);
  for (size_t i = 0; i < count; ++i) child->TestVir();
  auto take = Delegate<void(ExternClssCall&)>::Plain<&Take>();
  for (size_t i = 0; i < count; ++i) take(*child);
}

void LinkActions(size_t count) {
  std::list<Delegate<void()>> actions;
  for (size_t i = 0; i < count; ++i) actions.emplace_back();
  for (const Delegate<void()>& action : actions) Use(action);
}
}  // namespace

void PerformBenchSys::OnUpdate() const {
  // A negative count becomes 0 before the cast, which would otherwise make it enormous.
  size_t count = static_cast<size_t>(std::max(m_testCount, 0));
  for (auto load : {&ReadArray, &FillList, &Call, &LinkActions}) load(count);
}
