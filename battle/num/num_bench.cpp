// What the battle's numbers cost. Normalising a vector is the dear one: it takes a root, a division and three
// products.
#include <benchmark/benchmark.h>

#include "battle/lut/built_lut.h"
#include "battle/num/collections_util.h"
#include "battle/num/flat_map.h"
#include "battle/num/ts_quaternion.h"
#include "battle/num/ts_random.h"

namespace BattleCore {
namespace {

constexpr size_t kCount = 1024;

// Numbers like the places and speeds of a real battle: up to 100, with a full fraction.
const std::vector<FP>& Numbers() {
  static const std::vector<FP> numbers = [] {
    LoadBuiltLut();
    TSRandom random(1);
    std::vector<FP> made(kCount + 2);
    for (FP& number : made) number = random.Next(FP::EN2, 100);
    return made;
  }();
  return numbers;
}

template <class F>
void Each(benchmark::State& state, F&& call) {
  const std::vector<FP>& numbers = Numbers();
  for (auto _ : state) {
    for (size_t i = 0; i < kCount; ++i) benchmark::DoNotOptimize(call(&numbers[i]));
  }
  state.SetItemsProcessed(state.iterations() * kCount);
}

void Multiply(benchmark::State& state) {
  Each(state, [](const FP* n) { return n[0] * n[1]; });
}
void Divide(benchmark::State& state) {
  Each(state, [](const FP* n) { return n[0] / n[1]; });
}
void SquareRoot(benchmark::State& state) {
  Each(state, [](const FP* n) { return FP::Sqrt(n[0]); });
}
void Sine(benchmark::State& state) {
  Each(state, [](const FP* n) { return FP::Sin(n[0]); });
}
void Normalize(benchmark::State& state) {
  Each(state, [](const FP* n) { return TSVector(n[0], n[1], n[2]).normalized(); });
}
void TurnOnTheGround(benchmark::State& state) {
  Each(state, [](const FP* n) { return TSQuaternionUtil::RotateYAxis({n[0], 0, n[1]}, n[2]); });
}
void DrawNumber(benchmark::State& state) {
  TSRandom random(1);
  Each(state, [&](const FP* n) { return random.Next(FP::Zero, n[0]); });
}

// Sorts so many candidates for a target: the three nearest first, or all in order.
void SortTargets(benchmark::State& state) {
  const std::vector<FP>& numbers = Numbers();
  const int32_t count = static_cast<int32_t>(state.range(0)), wanted = state.range(1) ? 3 : count;
  OrderedList<int32_t> list;
  for (auto _ : state) {
    list.Clear();
    for (int32_t i = 0; i < count; ++i) list.Add(i);
    CollectionsUtil::SortTopK(list, wanted,
                              [&](int32_t a, int32_t b) { return numbers[a].CompareTo(numbers[b]); });
  }
}

void FindById(benchmark::State& state) {
  FlatMap<uint32_t, int32_t> map;
  for (uint32_t id = 0; id < 400; ++id) map[id * 2] = 1;
  uint32_t id = 0;
  for (auto _ : state) benchmark::DoNotOptimize(map.Find(id++ % 800));
}

BENCHMARK(Multiply);
BENCHMARK(Divide);
BENCHMARK(SquareRoot);
BENCHMARK(Sine);
BENCHMARK(Normalize);
BENCHMARK(TurnOnTheGround);
BENCHMARK(DrawNumber);
BENCHMARK(SortTargets)->ArgNames({"of", "top3"})->Args({150, 1})->Args({150, 0})->Args({400, 0});
BENCHMARK(FindById);

}  // namespace
}  // namespace BattleCore
