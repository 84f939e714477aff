/*
 * Runs ItemUse against a scripted server and checks both the packets sent and the UI events that
 * follow. The fixture listens to three events and adds a word to `Seen` for each, so one string
 * shows which came and in what order.
 */
#include <gtest/gtest.h>

#include "core/service/upcalls.h"
#include "game/data/data_center_sys.h"
#include "game/event/ICommUI.h"
#include "game/event/IShopUI.h"
#include "game/event/game_event.h"
#include "game/item_use/item_use.h"
#include "game/net/scripted_connection.h"
#include "game/player/items/item_info.h"
#include "proto/item_use.h"
#include "proto/plant_box.h"

namespace {
struct UsingItems : testing::Test, IUiUpcalls {
  void SetUp() override {
    BaseClsTemplate<IUiUpcalls>::RegistImp(this);
    GameEvent::AddListener<&UsingItems::OnUsed>(IShopUI_Event::UseItemSuccessRes, this);
    GameEvent::AddListener<&UsingItems::OnRewards>(ICommUI_Event::ShowGetRewardUI, this);
    GameEvent::AddListener<&UsingItems::OnContents>(ICommUI_Event::GetBootyCfgInfo, this);
    Box.m_itemGID = 77;
  }
  void OnUsed() { Seen += "used "; }
  void OnRewards(Ref<net::CSBootyAwardList>, bool, bool) { Seen += "rewards "; }
  void OnContents(Ref<net::CSGetBootyCfgRes>) { Seen += "contents "; }

  ScriptedConnection Server;
  ItemInfo Box;
  std::string Seen;
};

TEST_F(UsingItems, TellsWhatWasChosenAndShowsWhatCameOfIt) {
  const int32_t picks[] = {3001, 2, 3002, 1};
  EXPECT_TRUE(ItemUse::Use(Box, 3, picks));
  const Ref<net::CSItemUseReq> sent = Server.Last<net::CSItemUseReq>();
  ASSERT_TRUE(sent);
  EXPECT_EQ(sent->ItemGID, 77u);
  EXPECT_EQ(sent->ItemNum, 3u);
  ASSERT_EQ(sent->ParamCnt, 4u);
  // The third number opens the second pair, so the picks went over in their order.
  EXPECT_EQ(sent->Param[2], 3002);
  Server.Reply(MakeRef<net::CSItemUseRes>());
  // The reply carries no rewards, yet both events come.
  EXPECT_EQ(Seen, "used rewards ");
}

TEST_F(UsingItems, SendsNothingWhenTooMuchIsChosen) {
  // 16 pairs make 32 numbers, which is more than a request can hold.
  const std::vector<int32_t> picks(32, 1);
  EXPECT_FALSE(ItemUse::Use(Box, 16, picks));
  EXPECT_FALSE(Server.Last<net::CSItemUseReq>());
}

TEST_F(UsingItems, KeepsWhatChestsHold) {
  EXPECT_FALSE(ItemUse::KnownContents(40));
  // The server hasn't answered yet, so the second and third call send nothing.
  for (int32_t places = 0; places < 3; ++places) ItemUse::AskContents(40);
  EXPECT_EQ(Server.Sent.size(), 1u);
  auto contents = MakeRef<net::CSGetBootyCfgRes>();
  contents->BootyCfgCnt = 1;
  // This id in the first row is what the contents are kept under.
  contents->BootyConfigList[0]->BootyID = 40;
  Server.Reply(contents);
  EXPECT_EQ(Seen, "contents ");
  EXPECT_TRUE(ItemUse::KnownContents(40));
  ItemUse::AskContents(40);
  // With the first answer in, nothing is under way any more, so asking again sends a second
  // request although the contents are known.
  EXPECT_EQ(Server.Sent.size(), 2u);
}
}  // namespace
