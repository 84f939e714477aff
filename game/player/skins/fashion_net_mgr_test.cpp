/*
 * Tests FashionNetMgr against a scripted server: a test sends a request, lets the server answer,
 * and looks at the events heard and at the player's data. The fixture gives each test a fresh
 * player and writes the events into one string, so that their content and order can be compared at
 * once.
 */
#include "game/player/skins/fashion_net_mgr.h"

#include <gtest/gtest.h>

#include "base/console.h"
#include "base/format.h"
#include "config/rows/fashion.h"
#include "game/event/IFashionUI.h"
#include "game/event/game_event.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/skins/player_fashion_data.h"
#include "proto/fashion.h"

namespace {
struct SkinRequests : testing::Test {
  void SetUp() override {
    console::SetPrinting(false);
    // The handlers under test look up the current player, so one has to exist before any message
    // arrives.
    SetCurPlayer(MakeRef<PlayerData>());
    GameEvent::AddListener<&SkinRequests::OnStar>(IFashionUI_Event::OnFashionStarUpSuccess, this);
    GameEvent::AddListener<&SkinRequests::OnBonds>(IFashionUI_Event::UpdateFashionYuanFenData, this);
    Skins.Init();
  }
  void OnStar(uint32_t id, uint32_t oldStar) { Heard += Format("{0} had {1}; ", id, oldStar); }
  void OnBonds() { Heard += "bonds; "; }

  ScriptedConnection Server;
  FashionNetMgr& Skins = FashionNetMgr::Instance();
  std::string Heard;
};

TEST_F(SkinRequests, ANewStarIsToldWithTheOneThatWasAskedFrom) {
  auto reply = MakeRef<net::CSUpFashionStarRes>();
  reply->FashionID = 7;
  Skins.UpStarFashionReq(7, 3);
  Server.Reply(reply);
  EXPECT_EQ(Heard, "7 had 3; ");
  Skins.UpStarFashionReq(7, 4);
  // The same reply is sent again, now with a result other than 0. Had its handler run, "7 had 4; "
  // would have been added.
  reply->Result->Ret = 5;
  Server.Reply(reply);
  EXPECT_EQ(Heard, "7 had 3; ") << "it was refused";
}

TEST_F(SkinRequests, ASkinIsNewUntilItsSkillWasPutIntoASlot) {
  List<uint32_t>& unseen = CurPlayer()->FashionData->NewUnlockFashionIdList;
  unseen = {4, 5};
  // The refusal comes first, while skin 4 is still in the list: 9 leaves both ids, then 0 removes
  // 4 and leaves 5.
  for (uint32_t refusal : {9, 0}) {
    Skins.EquipFashionBuildReq(1, ResDef::FashionType::ClothFashionType, 4, 2);
    auto reply = MakeRef<net::CSEquipFashionBuildRes>();
    reply->Result->Ret = refusal;
    Server.Reply(reply);
    EXPECT_EQ(unseen.Count(), refusal != 0 ? 2 : 1);
  }
  EXPECT_EQ(unseen[0], 5u);
}

TEST_F(SkinRequests, BondsOfNobodyAreDropped) {
  // The notice must be dropped before the player is used, and no event may follow.
  SetCurPlayer(nullptr);
  Server.Receive(MakeRef<net::CSFashionYuanfenData>());
  EXPECT_EQ(Heard, "");
}
}  // namespace
