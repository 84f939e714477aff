#include "schema/generator/record_lists.h"

#include <gtest/gtest.h>

#include "schema/generator/list_errors.h"

namespace {
std::string ErrorsOf(std::string_view text) {
  return ListErrors(text, [](Job& job) { ParseRecords(job); });
}

TEST(RecordLists, EveryFaultNamesItsPlace) {
  const std::pair<std::string_view, std::string_view> cases[] = {
      {"record A\n", "L:1: error: begin with: namespace NAME [by value]\n"},
      {"namespace net\nrecord A\n  X  nothing\n", "L:3: error: unknown: nothing\n"},
      {"namespace net\nrecord A\n  X  text\n", "L:3: error: write a text as text(BYTES)\n"},
      {"namespace net\nrecord A\n  X  u8[N<=3]\n  N  u8\n",
       "L:3: error: N is no whole number before this field\n"},
      {"namespace net\nrecord A\n  X  u8\n  X  u8\n", "L:4: error: the field X is there twice\n"},
      {"namespace net\nrecord A\nrecord A\n", "L:3: error: A is already in L:2\n"},
      {"namespace net\nrecord A\n  Y  u8\n  X  u8 if Y\n", "L:4: error: only a record can be left out\n"},
      {"namespace net by value\nunion A\n", "L:2: error: plain rows have no unions\n"},
      {"namespace net\nrecord A\n  X  u8[]\n", "L:3: error: only plain rows have lists\n"},
      {"namespace net by value\nrecord A with B\n", "L:2: error: unknown: B\n"},
      {"namespace net by value\nrecord A numbered X,Y\n  X  u8\n", "L:2: error: unknown: Y\n"},
      {"namespace net\nrecord A\nunion U packets\n  5  X  A\n  6  Y  A\n",
       "L:5: error: A is in the packet 5 already\n"},
  };
  for (auto [text, errors] : cases) EXPECT_EQ(ErrorsOf(text), errors) << text;
}

TEST(RecordLists, AWholeListIsUnderstood) {
  EXPECT_EQ(ErrorsOf("# a comment\n"
                     "namespace net\n"
                     "record ProtoResult\n  Ret  i32\n  ParamCnt  u8\n  Params  text(64)[ParamCnt<=8]\n"
                     "record A\n  Kind  u8 = 2\n  Detail  U by Kind\n  Marks  i32[3]\n  Old  ProtoResult if Kind\n"
                     "union U partial\n  1  Result  ProtoResult\n  2  NotYet\n"
                     "reply R\n"
                     "enum ItemType\n  1  ITEM_GOODS\n"),
            "");
}
}  // namespace
