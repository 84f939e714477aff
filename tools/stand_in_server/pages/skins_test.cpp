#include <algorithm>

#include "proto/fashion.h"
#include "tools/stand_in_server/farm.h"
#include "tools/stand_in_server/owned.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
// Cloth dresses one plant after the other; who has both parents' skins gets that of their hybrid.
TEST_F(PagesTest, ClothBecomesSkinsOfPlants) {
  const std::map<int32_t, int32_t> first{{101, 41}}, all{{101, 41}, {104, 42}, {201, 51}};
  Say("additem 3105 1");
  Wait(3);
  EXPECT_EQ(Player().Of<OwnSkins>().OfPlants, first);
  Say("additem 3105 1");
  Wait(3);
  EXPECT_EQ(Player().Of<OwnSkins>().OfPlants, all);
  EXPECT_EQ(Owned(3105), 0u);
}
// Looks of the farmer have the numbers of their clothes.
TEST_F(PagesTest, FarmersWearTheClothesOfTheirOwners) {
  const auto wears = [this](int32_t look) { return std::ranges::count(Farm::Of(Server).Shown, look) == 1; };
  Say("wear 3");
  EXPECT_TRUE(wears(3) && !wears(1));
  Say("wear 1");
  EXPECT_TRUE(wears(1) && !wears(3));
}
}  // namespace
}  // namespace stand_in
