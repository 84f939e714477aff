#include <benchmark/benchmark.h>

#include "core/time/game_time.h"
#include "core/time/game_timer.h"

namespace {
constexpr int kTimers = 100'000;

struct Counter {
  void Count() { ++Calls; }
  int Calls = 0;
};

// One frame makes all timers, the next one runs and destroys them.
void BM_CreateFireDestroy(benchmark::State& state) {
  GameTimerMgr timers;
  Counter counter;
  for (auto _ : state) {
    for (int i = 0; i < kTimers; ++i) {
      timers.CreateOnceTimer("bench", static_cast<float>(i % 1000) / 1000,
                             GameTimerAction::Of<&Counter::Count>(&counter));
    }
    GameTime::time += 1;
    timers.Update();
    FreeDestroyed();
  }
  state.SetItemsProcessed(state.iterations() * kTimers);
}
BENCHMARK(BM_CreateFireDestroy)->Unit(benchmark::kMillisecond);

// A frame in which many timers wait, and none is due.
void BM_WaitingTimers(benchmark::State& state) {
  GameTimerMgr timers;
  Counter counter;
  for (int i = 0; i < kTimers; ++i) {
    timers.CreateOnceTimer("bench", 1e6f + static_cast<float>(i), GameTimerAction::Of<&Counter::Count>(&counter));
  }
  for (auto _ : state) timers.Update();
}
BENCHMARK(BM_WaitingTimers);
}  // namespace
