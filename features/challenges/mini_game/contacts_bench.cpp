#include "features/challenges/mini_game/contacts.h"

#include <benchmark/benchmark.h>

// A full field: 60 monsters among 30 plants with four shapes each.
static void Step(benchmark::State& state) {
  MiniGame_10::Contacts contacts;
  for (int32_t i = 0; i < 60; ++i) contacts.Boxes.push_back({i, {static_cast<float>(i % 12), 0}, {0.6f, 0.6f}});
  for (int32_t i = 0; i < 120; ++i) contacts.Shapes.push_back({i, {0, static_cast<float>(i % 10)}, 0.4f});
  for (auto _ : state) {
    for (auto& shape : contacts.Shapes) shape.Middle.x = shape.Middle.x > 12 ? 0 : shape.Middle.x + 0.2f;
    benchmark::DoNotOptimize(contacts.Begun().size());
  }
}
BENCHMARK(Step);
