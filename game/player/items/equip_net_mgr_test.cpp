#include "game/player/items/equip_net_mgr.h"

#include <gtest/gtest.h>

#include <numeric>

#include "base/console.h"
#include "base/format.h"
#include "config/rows/equip.h"
#include "config/tables/test_tables.h"
#include "core/service/upcalls.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IEquipUI.h"
#include "game/event/game_event.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "proto/equip.h"
#include "proto/gem.h"
#include "proto/item.h"
#include "proto/item_use.h"

namespace {
// Notes what windows hear and what the player reads and hears.
struct EquipNetTest : testing::Test, IUiUpcalls {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::EquipConfig>("ItemID\tType\n101\t1\n");
  }
  void SetUp() override {
    console::SetPrinting(false);
    BaseClsTemplate<IUiUpcalls>::RegistImp(this);
    SetCurPlayer(MakeRef<PlayerData>());
    using Event = IEquipUI_Event;
    GameEvent::AddListener<&EquipNetTest::OnLevel>(Event::OnEquipLevelUpResult, this);
    GameEvent::AddListener<&EquipNetTest::OnGemRoll>(Event::GemRoll, this);
    GameEvent::AddListener<&EquipNetTest::OnWash>(Event::ShowXiLianUI, this);
    GameEvent::AddListener<&EquipNetTest::OnReward>(ICommUI_Event::ShowGetRewardUI, this);
    Hear(Event::CloseEquipProTipUI, "close tip");
    Hear(Event::OnEquipReforgeSuccess, "reforged");
    Hear(Event::OnEquipDecomposeSuccess, "broken down");
    Hear(Event::CloseXiLianUI, "close wash");
    Hear(Event::GemInlay, "inlaid");
    Hear(Event::GemCompose, "composed");
    Hear(Event::GemLock, "locked");
    Hear(IActorLogicEvent_Event::OnMainPlayerEquipChange, "gear");
  }
  void Hear(EventId<void()> event, const char* name) {
    GameEvent::AddListener(event, Delegate<void()>::Fn(this, [this, name] { Note(name); }));
  }
  void OnLevel(uint32_t gid, bool isDone) { Note(Format("level {0} {1}", gid, isDone)); }
  void OnGemRoll(Ref<net::CSGemRollRes> reply) { Note(Format("rolled {0}", reply->NewGem->ItemID)); }
  void OnWash(uint32_t gid) { Note(Format("wash {0}", gid)); }
  void OnReward(Ref<net::CSBootyAwardList> rewards, bool, bool) {
    Note(Format("rewards {0}", rewards->AwardItemCnt));
  }
  void ShowTipMsg(const std::string& text, TipSign sign) override {
    Note((sign == TipSign::Succeeded ? "star " : sign == TipSign::Failed ? "no star " : "tip ") + text);
  }
  void PlaySound(int32_t id) override { Note(Format("sound {0}", id)); }
  void CloseWindow(std::string_view name) override { Note("close " + std::string(name)); }
  void Note(const std::string& text) { Heard += text + "; "; }

  // What is heard after a reply; `result` 0 is success.
  template <class Reply>
  std::string After(uint32_t result = 0) {
    auto reply = MakeRef<Reply>();
    reply->Result->Ret = result;
    if constexpr (requires { reply->ItemGID; }) reply->ItemGID = 7;
    if constexpr (requires { reply->BootyList; }) reply->BootyList->AwardItemCnt = 2;
    Server.Reply(reply);
    return std::exchange(Heard, "");
  }

  ScriptedConnection Server;
  EquipNetMgr& Gear = EquipNetMgr::Instance();
  std::string Heard;
};

