/*
 * Times all four loads together, once with a count of 1000 and once with 5000.
 */
#include "features/developers/debug/perform_bench_sys.h"

#include <benchmark/benchmark.h>

static void Loads(benchmark::State& state) {
  PerformBenchSys& loads = PerformBenchSys::Instance();
  loads.m_testCount = static_cast<int32_t>(state.range(0));
  for (auto _ : state) loads.OnUpdate();
}
BENCHMARK(Loads)->Arg(1000)->Arg(5000);
