// Measures a frame in which nothing happens, with all systems and modules and a player in the game, and how long
// it takes to build the main screen, which is done after each battle.
#include <benchmark/benchmark.h>

#include "base/console.h"
#include "base/count_allocations.h"
#include "core/settings/settings.h"
#include "engine/frame/frame.h"
#include "engine/ui/stage.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "program/shell/game_layouts.h"
#include "program/shell/game_logic.h"
#include "proto/guide.h"
#include "ui/main_button/main_buttons.h"
#include "ui/window/ui_sys.h"

namespace {
ScriptedConnection& Server() {
  static auto* server = new ScriptedConnection;
  return *server;
}

void Start() {
  Server();  // made before GameClient connects
  static const bool isStarted = [] {
    console::SetPrinting(false);
    Settings::Read("packet_key = any key");
    OpenGameLayouts();
    GameLogicMain::Init();
    SetCurPlayer(MakeRef<PlayerData>());
    return true;
  }();
  benchmark::DoNotOptimize(isStarted);
}

void BM_IdleFrame(benchmark::State& state) {
  Start();
  for (int32_t i = 0; i < 100; ++i) Frame::Run(1.0f / 60);
  size_t before = allocations;
  for (auto _ : state) Frame::Run(1.0f / 60);
  state.counters["allocations"] = static_cast<double>(allocations - before);
}
BENCHMARK(BM_IdleFrame);

// The main screen with the buttons of all features.
void BM_MainScreen(benchmark::State& state) {
  constexpr uint32_t kFunctions = 950;
  Start();
  auto opened = MakeRef<net::CSGuideFuncOpenedRes>();
  for (uint32_t function = 1; function < kFunctions; ++function) {
    if (!FindMainButton(static_cast<ResDef::FuncType>(function)) && function > 8) continue;
    opened->FuncOpenedList[opened->FuncOpenedCnt++] = function;
  }
  Server().Receive(opened);
  for (auto _ : state) {
    GameEvent::Get<ICommUI>().ShowGameMainUI({});
    Frame::Run(1.0f / 60);
    Stage::Draw();
    int32_t nodes = 0;
    UISys::Mgr().GetUIWindowByType("GameMainUI")->m_go->Visit([&](Node&) { return ++nodes > 0; });
    state.counters["nodes"] = nodes;
    state.PauseTiming();
    GameEvent::Get<ICommUI>().CloseGameMainUI();
    Frame::Run(1.0f / 60);
    state.ResumeTiming();
  }
}
BENCHMARK(BM_MainScreen)->Unit(benchmark::kMillisecond);
}  // namespace
