#include "proto/farm_visit.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, EachHelpOnAFarmPays) {
  constexpr uint64_t kFriend = 15001;
  const auto help = [this](std::initializer_list<int32_t> lands) {
    const auto request = MakeRef<net::CSFarmHelpManureReq>();
    request->HelpRoleID = kFriend;
    for (int32_t land : lands) request->LandList[static_cast<size_t>(request->LandCnt++)] = land;
    EXPECT_EQ(Ask<net::CSFarmHelpManureRes>(request), 0);
    return Held(*Last<net::CSFarmHelpManureRes>()->BootyList);
  };
  Holding one = help({1});
  ASSERT_FALSE(one.empty());
  for (auto& reward : one) reward.second *= 2;
  EXPECT_EQ(help({2, 3}), one);
}
}  // namespace
}  // namespace stand_in
