#include "game/gm/client_gm.h"

#include <gtest/gtest.h>

#include "core/package/developer.h"
#include "game/gm/save_gm.h"

namespace {
std::string ran;

struct ClientGmTest : testing::Test {
  void SetUp() override {
    Developer::IsOn = true;
    for (const char* cmd : {"gc", "show"}) {
      Gm.RegGmCmd(cmd, [](const ClientGm::Words& words) {
        ran += "(";
        for (const std::string& word : words) ran += word + ";";
        ran += ")";
      });
    }
  }
  ClientGm& Gm = ClientGm::Instance();
};

TEST_F(ClientGmTest, ALineIsACommandAndItsWords) {
  const struct {
    const char* Line;
    const char* Ran;
  } cases[] = {{"gc", "()"},
               {"  gc \n", "()"},
               {"show   relive  2", "(relive;2;)"},
               {"show\trelive", ""},
               {"GC", ""},
               {"", ""},
               {"   ", ""},
               {"show a\tb", "(a\tb;)"}};
  for (const auto& each : cases) {
    ran.clear();
    Gm.HandleClientGM(each.Line);
    EXPECT_EQ(ran, each.Ran) << each.Line;
  }
  Developer::IsOn = false;
  ran.clear();
  Gm.HandleClientGM("gc");
  EXPECT_EQ(ran, "") << "players run nothing";
}

TEST_F(ClientGmTest, HistoryGoesFromTheNewestToTheOldestAndBeginsAgain) {
  std::string text = "old";
  EXPECT_FALSE(Gm.GetCommendByIndex(0, text));
  EXPECT_EQ(text, "");
  Gm.AddCommend("A");
  Gm.AddCommend("B");
  const struct {
    int32_t Index;
    bool IsThere;
    const char* Text;
  } cases[] = {{0, true, "B"}, {1, true, "A"}, {2, false, "B"}, {-1, false, ""}};
  for (const auto& each : cases) {
    EXPECT_EQ(Gm.GetCommendByIndex(each.Index, text), each.IsThere) << each.Index;
    EXPECT_EQ(text, each.Text) << each.Index;
  }
}

TEST_F(ClientGmTest, ACommandOfEachLevelIsKeptOnceWithItsLastItem) {
  auto run = [&](const char* order, uint8_t perLevel, uint32_t item) {
    auto saved = MakeRef<SaveGm>();
    saved->saveCfg.GmOrder = order;
    saved->saveCfg.ExecutePerLevel = perLevel;
    saved->saveCfg.ItemId = item;
    Gm.AddCommendCfg(saved);
  };
  run("gold", 0, 1);
  run("gold", 0, 2);
  run("level", 1, 3);
  run("level", 1, 4);
  std::string kept;
  Ref<SaveGm> entry;
  for (int32_t i = 0; Gm.GetCommendCfgByIndex(i, entry); ++i) kept += std::to_string(entry->saveCfg.ItemId);
  EXPECT_EQ(kept, "421");
}
}  // namespace
