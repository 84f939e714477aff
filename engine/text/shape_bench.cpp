#include <benchmark/benchmark.h>

#include "engine/text/font.h"
#include "engine/text/shape.h"

namespace {
std::vector<std::string> Texts() {
  std::vector<std::string> texts;
  for (int i = 0; i < 500; ++i) {
    texts.push_back("<color=#ff8000>获得</color> " + std::to_string(i) + " 金币，去商店看看吧");
  }
  return texts;
}

void ShapeTexts(benchmark::State& state) {
  std::vector<std::string> texts = Texts();
  TextShape shape;
  for (auto _ : state) {
    for (const std::string& text : texts) Shape(text, {}, {200, 0}, shape);
  }
}
BENCHMARK(ShapeTexts)->Unit(benchmark::kMicrosecond);

void KeepTexts(benchmark::State& state) {
  std::vector<std::string> texts = Texts();
  std::vector<ShapedText> shapes(texts.size());
  for (auto _ : state) {
    for (size_t i = 0; i < texts.size(); ++i) shapes[i].Update(texts[i], {}, {200, 0});
  }
}
BENCHMARK(KeepTexts)->Unit(benchmark::kMicrosecond);

void DrawNewLetters(benchmark::State& state) {
  LoadFonts();
  char32_t code = 0x4E00;
  for (auto _ : state) benchmark::DoNotOptimize(Font::Get(true).LetterOf(code++));
}
BENCHMARK(DrawNewLetters)->Unit(benchmark::kMicrosecond)->Iterations(2000);
}  // namespace
