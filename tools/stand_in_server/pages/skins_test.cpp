#include <algorithm>

#include "base/format.h"
#include "proto/farm_own.h"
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
TEST_F(PagesTest, FarmersChangeWithTheirOwners) {
  constexpr int32_t kFarmer = 1, kGuard = 2, kPrince = 3;
  const auto look = [this] {
    std::vector<int32_t> looks = Farm::Of(Server).Shown;
    std::erase_if(looks, [](int32_t id) { return id > kPrince; });
    return looks;
  };
  EXPECT_EQ(look(), std::vector{kGuard});
  for (int32_t clothes : {kPrince, kFarmer}) {
    Say(Format("wear {0}", clothes));
    EXPECT_EQ(look(), std::vector{clothes});
  }
  const auto choose = MakeRef<net::CSFarmSelectDecorationReq>();
  choose->DecorationList[static_cast<size_t>(choose->DecorationNum++)] = kGuard;
  EXPECT_EQ(Ask<net::CSFarmSelectDecorationRes>(choose), 0);
  LogOut();
  Enter();
  EXPECT_EQ(look(), std::vector{kGuard}) << "he has chosen it for the farm";
  Say(Format("wear {0}", kPrince));
  EXPECT_EQ(look(), std::vector{kPrince});
}
}  // namespace
}  // namespace stand_in
