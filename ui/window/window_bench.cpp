// How long opening takes, and what open windows cost in a frame.
#include <benchmark/benchmark.h>

#include "core/resources/resources_imp.h"
#include "engine/layout/layouts.h"
#include "engine/ui/stage.h"
#include "ui/window/layout_parts.h"
#include "ui/window/sample_ui.h"
#include "ui/window/ui_event_item.h"
#include "ui/window/ui_sys.h"

namespace {
struct WindowSampleRow : Bound<WindowSampleRow, WindowSampleRowView, UIEventItem<WindowSampleRow>> {
  void OnCreate() override { m_textName->SetText("A letter from the farm"); }
};
struct WindowSampleUI : Bound<WindowSampleUI, WindowSampleUIView, UIWindow> {
  void OnCreate() override { AdjustIconNum(Rows, 50, m_tfRoot, m_itemRow); }
  void OnClickCloseBtn() {}
  void OnClickAddBtn() {}
  std::vector<Handle<WindowSampleRow>> Rows;
};

void Start() {
  static const bool started = [] {
    Stage::Open();
    RegisterLayoutParts();
    Layouts::AddFolder("ui");
    VqResources::RegistImp(new ResourcesImp);
    return UISys::Instance().OnInit();
  }();
  benchmark::DoNotOptimize(started);
}

void OpenWith50Rows(benchmark::State& state) {
  Start();
  for (auto _ : state) {
    UISys::Mgr().ShowNoTweenWindow<WindowSampleUI>();
    Stage::Draw();
    UISys::Mgr().CloseWindow<WindowSampleUI>();
    FreeDestroyed();
  }
}
BENCHMARK(OpenWith50Rows)->Unit(benchmark::kMillisecond);

void UpdateWith50Rows(benchmark::State& state) {
  Start();
  UISys::Mgr().ShowNoTweenWindow<WindowSampleUI>();
  for (auto _ : state) UISys::Mgr().Update();
  UISys::Mgr().CloseWindow<WindowSampleUI>();
}
BENCHMARK(UpdateWith50Rows);
}  // namespace
