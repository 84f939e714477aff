#include <benchmark/benchmark.h>

#include "game/event/IActorLogicEvent.h"
#include "game/event/game_event.h"

namespace {
struct Purse : Object {
  void OnGold(uint32_t, uint32_t now) { Gold += now; }
  uint64_t Gold = 0;
};

void BM_SendToTenListeners(benchmark::State& state) {
  Purse purses[10];
  for (Purse& purse : purses) {
    GameEvent::AddListener<&Purse::OnGold>(IActorLogicEvent_Event::OnMainPlayerGoldChange, &purse);
  }
  for (auto _ : state) GameEvent::Get<IActorLogicEvent>().OnMainPlayerGoldChange(1, 2);
  benchmark::DoNotOptimize(purses);
}
BENCHMARK(BM_SendToTenListeners);
}  // namespace
