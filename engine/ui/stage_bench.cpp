// One frame of a full screen: 3,500 visible nodes, 1,000 of them texts, laid out and turned into a draw list.
#include "engine/ui/stage.h"

#include <benchmark/benchmark.h>

#include "base/count_allocations.h"
#include "engine/layout/layouts.h"
#include "engine/ui/canvas.h"
#include "engine/ui/parts.h"

static void DrawFullScreen(benchmark::State& state) {
  RegisterUiParts();
  Layouts::AddText("bench.ui", R"(widget Row @t 0,0 *x12 +Row gap=2
  m_imgIcon      @l 0,0 12x12 img=gold
  m_textName     @l 0,0 100x12 size=10 align=left "Sunflower 12"
  m_btnTake      @l 0,0 40x12 img=btn_green size=10 "Take"
    m_imgGlyph   @c 0,0 8x8 img=gold
  Space          @l 0,0 20x12
)");
  Node* root = new Node("Root");
  root->Add<Canvas>();
  root->EnterScene();
  Stage::Draw();
  Layouts::AddText("columns.ui", "widget Column @tl 0,0 150x* +Column");
  for (int column = 0; column < 5; ++column) {
    Node* list = Layouts::Find("UI/Column")->Clone(root);
    for (int row = 0; row < 100; ++row) Layouts::Find("UI/Row")->Clone(list);
  }
  int nodes = 0;
  root->Visit([&](Node&) { return ++nodes; });
  Stage::Draw();
  Stage::Draw();
  allocations = 0;
  for (auto _ : state) Stage::Draw();
  state.counters["nodes"] = nodes;
  state.counters["quads"] = static_cast<double>(Stage::List().Vertices().size() / 4);
  state.counters["allocations"] = static_cast<double>(allocations);
  Destroy(root);
  FreeDestroyed();
}
BENCHMARK(DrawFullScreen)->Unit(benchmark::kMicrosecond);
