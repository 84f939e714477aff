// A config table of 100,000 rows: our table file against the same rows as JSON.
#include <benchmark/benchmark.h>
#include <rapidjson/document.h>

#include "base/codec/pb_buf.h"
#include "base/format.h"
#include "config/rows/attribute.h"
#include "config/tables/res_dictionary.h"
#include "config/tables/test_tables.h"

namespace {

constexpr int32_t kRows = 100000;

// The row depends on nothing but its index, so all three benchmarks work on equal content. Row
// 250, for example, has the weight 12.5 and the type 5.
ResDef::AttrDataConfig Row(int32_t i) {
  ResDef::AttrDataConfig row;
  row.AttrID = i;
  row.AttrShowName = Format("Attribute {0}", i);
  row.Precision = 2;
  row.IsShow = 1;
  row.FightValWeight = 0.25f * static_cast<float>(i % 100);
  row.FightValType = i % 7;
  row.Icon = "icon_attribute";
  row.AttrDesc = "What this attribute does for plants and heroes";
  return row;
}

void LoadTable(benchmark::State& state) {
  // 32 MiB for all rows leaves each about 335 bytes.
  ProtoBase::PbWriteBuf written(1 << 25);
  for (int32_t i = 0; i < kRows; ++i) Row(i).pack(written);
  for (auto _ : state) {
    // Made inside the round, so allocating and freeing the rows is timed as well.
    std::vector<ResDef::AttrDataConfig> rows(kRows);
    ProtoBase::PbReadBuf buf(written);
    // The rows lie one behind the other without an index, so a single reader has to take them in
    // order.
    for (ResDef::AttrDataConfig& row : rows) {
      if (row.unpack(buf)) state.SkipWithError("not read");
    }
    benchmark::DoNotOptimize(rows.data());
  }
}

// As the game reads it, with a key for each row. Rows stay until the process ends, so the rounds are few.
void LoadDictionary(benchmark::State& state) {
  TestTables tables;
  ProtoBase::PbWriteBuf written(1 << 25);
  // The row count goes into the fourth of the five header words, and the rows follow directly.
  for (uint32_t value : {11759u, 0u, 0u, static_cast<uint32_t>(kRows), 0u}) written.writeUInt32(value);
  for (int32_t i = 0; i < kRows; ++i) Row(i).pack(written);
  tables.AddBytes("AttrDataConfig", {reinterpret_cast<const char*>(written.getBeginPtr()),
                                     static_cast<size_t>(written.getUsedSize())});
  for (auto _ : state) {
    ResDictionary<int32_t, ResDef::AttrDataConfig> rows(&ResDef::AttrDataConfig::AttrID);
    // AttrID is the row's index, so no two rows share a key and none may be missing from the
    // count.
    if (rows.Data().Count() != kRows) state.SkipWithError("not read");
  }
}

// The text is built before the loop, so only parsing is timed.
void ParseJson(benchmark::State& state) {
  std::string text = "[";
  for (int32_t i = 0; i < kRows; ++i) {
    ResDef::AttrDataConfig row = Row(i);
    // Doubled braces stand for plain ones in Format. Fields that Row doesn't set are written as
    // fixed zeros and empty texts.
    text += Format(
        "{0}{{\"AttrID\":{1},\"AttrShowName\":\"{2}\",\"Precision\":{3},\"IsBaseAttr\":0,\"IsShow\":1,"
        "\"IsBattleShow\":0,"
        "\"IsShowPercent\":0,\"FightValWeight\":{4},\"FightValType\":{5},\"PetValWeight\":0,\"FightValCalcBase\":"
        "0,"
        "\"Icon\":\"{6}\",\"plantAttrIcon\":\"\",\"AttrDesc\":\"{7}\",\"PetFightValCalcBase\":0}}",
        i ? "," : "", row.AttrID, row.AttrShowName, row.Precision, row.FightValWeight, row.FightValType, row.Icon,
        row.AttrDesc);
  }
  text += "]";
  for (auto _ : state) {
    rapidjson::Document rows;
    if (rows.Parse(text.c_str(), text.size()).HasParseError()) state.SkipWithError("not read");
    benchmark::DoNotOptimize(rows.Size());
  }
}

BENCHMARK(LoadTable)->Unit(benchmark::kMillisecond);
// Twenty rounds already leave two million rows in memory.
BENCHMARK(LoadDictionary)->Unit(benchmark::kMillisecond)->Iterations(20);
BENCHMARK(ParseJson)->Unit(benchmark::kMillisecond);

}  // namespace
