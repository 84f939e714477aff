// What the game costs when nothing happens: all systems and modules, with a player in the game.
#include <benchmark/benchmark.h>

#include "base/console.h"
#include "base/count_allocations.h"
#include "core/settings/settings.h"
#include "engine/frame/frame.h"
#include "game/player/current_player.h"
#include "program/game_layouts.h"
#include "program/game_logic.h"

namespace {
void BM_IdleFrame(benchmark::State& state) {
  console::SetPrinting(false);
  Settings::Read("packet_key = any key");
  OpenGameLayouts();
  GameLogicMain::Init();
  SetCurPlayer(MakeRef<PlayerData>());
  for (int32_t i = 0; i < 100; ++i) Frame::Run(1.0f / 60);
  size_t before = allocations;
  for (auto _ : state) Frame::Run(1.0f / 60);
  state.counters["allocations"] = static_cast<double>(allocations - before);
}
BENCHMARK(BM_IdleFrame);
}  // namespace
