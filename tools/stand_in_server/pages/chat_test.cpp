#include "proto/chat.h"
#include "proto/farm_own.h"
#include "proto/friend.h"
#include "tools/stand_in_server/other_players.h"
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

// His words to a friend, and what is told of them when he logs in again.
struct ChatTest : PagesTest {
  void Speak(const std::string& text) {
    const auto said = MakeRef<net::CSChatSpeakReq>();
    said->ChatType = 3;
    said->ToRoleID = kMoss;
    said->Text = text;
    Send(said);
  }
  std::vector<Ref<net::CSChatItemData>> ToldAgain() {
    Told.clear();
    LogOut();
    Enter();
    std::vector<Ref<net::CSChatItemData>> told;
    for (const Packet& each : Told) {
      if (each.Cmd != net::CSChatNotifySpeak::kCommand) continue;
      const auto message = Unpacked<net::CSChatNotifySpeak>(each)->ChatItemData[0];
      if (message->ChatType == 3) told.push_back(message);
    }
    return told;
  }
};

TEST_F(ChatTest, WhatHeHasSaidIsToldAgain) {
  Speak("hello");
  const auto before = ToldAgain();
  ASSERT_EQ(before.size(), 3u) << "the thanks of his friend, his words, and an answer";
  EXPECT_EQ(before[1]->Text, "hello");
  EXPECT_NE(before[2]->Text, "hello");

  const auto blocked = MakeRef<net::CSAddBlackListReq>();
  blocked->RoleID = kMoss;
  Send(blocked);
  EXPECT_TRUE(ToldAgain().empty());
  const auto forgiven = MakeRef<net::CSDelBlackListReq>();
  forgiven->RoleID = kMoss;
  Send(forgiven);
  const auto after = ToldAgain();
  ASSERT_EQ(after.size(), 3u);
  EXPECT_EQ(after[1]->MsgID, before[1]->MsgID) << "a game that was never closed knows it";
  const auto gone = MakeRef<net::CSChatDelReq>();
  gone->RoleID = kMoss;
  Send(gone);
  EXPECT_TRUE(ToldAgain().empty());
}
TEST_F(ChatTest, OnlyTheLastWordsOfALongConversationAreToldAgain) {
  constexpr int32_t kTimes = 100;
  for (int32_t i = 1; i <= kTimes; ++i) Speak(std::to_string(i));
  const auto told = ToldAgain();
  EXPECT_EQ(told.size(), 50u);
  EXPECT_EQ(told[told.size() - 2]->Text, std::to_string(kTimes));
}
}  // namespace
}  // namespace stand_in
