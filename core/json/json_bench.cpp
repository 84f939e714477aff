/*
 * Times ReadJson and WriteJson on a generated text of about a megabyte.
 */
#include <benchmark/benchmark.h>

#include "core/json/json_text.h"

namespace {
// A megabyte of text like the entries of an index file.
std::string Megabyte() {
  std::string text = "{\"list\":[";
  // Stops after the entry that reaches 2^20 bytes, so the text is slightly longer.
  for (int i = 0; text.size() < 1 << 20; ++i) {
    if (i > 0) text += ',';
    std::string number = std::to_string(i);
    text += "{\"path\":\"assets_res_ui_" + number +
            ".ab\",\"md5\":\"d41d8cd98f00b204e9800998ecf8427e\",\"size\":" + number +
            ",\"ratio\":0.25,\"down\":1}";
  }
  return text + "]}";
}

void JsonReadMegabyte(benchmark::State& state) {
  const std::string text = Megabyte();
  for (auto _ : state) {
    // The tree is made and destroyed in each round, so the time includes freeing it.
    JsonValue value;
    std::string error;
    if (!ReadJson(text, value, error)) state.SkipWithError(error.c_str());
  }
}
BENCHMARK(JsonReadMegabyte)->Unit(benchmark::kMillisecond);

void JsonWriteMegabyte(benchmark::State& state) {
  JsonValue value;
  std::string error;
  // Runs before the timed loop, so only writing is measured.
  ReadJson(Megabyte(), value, error);
  for (auto _ : state) benchmark::DoNotOptimize(WriteJson(value));
}
BENCHMARK(JsonWriteMegabyte)->Unit(benchmark::kMillisecond);
}  // namespace
