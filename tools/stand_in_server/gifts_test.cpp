/*
 * Checks that adding attributes again for the same kind of target and element raises the sums of
 * the group already there instead of appending another.
 */
#include "tools/stand_in_server/gifts.h"

#include <gtest/gtest.h>

#include <array>

namespace stand_in {
namespace {
TEST(GiftsTest, EachGroupIsNamedOnceWithItsSum) {
  constexpr uint32_t kNobody = 0, kOfElement = 1;
  std::array<ResDef::ResAttrImpactData, 1> attack;
  attack[0].DataType = attack[0].AddType = 1;
  attack[0].Value = 1.5f;
  auto groups = MakeRef<net::CSPlantExtraGlobalAttrData>();
  for (uint32_t element : {4u, 6u, 4u}) AddToGroup(*groups, kOfElement, element, attack);
  AddToGroup(*groups, kNobody, 0, attack);
  EXPECT_EQ(groups->AttrCount, 2);
  EXPECT_EQ(groups->AttrList[0]->ExtraParam, 4);
  EXPECT_EQ(groups->AttrList[0]->AttrData->AttrCount, 1);
  // 1.5 added twice for element 4 is 3, which is expected in the upper 32 bits.
  EXPECT_EQ(groups->AttrList[0]->AttrData->AttrList[0]->Value, int64_t{3} << 32);
}
}  // namespace
}  // namespace stand_in
