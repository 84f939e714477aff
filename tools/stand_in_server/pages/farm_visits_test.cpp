#include "proto/farm_notify.h"
#include "proto/farm_state.h"
#include "proto/farm_visit.h"
#include "proto/friend.h"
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
TEST_F(PagesTest, OnlyFriendsAskForHelpOnTheirFarms) {
  constexpr uint64_t kSunflower = 15001;
  const auto part = MakeRef<net::CSFriendDelReq>();
  part->DelRoleIDList[part->DelRoleIDCnt++] = kSunflower;
  Send(part);
  const auto look = MakeRef<net::CSFarmGetFriendDataReq>();
  look->RoleID = kSunflower;
  Send(look);
  const auto asksForHelp = [this] {
    const auto farms = Last<net::CSFriendFarmDataNotify>();
    return farms->FriendDataList[0]->FarmData->LandData->LandList[0]->IsCanHelpManure != 0;
  };
  EXPECT_FALSE(asksForHelp());
  const auto ask = MakeRef<net::CSFriendApplyReq>();
  ask->ApplyRoleID = kSunflower;
  Send(ask);
  Wait(12);
  Server.SetTime(Server.Now() + 1);
  Wait(1);
  EXPECT_TRUE(asksForHelp());
}
}  // namespace
}  // namespace stand_in
