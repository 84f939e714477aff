/*
 * Follows friendships between the player and those who answer him late. The tests wait 11 seconds
 * because gifts and applications are answered after 10, and two of them log out in between to see
 * that the answer is made up for at the next login. The rest check the search and the
 * recommendations.
 */
#include "base/text.h"
#include "proto/friend.h"
#include "tools/stand_in_server/other_players.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(NewcomerTest, FriendsGiveStaminaBack) {
  Send(MakeRef<net::CSFriendApplyProcReq>());  // all who want to know him are friends now
  Send(MakeRef<net::CSFriendSendTiLiReq>());
  Wait(11);
  // The two who had applied to the newcomer, neither of whom gives by himself.
  EXPECT_EQ(Last<net::CSFriendTiLiListRes>()->PlayerCnt, 2);
}
TEST_F(NewcomerTest, FriendsGiveStaminaBackAlsoToWhoLeavesAtOnce) {
  Send(MakeRef<net::CSFriendApplyProcReq>());
  Send(MakeRef<net::CSFriendSendTiLiReq>());
  LogOut();
  Wait(11);
  Enter();
  EXPECT_EQ(Last<net::CSFriendTiLiListRes>()->PlayerCnt, 2);
}
TEST_F(NewcomerTest, WhomHeAsksBecomesAFriendAlsoIfHeLeavesAtOnce) {
  const auto ask = MakeRef<net::CSFriendApplyReq>();
  ask->ApplyRoleID = 15006;
  Send(ask);
  LogOut();
  Wait(11);
  Enter();
  EXPECT_EQ(Last<net::CSFriendDataRes>()->FriendCnt, 1);
}
TEST_F(NewcomerTest, TwoWhoAskEachOtherAreFriends) {
  const auto ask = MakeRef<net::CSFriendApplyReq>();
  ask->ApplyRoleID = 15004;  // he and another one want to know the player
  Send(ask);
  Wait(11);
  EXPECT_EQ(Last<net::CSFriendDataRes>()->FriendCnt, 1);
  // The one who was asked has left the applications, and the other still waits.
  EXPECT_EQ(Last<net::CSFriendApplyListRes>()->ApplyCnt, 1);
}

TEST_F(PagesTest, WhomHeMeetsIsFoundByHisName) {
  for (uint64_t role : {uint64_t{15002}, uint64_t{6005}, kFirstMember}) {
    const auto search = MakeRef<net::CSFriendSearchReq>();
    // In small letters, as the search has to find a name in whatever case it is typed.
    search->Name = ToLower(FindOtherPlayer(role)->Name);
    EXPECT_EQ(Ask<net::CSFriendSearchRes>(search), 0);
    EXPECT_EQ(Last<net::CSFriendSearchRes>()->SearchRoleData->RoleBaseData->RoleID, role);
  }
}

TEST_F(PagesTest, OtherStrangersAreRecommendedEachTime) {
  const auto first = [this] {
    Send(MakeRef<net::CSFriendRecommendReq>());
    return Last<net::CSFriendRecommendRes>()->RecommendFriendList[0]->RoleBaseData->RoleID;
  };
  const uint64_t before = first();
  // Needs more than ten strangers: with fewer, the second page would start with the same one
  // again.
  EXPECT_NE(first(), before);
}
}  // namespace
}  // namespace stand_in
