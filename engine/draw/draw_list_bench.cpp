/*
 * Times two jobs of a draw list: Finish by itself, called again and again on one list that was
 * filled before the timing began, and the whole way from Clear through Begin and the drawing
 * functions to Finish.
 */
#include <benchmark/benchmark.h>

#include "engine/draw/shapes.h"

namespace {
constexpr int kEntries = 3000;

void SortAndJoin(benchmark::State& state) {
  DrawList list;
  Texture page(Texture::Kind::Colors, 4, 4);
  for (uint64_t i = 0; i < kEntries; ++i) {
    // 7919 shares no factor with 3000, so the low words take each value from 0 to 2999 once, in
    // scattered order, under seven high words.
    list.Begin({.Key = {i % 7, i * 7919 % kEntries}});
    for (int quad = 0; quad < 4; ++quad) list.AddQuad(VertexKind::Picture, &page);
  }
  for (auto _ : state) list.Finish();
}
BENCHMARK(SortAndJoin)->Unit(benchmark::kMicrosecond);

// 2,500 pictures, every fifth of them a stretched box, and 500 texts, added in the order of drawing.
void BuildWholeList(benchmark::State& state) {
  Texture page(Texture::Kind::Colors, 4, 4);
  Picture picture;
  picture.Spot = {&page, {0, 0}, {1, 1}};
  picture.Size = {30, 30};
  Picture box;
  box.Spot = picture.Spot;
  box.Size = picture.Size;
  box.Edges = {10, 10, 10, 10};
  TextShape text = Shape("领取 100 金币");
  const Area area{{0, 0}, {100, 40}};
  DrawList list;
  for (auto _ : state) {
    list.Clear();
    for (uint64_t i = 0; i < kEntries; ++i) {
      list.Begin({.Key = {0, i}});
      // The 600 multiples of 5 include 100 multiples of 6, which become texts, so 500 boxes
      // remain.
      if (i % 6 == 0)
        DrawText(list, text, area);
      else
        DrawPicture(list, i % 5 == 0 ? box : picture, area);
    }
    list.Finish();
  }
}
BENCHMARK(BuildWholeList)->Unit(benchmark::kMicrosecond);
}  // namespace
