/*
 * Checks reading and writing through VqJson, with JsonImp registered for the tests that use the
 * fixture. The texts cover the kinds of values, order and repeated names, cut emojis, invalid
 * documents and the nesting limit in both directions.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "core/json/json_text.h"
#include "core/json/vq_json.h"

namespace {
struct JsonTest : testing::Test {
  JsonImp m_service;
  JsonTest() { VqJson::RegistImp(&m_service); }
  // Unregisters the service before the member is destroyed. AnswersWithoutAService needs this too,
  // for it expects none.
  ~JsonTest() override { VqJson::RegistImp(nullptr); }
};

TEST_F(JsonTest, ReadsValuesByTheirKind) {
  // The text begins with a byte order mark, which Deserialize has to drop.
  auto data = VqJson::Deserialize(
      "\uFEFF{\"a\":1, \"b\":\"x\", \"c\":2.5, \"d\":null, \"e\":[7, null], \"f\":{\"g\":true}, "
      "\"big\":4294967297}");
  ASSERT_TRUE(data);
  EXPECT_EQ(data->GetIntDataByKey("a"), 1);
  EXPECT_EQ(data->GetStringDataByKey("b"), "x");
  EXPECT_THROW(data->GetInt64DataByKey("c"), GameError);
  EXPECT_THROW(data->GetStringDataByKey("a"), GameError);
  EXPECT_EQ(data->GetDataByKey<double>("c"), 2.5);
  EXPECT_EQ(data->GetStringDataByKey("d"), std::nullopt);
  EXPECT_EQ(data->GetInt64DataByKey("missing"), 0);
  // 4294967297 is 2^32 + 1, and its low 32 bits are 1.
  EXPECT_EQ(data->GetIntDataByKey("big"), 1);
  EXPECT_EQ(data->GetDictKeyList(), (List<std::string>{"a", "b", "c", "d", "e", "f", "big"}));

  Ref<VqJsonData> list = data->GetJsonDataByKey("e");
  EXPECT_EQ(list->ArrayCount(), 2);
  EXPECT_EQ(list->GetIntDataByIndex(0), 7);
  // An index outside the list answers 0 like a missing name, but the null at index 1 raises.
  EXPECT_EQ(list->GetIntDataByIndex(-1), 0);
  EXPECT_EQ(list->GetIntDataByIndex(2), 0);
  EXPECT_EQ(list->GetStringDataByIndex(1), std::nullopt);
  EXPECT_THROW(list->GetIntDataByIndex(1), GameError) << "null is no number";
  EXPECT_FALSE(list->ContainsKey("a"));
}

TEST_F(JsonTest, HalfAnEmojiCostsNothingElse) {
  // Half an emoji becomes U+FFFD, and whole pairs stay. In the third case a first half is followed
  // by another first half, so it stands alone and the next two form the pair. In the fourth the
  // backslash itself is escaped, so what follows it is plain letters.
  const std::pair<const char*, const char*> cases[] = {{R"(Moss \ud83d)", "Moss \uFFFD"},
                                                       {R"(\uD83D\uDE00 \uDE00)", "\U0001F600 \uFFFD"},
                                                       {R"(\ud83d\ud83d\ude00)", "\uFFFD\U0001F600"},
                                                       {R"(\\ud83d)", "\\ud83d"},
                                                       {R"(\ud83dx\n)", "\uFFFDx\n"}};
  for (const auto& [text, read] : cases) {
    auto data = VqJson::Deserialize(R"({"name":")" + std::string(text) + R"(","next":7})");
    ASSERT_TRUE(data) << text;
    EXPECT_EQ(data->GetStringDataByKey("name"), read) << text;
    EXPECT_EQ(data->GetIntDataByKey("next"), 7);
  }
}

TEST_F(JsonTest, KeepsTheOrderAndTheLastOfEqualNames) {
  auto data = VqJson::Deserialize("{\"b\":1,\"a\":2,\"b\":3}");
  // "b" keeps its first place but has its last value.
  EXPECT_EQ(VqJson::Serialize(data), "{\"b\":3,\"a\":2}");
}

TEST_F(JsonTest, BuildsObjects) {
  auto data = MakeRef<VqJsonData>();
  // A new node is neither array nor object, so the append is dropped and Serialize gives nothing.
  data->AddArrayData(1);
  EXPECT_EQ(VqJson::Serialize(data), std::nullopt);
  data->AddDictData("k", 7);
  EXPECT_EQ(VqJson::Serialize(data), "{\"k\":7}");
  data->AddDictData("u", 4000000000u);
  // With the digits of a double this would come out as 0.10000000149011612.
  data->AddDictData("f", 0.1f);
  data->AddDictData("whole", 2.0f);
  data->AddDictData("none", std::nanf(""));
  auto list = VqJson::Deserialize("[]");
  EXPECT_FALSE(list->IsTableType());
  list->AddArrayData("阳\"\\\n\x01");
  data->AddDictData("list", list);
  EXPECT_EQ(
      VqJson::Serialize(data),
      "{\"k\":7,\"u\":4000000000,\"f\":0.1,\"whole\":2.0,\"none\":null,\"list\":[\"阳\\\"\\\\\\n\\u0001\"]}");
  EXPECT_EQ(VqJson::Deserialize(*VqJson::Serialize(data))->GetJsonDataByKey("list")->GetStringDataByIndex(0),
            "阳\"\\\n\x01");
}

TEST_F(JsonTest, GivesNothingForWhatIsNoDocument) {
  const std::string deep(100000, '[');
  const std::string tooDeep = std::string(513, '[') + std::string(513, ']');
  const std::string texts[] = {"",           "1",     "\"x\"", "null",    "{\"a\":1",   "{\"a\":1}}",
                               "{\"a\":1,}", "[1 2]", "[01]",  "{\"a\"}", "[\"\xFF\"]", std::string(9, 0),
                               deep,         tooDeep};
  for (const std::string& text : texts) EXPECT_FALSE(VqJson::Deserialize(text)) << text.substr(0, 20);
  // Cutting one bracket from each end leaves 512 levels, which is just the limit.
  EXPECT_TRUE(VqJson::Deserialize(tooDeep.substr(1, 1024)));
}

TEST_F(JsonTest, WhatIsTooDeepIsNotWritten) {
  auto data = MakeRef<VqJsonData>();
  data->AddDictData("itself", data);
  EXPECT_THROW(VqJson::Serialize(data), GameError);
  // The node holds itself; clearing its entries ends that.
  data->m_dictData->Clear();
}

TEST(VqJson, AnswersWithoutAService) {
  EXPECT_FALSE(VqJson::Deserialize("{}"));
  EXPECT_EQ(VqJson::Serialize(MakeRef<VqJsonData>()), "");
}
}  // namespace
