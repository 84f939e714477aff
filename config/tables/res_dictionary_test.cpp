/*
 * Checks the table containers and their readers against tables that exist only in memory. A test
 * puts packed bytes or tab-separated text into Tables, lets a reader or container load them, and
 * compares both the rows and the log. Log.Take also empties the log, so each check covers just
 * what was written since the one before, and the order of the calls matters. An expected empty
 * text thus shows that the calls before it were silent.
 */
#include "config/tables/res_dictionary.h"

#include <gtest/gtest.h>

#include <random>

#include "config/rows/attribute.h"
#include "config/rows/monster.h"
#include "config/rows/wave.h"
#include "config/tables/b_res_bin_util.h"
#include "config/tables/res_dictionary_key.h"
#include "config/tables/test_tables.h"
#include "core/log/test_log.h"

namespace {

using ResDef::AutoCombatConfig;
using ResDef::AwakeConfig;
using ResDef::LevelWaveConfig;
using ResDef::MonsterCfg;

using namespace std::string_literals;

// The framework builds a new fixture for each test, so tables and log lines don't carry over from
// one to the next.
struct TablesTest : testing::Test {
  TestTables Tables;
  TestLog Log;
};

// A packed table with two rows of {FuncID, FuncDesc, IsFuncOpen}.
const std::string kHead =
    "\0\0\x2d\xef"
    "\0\0\0\0"
    "\0\0\0\0"
    "\0\0\0\2"
    "\0\0\0\0"s;
// Numbers have their high byte first, and a text's length includes its closing zero: "ab" has
// length 3. The rows take 12 and 10 bytes, 42 with the head. The suffix s keeps the zeros inside
// the literals.
const std::string kRows =
    "\0\0\0\1"
    "\0\0\0\3"
    "ab\0"
    "\1"
    "\0\0\0\2"
    "\0\0\0\1"
    "\0"
    "\0"s;

template <class T>
std::string Keys(const RowList<T>& rows, uint32_t T::*key) {
  // Each key is followed by a space, so two rows give "1 2 ". An empty list gives "", which
  // differs from the "none" of a failed read.
  std::string text;
  for (Ptr<const T> row : rows) text += std::to_string(row.Get()->*key) + " ";
  return text;
}

TEST_F(TablesTest, WhatAFileGives) {
  struct Case {
    std::string Name, Bytes, Rows, Log;
  };
  const std::string cut = kHead + kRows;
  const std::string wrongTag = "\0\0\x2d\xee"s + (kHead + kRows).substr(4);
  // Bytes 12 to 15 of the head are the row count. Setting byte 15 to 0 or 3 changes the count to
  // that, while a 1 in byte 12 makes it 0x01000002, over 16 million rows.
  std::string emptyHead = kHead;
  emptyHead[15] = 0;
  std::string manyRows = kHead + kRows;
  manyRows[12] = 1;
  std::string oneMore = kHead + kRows;
  oneMore[15] = 3;
  const std::string fatal = "FATAL:解析资源容器失败: AutoCombatConfig, 类型:AutoCombatConfig, Ret:";
  // The cut at 30 leaves 2 of the 3 bytes that the first text announces: 20 for the head, 8 for
  // the two numbers, then "ab". Losing just the final byte is accepted, because it belongs to a
  // number after the last text. With a count of 3 the third row finds no bytes for its text
  // length.
  const Case cases[] = {
      {"whole", kHead + kRows, "1 2 ", ""},
      {"more behind the rows", kHead + kRows + "xyz", "1 2 ", ""},
      {"no rows", emptyHead, "", ""},
      {"no bytes", "", "none", "ERROR:加载资源失败: AutoCombatConfig\n"},
      {"half a head", kHead.substr(0, 19), "none", "ERROR:读取文件头失败\n"},
      {"another tag", wrongTag, "none", "ERROR:读取文件头失败\n"},
      {"cut in a number behind the last text", cut.substr(0, cut.size() - 1), "1 2 ", ""},
      {"cut in a text", (kHead + kRows).substr(0, 30), "none", fatal + "PB_ERR_STR_LEN_TOO_BIG\n"},
      {"one row too few", oneMore, "none", fatal + "PB_ERR_STR_LEN_TOO_SMALL\n"},
      {"a count that the bytes can't hold", manyRows, "none", fatal + "PB_ERR_REF_LEN_TOO_BIG\n"},
  };
  for (const Case& test : cases) {
    Tables.AddBytes("AutoCombatConfig", test.Bytes);
    std::string rows = "none";
    try {
      if (auto read = ResBinUtil::ReadResBin<AutoCombatConfig>()) rows = Keys(*read, &AutoCombatConfig::FuncID);
    } catch (const GameError&) {
    }
    EXPECT_EQ(rows, test.Rows) << test.Name;
    EXPECT_EQ(Log.Take(), test.Log) << test.Name;
  }
}

TEST_F(TablesTest, DamagedFilesEndInAnErrorOrInRows) {
  // The fixed seed gives the same 20000 files in each run, so a failure can be repeated.
  std::mt19937 random(1);
  VqLogger::SetLevel(0);
  for (int32_t i = 0; i < 20000; ++i) {
    std::string bytes = kHead + kRows;
    // Changes bytes 4 to 41 and spares the tag in front, since a wrong tag would end the reading
    // before the rows. The resize then keeps between 0 and 42 bytes.
    for (int32_t n = 0; n < 3; ++n) bytes[4 + random() % (bytes.size() - 4)] = static_cast<char>(random());
    bytes.resize(random() % (bytes.size() + 1));
    bytes.shrink_to_fit();
    Tables.AddBytes("AutoCombatConfig", bytes);
    if (auto rows = ResBinUtil::ReadResBin<AutoCombatConfig>()) {
      // The changed head may claim millions of rows, but at most 22 bytes follow it, so the list
      // has to stay this short.
      EXPECT_LE(rows->size(), 3u);
    }
  }
}

TEST_F(TablesTest, AMissingTableIsReportedOnceAndHasNoRows) {
  ResDictionary<uint32_t, AutoCombatConfig> table(&AutoCombatConfig::FuncID);
  EXPECT_TRUE(table.RawList().empty());
  EXPECT_EQ(Log.Take(), "WARNING:加载配置失败: AutoCombatConfig\n");
  // A failed read counts as the one read: CheckLoad sets its flag first, so no second warning
  // comes.
  EXPECT_FALSE(table.TryGetValue(7, true));
  EXPECT_EQ(Log.Take(), "");
  EXPECT_FALSE(table.TryGetValue(7));
  EXPECT_EQ(Log.Take(), "ERROR:get config ResDef.AutoCombatConfig failed, key: 7!\n");
}

TEST_F(TablesTest, ARepeatedKeyEndsTheReading) {
  Tables.Add<AutoCombatConfig>("FuncID\n5\n9\n5\n6\n");
  ResDictionary<uint32_t, AutoCombatConfig> table(&AutoCombatConfig::FuncID);
  // The second 5 makes the reader return nothing, which leaves the raw list empty. The keys 5 and
  // 9 were stored before that and can still be found, while 6 is never reached.
  EXPECT_TRUE(table.RawList().empty());
  EXPECT_EQ(table.Data().Count(), 2);
  EXPECT_TRUE(table.TryGetValue(9));
  EXPECT_EQ(Log.Take(), "WARNING:配置表: AutoCombatConfig 第3行 有重复键值: 5 \n");

  // The pair 1, 1 comes back in the third row. The fourth, 2, 1, is therefore not stored.
  Tables.Add<AwakeConfig>("FuncID\tLevel\n1\t1\n1\t2\n1\t1\n2\t1\n");
  ResDictionary2<uint32_t, uint32_t, AwakeConfig> pairs(&AwakeConfig::FuncID, &AwakeConfig::Level);
  EXPECT_TRUE(pairs.TryGetValue(1, 2));
  EXPECT_TRUE(pairs.RawList().empty());
  EXPECT_EQ(Log.Take(), "WARNING:AwakeConfig: key1: 1, key2: 1 are there twice\n");
  EXPECT_FALSE(pairs.TryGetValue(2, 1));
  EXPECT_EQ(Log.Take(), "ERROR:get config ResDef.AwakeConfig failed, key1: 2, key2: 1!\n");
}

TEST_F(TablesTest, OtherContainersShareTheRows) {
  Tables.Add<AwakeConfig>("ID\tFuncID\n1\t7\n2\t8\n3\t7\n3\t9\n");
  // Must be declared before the containers below, which keep a pointer to it and read through it.
  ResList<AwakeConfig> source;
  ResDictionary<uint32_t, AwakeConfig> filtered(source, &AwakeConfig::ID,
                                                [](const AwakeConfig& row) { return row.FuncID != 8; });
  ResDictionaryList<uint32_t, AwakeConfig> grouped(source, &AwakeConfig::FuncID);
  ResList<AwakeConfig> sorted(source, [](const AwakeConfig& a, const AwakeConfig& b) { return a.ID > b.ID; });

  EXPECT_FALSE(filtered.TryGetValue(2, true));
  EXPECT_EQ(filtered.TryGetValue(3)->FuncID, 7u);  // the first of two rows with this key
  // The filter and the repeated key only affect the lookup. The raw list still has all four rows.
  EXPECT_EQ(filtered.RawList().Count(), 4);
  EXPECT_EQ(filtered.TryGetValue(1), source.RawList()[0]);
  EXPECT_EQ(Keys(grouped.Rows(7), &AwakeConfig::ID), "1 3 ");
  EXPECT_TRUE(grouped.Rows(1).empty());
  // The two rows with ID 3 keep their order from the file, 7 before 9, because the sort is stable.
  EXPECT_EQ(Keys(sorted.RawList(), &AwakeConfig::FuncID), "7 9 8 7 ");
  EXPECT_EQ(Log.Take(), "WARNING:Config ResDef.AwakeConfig load error, repeat config, key:3\n");
}

TEST_F(TablesTest, PartsAreReadWhenTheirRowsAreAskedFor) {
  // An empty file for the whole table adds no log line here, whereas a missing one would add a
  // warning.
  Tables.AddBytes("MonsterCfg", "");
  // The index: part 2 has the rows 10 and 17, part 5 has row 17. The file of part 6 is missing.
  Tables.AddBytes("MonsterCfg/MonsterCfgSplistInfo",
                  "\3\0\0\0"
                  "\2\0\0\0"
                  "\2\0\0\0"
                  "\x0a\0\0\0"
                  "\x11\0\0\0"
                  "\5\0\0\0"
                  "\1\0\0\0"
                  "\x11\0\0\0"
                  "\6\0\0\0"
                  "\1\0\0\0"
                  "\x0c\0\0\0"s);
  Tables.Add<MonsterCfg>("MonsterID\tDropItemID\n10\t1\n17\t1\n", "MonsterCfg/MonsterCfg2");
  Tables.Add<MonsterCfg>("MonsterID\tDropItemID\n17\t2\n", "MonsterCfg/MonsterCfg5");
  ResDictionaryKey<uint32_t, MonsterCfg> monsters(&MonsterCfg::MonsterID);

  // Parts 2 and 5 both list 17. The last one counts, so the row comes from part 5, and part 2
  // isn't read yet.
  EXPECT_EQ(monsters.TryGetValue(17)->DropItemID, 2u);
  EXPECT_EQ(monsters.RawList().Count(), 1);
  EXPECT_EQ(monsters.TryGetValue(10)->DropItemID, 1u);
  // Part 2 adds both of its rows, so the raw list now has 17 twice, once from each part.
  EXPECT_EQ(monsters.RawList().Count(), 3);
  EXPECT_EQ(Log.Take(), "");
  const std::string missing = "ERROR:get config ResDef.MonsterCfg failed, key: 99!\n";
  EXPECT_FALSE(monsters.TryGetValue(99));
  // DataIsSplist and TryGetValue each write the line. The key is then remembered as failed, and
  // the next call returns before either of them logs.
  EXPECT_EQ(Log.Take(), missing + missing);
  EXPECT_FALSE(monsters.TryGetValue(99));
  EXPECT_EQ(Log.Take(), "");
  EXPECT_FALSE(monsters.TryGetValue(12, true));
  // The index does name a part for 12, so the missing file is what gets reported. The silent flag
  // only holds back TryGetValue's own error.
  EXPECT_EQ(Log.Take(), "WARNING:加载配置失败: MonsterCfg/MonsterCfg6\n");
}

TEST_F(TablesTest, ADamagedIndexIsReportedAtEachCall) {
  Tables.AddBytes("MonsterCfg", "");
  // The first index claims 0x7fffffff keys for part 2 but holds only one. The second lists part 2
  // twice, each time without keys.
  for (const std::string& index : {"\1\0\0\0"
                                   "\2\0\0\0"
                                   "\xff\xff\xff\x7f"
                                   "\x0a\0\0\0"s,
                                   "\2\0\0\0"
                                   "\2\0\0\0"
                                   "\0\0\0\0"
                                   "\2\0\0\0"
                                   "\0\0\0\0"s}) {
    Tables.AddBytes("MonsterCfg/MonsterCfgSplistInfo", index);
    ResDictionaryKey<uint32_t, MonsterCfg> monsters(&MonsterCfg::MonsterID);
    for (int32_t i = 0; i < 2; ++i) {
      EXPECT_FALSE(monsters.TryGetValue(10, true));
      // The exception comes before the index is stored, so the second call reads it again and
      // reports it again, despite the silent flag.
      EXPECT_TRUE(Log.Take().starts_with("ERROR:dataIs splist ResDef.MonsterCfg failed, key: 10! Exception :"));
    }
  }
}

TEST_F(TablesTest, ATableMayHaveAFileForEachKey) {
  Tables.AddBytes("LevelWaveConfig", "");
  Tables.Add<LevelWaveConfig>("LevelID\tWaveID\n7\t1\n7\t2\n", "LevelWaveConfig/LevelWaveConfig7");
  ResDictionaryKeyList<uint32_t, LevelWaveConfig> split(&LevelWaveConfig::LevelID);
  EXPECT_EQ(split.TryGetValue(7)->Rows(7).Count(), 2);
  EXPECT_EQ(Log.Take(), "");
  EXPECT_TRUE(split.TryGetValue(8)->Data().Empty());
  // The container for key 8 is kept after the first call, so its missing file is tried and
  // reported once.
  EXPECT_TRUE(split.TryGetValue(8)->Data().Empty());
  EXPECT_EQ(Log.Take(), "WARNING:加载配置失败: LevelWaveConfig/LevelWaveConfig8\n");

  Tables.Add<LevelWaveConfig>("LevelID\n7\n8\n");
  // Needs a new container, because the first one has already settled on a file for each key.
  ResDictionaryKeyList<uint32_t, LevelWaveConfig> whole(&LevelWaveConfig::LevelID);
  // When the table is in one file, each key gets the same container with all rows, even 99, which
  // has none.
  EXPECT_EQ(whole.TryGetValue(99)->RawList().Count(), 2);
  EXPECT_EQ(whole.TryGetValue(7)->Rows(7).Count(), 1);
}

TEST_F(TablesTest, TheFrameworksReaderExplainsWhatItCouldNotRead) {
  std::string err;
  auto read = [&](const std::string& bytes) {
    err.clear();
    auto rows = BResBinUtil::ReadResListFromData<AutoCombatConfig>("some/path", bytes, err);
    return rows ? rows->Count() : -1;
  };
  EXPECT_EQ(read(kHead + kRows), 2);
  EXPECT_EQ(read("x"), -1);
  EXPECT_EQ(err, "ResDefUtil.ParseHead[some/path] failed");
  // Those 18 bytes are the first row and 6 bytes of the second, which ends halfway through its
  // text length. Hence Index[1].
  EXPECT_EQ(read(kHead + kRows.substr(0, 18)), -1);
  EXPECT_EQ(err,
            "ResDefUtil.ParseItem failed, Index[1] ResNum[2] Type[AutoCombatConfig] path[some/path] "
            "Erro[PB_ERR_STR_LEN_TOO_SMALL] Stack[]");
  std::string empty = kHead;
  empty[15] = 0;
  // A count of zero gives no list here, though also no error text, while ResBinUtil returns an
  // empty list for the same head.
  EXPECT_EQ(read(empty), -1);
  EXPECT_EQ(err, "");
}

TEST(ResBinUtil, KeysAreJoined) {
  // The first key fills the upper 32 bits, so 1 and 2 give 4294967298.
  EXPECT_EQ(ResBinUtil::Make64Key(1, 2), (1ull << 32) + 2);
  EXPECT_EQ(ResBinUtil::MakeStringKey(~0u, 0, 12), "4294967295_0_12");
}

}  // namespace
