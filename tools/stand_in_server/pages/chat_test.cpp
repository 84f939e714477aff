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

TEST_F(PagesTest, WhatHeHasSaidIsToldAgain) {
  constexpr uint64_t kMoss = 15002;
  const auto said = MakeRef<net::CSChatSpeakReq>();
  said->ChatType = 3;
  said->ToRoleID = kMoss;
  said->Text = "hello";
  const auto isTold = [this] {
    Told.clear();
    LogOut();
    Enter();
    return std::ranges::any_of(Told, [](const Packet& told) {
      return told.Cmd == net::CSChatNotifySpeak::kCommand &&
             Unpacked<net::CSChatNotifySpeak>(told)->ChatItemData[0]->Text == "hello";
    });
  };
  Send(said);
  EXPECT_TRUE(isTold());
  const auto blocked = MakeRef<net::CSAddBlackListReq>();
  blocked->RoleID = kMoss;
  Send(blocked);
  EXPECT_FALSE(isTold());
  const auto forgiven = MakeRef<net::CSDelBlackListReq>();
  forgiven->RoleID = kMoss;
  Send(forgiven);
  EXPECT_TRUE(isTold());
  const auto gone = MakeRef<net::CSChatDelReq>();
  gone->RoleID = kMoss;
  Send(gone);
  EXPECT_FALSE(isTold());
}
}  // namespace
}  // namespace stand_in
