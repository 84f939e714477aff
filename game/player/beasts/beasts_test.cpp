/*
 * Drives the beasts' data and requests through a scripted server and checks what the player sees
 * of them. Tell sends a notice that travels through ShengWuNetMgr into ShengWuDataMgr, while Give
 * puts items straight into the bag without any notice. The fixture stands in for the UI and
 * records the window that was opened last. Table rows are shared by all the tests; player and
 * beasts start anew in each.
 */
#include <gtest/gtest.h>

#include "base/console.h"
#include "base/format.h"
#include "config/rows/divine_beast.h"
#include "config/rows/goods.h"
#include "config/tables/test_tables.h"
#include "core/service/upcalls.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/proto_util.h"
#include "game/net/scripted_connection.h"
#include "game/player/beasts/sheng_wu_data_mgr.h"
#include "game/player/beasts/sheng_wu_net_mgr.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/player/items/equip_data.h"
#include "game/player/plants/plant_attr_sources.h"
#include "game/tables/sheng_wu_config_mgr.h"
#include "proto/attribute.h"
#include "proto/guide.h"
#include "proto/item.h"
#include "proto/sheng_wu.h"

namespace {
// These are the ids of the rows below. The fox has quality 3, the other two have 5, and the secret
// one has TuJianShow 2, which keeps it out of the handbook.
constexpr int32_t kFox = 1, kLion = 2, kSecretBeast = 3;

struct BeastsTest : testing::Test, IUiUpcalls {
  static void SetUpTestSuite() {
    // Static, so that the rows outlive this function and serve every test of the suite.
    static TestTables tables;
    tables.Add<ResDef::GoodsConfig>("ItemID\n900\n901\n");
    tables.Add<ResDef::ShengWuBaseConfig>(
        "ItemID\tQuality\tRefineSchemeID\tTuJianShow\tInitLevel\tInitStar\n1\t3\t1\t0\t1\t1\n2\t5\t1\t0\t1\t1\n3\t"
        "5\t1\t2\t1\t1\n");
    // A fox with one star stops at level 2.
    tables.Add<ResDef::ShengWuUpLevelLimitConfig>("Quality\tStar\tLevelLimit\n3\t1\t2\n5\t1\t3\n5\t2\t9\n");
    tables.Add<ResDef::ShengWuUpLevelConfig>(
        "ShengQuality\tShengWuLevel\tCostItemArr\n3\t1\t900,3\n3\t2\t900,3\n");
    tables.Add<ResDef::ShengWuUpStarConfig>("ShengWuID\tShengWuStar\tCostChipNum\n1\t1\t10\n1\t2\t10\n");
    tables.Add<ResDef::ShengWuRefineConfig>(
        "RefineSchemeID\tRefineLevel\tNeedItemID\tNeedItemCnt\tRefineItemList\tRefineAttr\n1\t0\t901\t1\t900,1,"
        "1\t1,1,5,10\n1\t1\t901\t1\t900,1,1\t1,1,15,10\n");
    tables.Add<ResDef::ShengWuResonanceConfig>("ResonanceLevel\tRefineTotalLevel\n0\t0\n1\t3\n");
  }
  void SetUp() override {
    console::SetPrinting(false);
    BaseClsTemplate<IUiUpcalls>::RegistImp(this);
    SetCurPlayer(MakeRef<PlayerData>());
    // The manager is a singleton, so beasts of the test before would still be in it.
    Beasts.OnRoleLogout();
    ShengWuNetMgr::Instance().Init();
  }
  bool ShowWindow(std::string_view name, bool, const std::vector<int32_t>& numbers) override {
    // Each window replaces the one before, and its numbers follow the name, as in
    // "ShengWuBreakSuccessUI 1 2".
    Opened = name;
    for (int32_t number : numbers) Opened += Format(" {0}", number);
    return true;
  }
  void Tell(int32_t id, int32_t level, int32_t refine = 0, float refined = 0, int32_t chips = 0) {
    auto notify = ProtoUtil::New<net::CSNotifyShengWuData>();
    notify->ShengWuCnt = 1;
    net::CSShengWuEntry& beast = *notify->ShengWuList[0];
    beast.ShengWuID = id;
    beast.Level = level;
    // IsActive of the entry means that he has greeted the beast, so none told here waits for that
    // and CanActive stays false.
    beast.StarLv = beast.IsActive = 1;
    beast.SmeltLevel = refine;
    beast.ChipNum = chips;
    beast.SmeltAttrData->AttrItemNum = 1;
    beast.SmeltAttrData->AttrItem[0]->AttrID = 1;
    beast.SmeltAttrData->AttrItem[0]->Value = refined;
    Server.Receive(notify);
  }
  static void Give(uint32_t item, uint32_t count) {
    auto bag = ProtoUtil::New<net::CSBagData>();
    bag->ItemCnt = 1;
    // The item's id serves as its GID too.
    bag->ItemData[0]->ItemGID = bag->ItemData[0]->ItemID = item;
    bag->ItemData[0]->StackCnt = count;
    bag->ItemData[0]->ItemType = 1;
    CurPlayer()->EquipData->UpdateBagItemData(*bag);
  }
  ScriptedConnection Server;
  ShengWuDataMgr& Beasts = ShengWuDataMgr::Instance();
  std::string Opened;
};

TEST_F(BeastsTest, TheHandbookHasThoseHeLacksToo) {
  Tell(kLion, 4);
  Tell(kSecretBeast, 1);
  std::string listed;
  for (const auto& beast : Beasts.GetAllShengWuDataContainNoActive()) {
    listed += Format("{0}{1} ", beast->ShengWuID, beast->IsActive ? "!" : "");
  }
  // The order is that of the table, not of the notices. "!" marks those he owns.
  EXPECT_EQ(listed, "1 2! ");
  EXPECT_EQ(Beasts.GetCollectCount(), 2) << "the secret one counts once he has it";
  EXPECT_EQ(Beasts.GetTotalCount(), 2);
  // The lion and the secret beast are both of quality 5. Only owned ones are searched, so the fox
  // would be missing whatever its quality.
  EXPECT_EQ(Beasts.GetAllShengWuDataByQuilityRange(4).Count(), 2);
  EXPECT_FALSE(Beasts.GetShengWuDataContainNoActive(kFox)->CanActive());
  EXPECT_FALSE(Beasts.GetShengWuDataContainNoActive(99));
}

TEST_F(BeastsTest, WhatCanBeDoneWithOne) {
  // Star 1 costs 10 chips and he has 9; level 1 costs three of item 900 and he has none.
  Tell(kFox, 1, 0, 0, 9);
  const ShengWuData& fox = *Beasts.GetShengWuData(kFox);
  EXPECT_FALSE(fox.CanUpLevel() || fox.CanUpStar() || fox.HasRedPoint());
  Give(900, 3);
  EXPECT_TRUE(fox.CanUpLevel() && fox.CanRefineUpLv());
  // Level 2 is the limit for one star, the tenth chip pays for the next star, and 10 refined fills
  // the attribute of refine level 0.
  Tell(kFox, 2, 0, 10, 10);
  EXPECT_FALSE(fox.CanUpLevel()) << "it needs another star";
  EXPECT_TRUE(fox.CanUpStar());
  EXPECT_FALSE(fox.CanRefineUpLv()) << "all is refined";
  // The breakthrough from refine level 0 costs one of item 901, which he lacks.
  EXPECT_FALSE(fox.CanRefineTuPo());
  Give(901, 1);
  // CanRefineTuPo returns what the last Update worked out, and Give doesn't cause one.
  EXPECT_FALSE(fox.CanRefineTuPo()) << "the next notice tells it";
  Tell(kFox, 2, 0, 10, 10);
  EXPECT_TRUE(fox.CanRefineTuPo());
  Tell(kFox, 2, 1, 10);
  EXPECT_FALSE(fox.CanRefineTuPo()) << "there is no higher level";
  // Resonance level 1 asks for 3 refine levels in total, which the fox now has alone. That no row
  // exists for refine level 3 doesn't matter to the sum.
  Tell(kFox, 2, 3);
  EXPECT_TRUE(Beasts.CanResonan());
}

TEST_F(BeastsTest, AnUnclaimedEntryOfTheHandbookIsNews) {
  FuncOpenMgr::Instance().Init();
  Tell(kFox, 1);
  // This asks only about the beasts; HasRedPoint below also asks whether the function is open.
  EXPECT_TRUE(Beasts.HasTuJianRedPoint());
  EXPECT_FALSE(Beasts.HasRedPoint()) << "the function is closed";
  Features().HasClaimedBeast = [](int32_t id) { return id == kFox; };
  EXPECT_FALSE(Beasts.HasTuJianRedPoint());
}

TEST_F(BeastsTest, ABreakthroughIsCelebratedOnceItIsGranted) {
  auto reply = MakeRef<net::CSShengwuUpLevelRes>();
  ShengWuNetMgr::Instance().ShengWuUpLevelReq(kFox, 9, true, 3);
  // Any reply but 0 in Ret counts as a failure here, so the request's callback must not run and no
  // window opens.
  reply->Result->Ret = 1;
  Server.Reply(reply);
  EXPECT_EQ(Opened, "");
  reply->Result->Ret = 0;
  // A request is answered once, so the second reply needs a request of its own.
  ShengWuNetMgr::Instance().ShengWuUpLevelReq(kFox, 9, true, 3);
  Server.Reply(reply);
  EXPECT_EQ(Opened, "ShengWuBreakSuccessUI 9 3 1");
  ShengWuNetMgr::Instance().ShengWuRefineTuPoReq(kFox, 2);
  Server.Reply(MakeRef<net::CSShengWuSmeltTuPoRes>());
  // The refine window gets the beast first and then its old level, unlike the level window above.
  EXPECT_EQ(Opened, "ShengWuBreakSuccessUI 1 2");
}
}  // namespace
