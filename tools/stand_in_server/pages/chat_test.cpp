#include "proto/chat.h"
#include "proto/farm_own.h"
#include "proto/friend.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(NewcomerTest, ANewFriendInvitesToHisFarm) {
  constexpr uint8_t kFarmLink = 4;
  Send(MakeRef<net::CSFriendApplyProcReq>());  // all who want to know him are friends now
  Say("level 8");
  Wait(2);
  EXPECT_NE(Last<net::CSChatNotifySpeak>()->ChatItemData[0]->TextType, kFarmLink) << "he hasn't seen his own";
  Send(MakeRef<net::CSFarmGetInitGiftReq>());
  Wait(2);
  EXPECT_EQ(Last<net::CSChatNotifySpeak>()->ChatItemData[0]->TextType, kFarmLink);
}
}  // namespace
}  // namespace stand_in
