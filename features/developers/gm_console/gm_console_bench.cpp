// The tables of a grown game: ten thousand kinds of goods to pick from, a thousand plants in a drop-down.
#include <benchmark/benchmark.h>

#include "config/rows/goods.h"
#include "config/tables/test_tables.h"
#include "core/resources/resources_imp.h"
#include "engine/frame/frame.h"
#include "engine/layout/layouts.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/pointer.h"
#include "engine/ui/screen.h"
#include "engine/ui/stage.h"
#include "game/net/scripted_connection.h"
#include "ui/window/layout_parts.h"
#include "ui/window/open_window.h"
#include "ui/window/ui_sys.h"

void InGame_gm_console();

namespace {
// Prepares the game for whichever benchmark runs first, and does so once, because the lambda
// initialises a static. The tables and the connection are static as well, since they must outlive
// the lambda.
void Start() {
  static const bool started = [] {
    static TestTables tables;
    static ScriptedConnection server;
    // A header line and then one line for each item, with tabs between the columns.
    std::string rows = "ItemID\tNameTextId\n";
    for (int i = 1; i <= 10000; ++i) rows += Format("{0}\titem of number {0}\n", i);
    tables.Add<ResDef::GoodsConfig>(rows);
    Screen::SetSize({750, 1334});
    Stage::Open();
    RegisterLayoutParts();
    for (const char* folder : {"ui", "features/developers/gm_console"}) Layouts::AddFolder(folder);
    VqResources::RegistImp(new ResourcesImp);
    InGame_gm_console();
    return UISys::Instance().OnInit();
  }();
  // Keeps the otherwise unused result.
  benchmark::DoNotOptimize(started);
}

// One pass is the whole life of the window: opening, one frame, closing and freeing. Freeing
// belongs inside the loop, or closed windows would pile up from pass to pass.
void OpenPicker(benchmark::State& state) {
  Start();
  for (auto _ : state) {
    OpenWindow("GMGoodsUI");
    Frame::Run(1.0f / 60);
    UISys::Mgr().CloseWindow("GMGoodsUI");
    FreeDestroyed();
  }
}
BENCHMARK(OpenPicker)->Unit(benchmark::kMillisecond);

void Search(benchmark::State& state) {
  Start();
  OpenWindow("GMGoodsUI");
  // Sixty frames are one second of game time, so the work of opening is over before the measuring
  // starts.
  for (int i = 0; i < 60; ++i) Frame::Run(1.0f / 60);
  for (auto _ : state) {
    Pointer::Tap("GMGoodsUI/bkg/m_btnSearch");
    Frame::Run(1.0f / 60);
  }
  UISys::Mgr().CloseWindow("GMGoodsUI");
}
BENCHMARK(Search)->Unit(benchmark::kMillisecond);

void OpenDropdown(benchmark::State& state) {
  Start();
  Handle<UIWindow> console = OpenWindow("GMPanel");
  auto ids = console->FindChildComponent<Dropdown>("Panel/m_ddId");
  // The drop-down is switched on by hand, as no command was tapped that would need it.
  ids->SetActive(true);
  ids->SetOptions(List<std::string>(1000, "12 - tulip"));
  for (auto _ : state) {
    // The options are set once outside the loop, so a pass costs only the opening, a frame and the
    // closing.
    ids->Open();
    Frame::Run(1.0f / 60);
    ids->Close();
    FreeDestroyed();
  }
  UISys::Mgr().CloseWindow("GMPanel");
}
BENCHMARK(OpenDropdown)->Unit(benchmark::kMillisecond);
}  // namespace
