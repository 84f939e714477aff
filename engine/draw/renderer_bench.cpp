// A window of the game, drawn by the graphics driver: a scene, a shade, a panel, and 30 rows with icons and texts.
#include "engine/draw/renderer.h"

#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include "engine/draw/shapes.h"
#include "engine/window/desktop_window.h"

// Builds and finishes the list once, outside the timed loop, so the time is that of
// Renderer::Draw: its uploads, its draw calls and the driver's work.
static void DrawWindow(benchmark::State& state) {
  constexpr int32_t kWidth = 750, kHeight = 1334, kRows = 30;
  constexpr Area kScreen{{0, 0}, {kWidth, kHeight}};
  Texture page(Texture::Kind::Colors, 512, 512);
  // Every byte is 200, alpha too, so pictures blend with what lies below.
  page.Write(0, 0, 512, 512, std::vector<uint8_t>(512 * 512 * 4, 200).data());
  Picture picture;
  picture.Spot = {&page, {0, 0}, {1, 1}};
  picture.Size = {64, 64};
  Picture box = picture;
  box.Edges = {16, 16, 16, 16};
  const TextShape text = Shape("领取 100 金币");

  DrawList list;
  uint64_t order = 0;
  // Each entry gets the next key, so the order of drawing is the order of the calls.
  auto begin = [&] { list.Begin({.Key = {0, ++order}}); };
  begin();
  DrawPicture(list, picture, kScreen);
  begin();
  DrawColor(list, kScreen, Color{0, 0, 0, 160});
  begin();
  DrawPicture(list, box, kScreen.Grown(-40));
  for (int row = 0; row < kRows; ++row) {
    const float y = 60 + 40.0f * static_cast<float>(row);
    begin();
    DrawPicture(list, box, {{60, y}, {690, y + 38}});
    begin();
    DrawPicture(list, picture, {{70, y + 3}, {102, y + 35}});
    begin();
    DrawText(list, text, {{120, y}, {400, y + 38}});
  }
  list.Finish();

  // The window brings the context, so it comes before the renderer and, destroyed in reverse
  // order, outlasts it.
  DesktopWindow window("bench", kWidth, kHeight, DesktopWindow::Place::Memory);
  Renderer renderer;
  for (auto _ : state) {
    renderer.Draw(list, kScreen, kWidth, kHeight, {});
    // Waits until the drawing is done; otherwise an iteration could end with commands still
    // queued.
    glFinish();
  }
}
BENCHMARK(DrawWindow)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);  // drivers draw in threads