TEST_F(EquipNetTest, EachSuccessIsTold) {
  const int32_t stones[] = {5, 6};
  const uint32_t pieces[] = {7};
  Gear.EquipItemAllRedReq();
  EXPECT_EQ(After<net::CSEquipItemAllReadRes>(), "");
  Gear.ItemAutoComposeReq(stones);
  EXPECT_EQ(After<net::CSItemAutoComposeRes>(), "composed; rewards 2; ");
  Gear.WearEquipReq(7);
  EXPECT_EQ(After<net::CSWearEquipRes>(), "sound 215; close tip; ");
  Gear.OneKeyWearReq();
  auto worn = MakeRef<net::CSOneClickWearEquipRes>();
  Server.Reply(worn);
  EXPECT_EQ(std::exchange(Heard, ""), "sound 215; ");
  Gear.EquipReforgeReq(7);
  EXPECT_EQ(After<net::CSEquipReforgeRes>(), "reforged; ");
  Gear.EquipDecomposeReq(pieces);
  EXPECT_EQ(After<net::CSEquipDecomposeRes>(), "rewards 2; broken down; ");
  Gear.ItemDecomposeReq(3, 7);
  EXPECT_EQ(After<net::CSItemDecomposeRes>(), "broken down; rewards 2; ");
  Gear.EquipXiLianReq(7);
  EXPECT_EQ(After<net::CSEquipXilianRes>(), "wash 7; ");
  Gear.EquipDealXiLianReq(7, true);
  EXPECT_EQ(After<net::CSDealXilianResultRes>(), "sound 1001; close wash; ");
  Gear.GemSettingReq(7, 0x302, 9);
  EXPECT_EQ(Server.Last<net::CSEquipInlayReq>()->HoleID, 2u);
  EXPECT_EQ(After<net::CSEquipInlayRes>(), "close EquipSelectSettingGemUI; tip id:20400005; ");
  Gear.GemRmvRes(7, 1);
  EXPECT_EQ(After<net::CSEquipRemoveStoneRes>(), "");
  Gear.GemUpLevelReq(7, 1);
  EXPECT_EQ(After<net::CSEquipStoneComposeRes>(), "gear; ");
  Gear.GemInlayReq(301, 1, 2, 3);
  EXPECT_EQ(Server.Last<net::CSGemInlayReq>()->OrderID, 3u);
  EXPECT_EQ(After<net::CSGemInlayRes>(), "sound 216; inlaid; ");
  Gear.GemRollReq(301, 1, 2, 3);
  EXPECT_EQ(After<net::CSGemRollRes>(), "rolled 0; ");
  Gear.GemLockReq(true, 301, 1, 2, 3);
  EXPECT_EQ(After<net::CSGemLockRes>(), "locked; ");
}

TEST_F(EquipNetTest, OnlyAFailedLevelIsTold) {
  constexpr uint32_t kRefused = 5;
  const std::string kWhy = "tip Error msg not in textConf, id:5; ";
  Gear.RequestLevelUp(7, true);
  EXPECT_EQ(After<net::CSUpEquipLevelRes>(), "level 7 True; ");
  Gear.RequestLevelUp(7, false);
  EXPECT_EQ(After<net::CSUpEquipLevelRes>(kRefused), kWhy + "level 0 False; ");
  Gear.WearEquipReq(7);
  EXPECT_EQ(After<net::CSWearEquipRes>(kRefused), kWhy);
}

// The server tells the new piece before its answer or after it. A piece that isn't worn counts as one star.
TEST_F(EquipNetTest, AnAwakeningTellsWhetherItHasWorked) {
  const auto tellPiece = [](uint32_t stars, uint32_t wishes) {
    auto roleData = MakeRef<net::CSEquipData>();
    roleData->EquipCnt = 1;
    roleData->EquipList[0]->ItemGID = 7;
    roleData->EquipList[0]->ItemID = 101;
    roleData->EquipList[0]->ItemType = 2;
    roleData->EquipList[0]->Detail->EquipDetail = ProtoUtil::New<net::CSEquipDetail>();
    roleData->EquipList[0]->Detail->EquipDetail->StarLv = stars;
    roleData->EquipList[0]->Detail->EquipDetail->WishVal = wishes;
    CurPlayer()->EquipData->UpdateEquipData(roleData, false);
    GameEvent::Get<IActorLogicEvent>().OnMainPlayerEquipChange();
  };
  const std::string kStar = "star id:20720006; ", kNone = "no star id:20720018; ", kNews = "gear; ";
  struct {
    uint32_t Gid, OldStars, Stars, Wishes;
    std::string Tip;
  } cases[] = {{7, 3, 4, 0, kStar}, {7, 3, 3, 9, kNone}, {8, 0, 3, 5, kStar}, {8, 1, 3, 5, ""}};
  for (const auto& each : cases) {
    for (const bool isFirst : {true, false}) {
      tellPiece(3, 5);
      Gear.EquipWakeUpReq(each.Gid, false, 20);
      const Ref<net::CSPkg> asked = Server.Sent.back();
      Heard.clear();
      if (isFirst) tellPiece(each.Stars, each.Wishes);
      Server.Sent.push_back(asked);  // the piece has brought another request
      auto reply = MakeRef<net::CSEquipUpStarLvRes>();
      reply->ItemGID = each.Gid;
      reply->OldStarLv = each.OldStars;
      Server.Reply(reply);
      if (!isFirst) tellPiece(each.Stars, each.Wishes);
      EXPECT_EQ(Heard, isFirst ? kNews + each.Tip : each.Tip + kNews) << each.Gid << " " << each.OldStars;
    }
  }
}

TEST_F(EquipNetTest, WhatDoesntFitIsLeftOut) {
  std::vector<uint32_t> pieces(70);
  std::iota(pieces.begin(), pieces.end(), 1);
  Gear.EquipDecomposeReq(pieces);
  auto request = Server.Last<net::CSEquipDecomposeReq>();
  EXPECT_EQ(request->EquipCnt, 64);
  EXPECT_EQ(request->EquipList[63], 64u);
}
}  // namespace
