#include "tools/stand_in_server/bonuses.h"

#include <gtest/gtest.h>

#include <array>

namespace stand_in {
namespace {
TEST(BonusesTest, EachGroupIsNamedOnceWithItsSum) {
  constexpr uint32_t kNobody = 0, kOfElement = 1;
  const std::array attack{Impact{1, 1.5f}};
  auto groups = MakeRef<net::CSPlantExtraGlobalAttrData>();
  for (uint32_t element : {4u, 6u, 4u}) AddToGroup(*groups, kOfElement, element, attack);
  AddToGroup(*groups, kNobody, 0, attack);
  EXPECT_EQ(groups->AttrCount, 2);
  EXPECT_EQ(groups->AttrList[0]->ExtraParam, 4);
  EXPECT_EQ(groups->AttrList[0]->AttrData->AttrCount, 1);
  EXPECT_EQ(groups->AttrList[0]->AttrData->AttrList[0]->Value, int64_t{3} << 32);
}
}  // namespace
}  // namespace stand_in
