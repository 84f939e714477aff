/*
 * Checks BianShenData and BianShenInfo against small hand-written tables. The tables are filled
 * once for the suite, while SetUp gives every test a new player who owns nothing. Tell and Give
 * then play the server: they build a notification or a bag and pass it straight to the player's
 * data. Only the refining test goes through a connection, because the opening of that function has
 * to be heard by FuncOpenMgr.
 */
#include <gtest/gtest.h>

#include "base/console.h"
#include "config/rows/attribute.h"
#include "config/rows/goods.h"
#include "config/rows/transformation.h"
#include "config/tables/test_tables.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/proto_util.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/transformations/bian_shen_data.h"
#include "game/tables/bian_shen_config_mgr.h"
#include "proto/attribute.h"
#include "proto/guide.h"
#include "proto/item.h"
#include "proto/transformation.h"

namespace {
constexpr uint32_t kBear = 1, kSecretShape = 3;
constexpr uint32_t kFeather = 900, kDust = 901;

struct Transformations : testing::Test {
  static void SetUpTestSuite() {
    // Static, as the rows must outlast this function: the tests read them after it has returned.
    static TestTables tables;
    tables.Add<ResDef::GoodsConfig>("ItemID\n900\n901\n");
    tables.Add<ResDef::AttrDataConfig>("AttrID\tFightValWeight\n1\t2\n2\t0.1\n");
    // The three differ in ShowType: 0 is seen from the start, 1 once its activation items are in
    // the bag, here two of item 900, and 2 not even when owned.
    tables.Add<ResDef::BianShenBaseConfig>(
        "BianShenType\tShowType\tMagicType\tActivateItemID\tActivateItemCnt\n1\t0\t1\t900\t2\n2\t1\t4\t900\t2\n3\t"
        "2\t4\t900\t1\n");
    tables.Add<ResDef::BianShenLevelConfig>(
        "BianShenType\tBianShenLevel\tNeedItemID\tNeedItemCnt\tAttrList\n1\t1\t901\t5\t1,1,10 2,1,"
        "100\n1\t2\t901\t8\t1,1,20\n");
    // StarNum differs for each of the three (3, 4 and 9), so a sum of stars tells which of them
    // were counted.
    tables.Add<ResDef::BianShenUpStarLvConfig>(
        "BianShenType\tStarLv\tCollectType\tStarNum\tAttrList\n1\t1\t1\t3\t1,1,5\n2\t1\t1\t4\t\n3\t1\t1\t9\t\n");
    tables.Add<ResDef::BianShenSmeltConfig>(
        "BianShenType\tSmeltLevel\tNeedBianShenLevel\tNeedItemID\tNeedItemCnt\tSmeltItemList.0."
        "ItemID\tSmeltItemList.0.ItemCnt\t"
        "SmeltAttr.0.DataType\tSmeltAttr.0.Value\tSmeltAttr.0.MaxValue\n1\t1\t2\t900\t1\t901\t2\t1\t10."
        "5\t13\n1\t2\t3\t900\t1\t901\t2\t1\t10\t20\n");
    // The rows are out of order on purpose: the last test expects them sorted by collection and by
    // step.
    tables.Add<ResDef::BianShenCollectConfig>("CollectType\tSortID\n2\t1\n1\t2\n1\t1\n");
  }
  void SetUp() override {
    console::SetPrinting(false);
    // The new player comes first, since All must point to his data and not to that of the test
    // before.
    SetCurPlayer(MakeRef<PlayerData>());
    All = CurPlayer()->BianShenData;
  }
  // One entry per message, always with star 1 and refine level 1. `refined` is what was added to
  // attribute 1, the only one that the refining rows name.
  void Tell(uint32_t type, uint32_t level, float refined) {
    auto notify = ProtoUtil::New<net::CSNotifyBianShenData>();
    notify->BianShenCount = 1;
    net::CSBianShenEntry& entry = *notify->BianShenList[0];
    entry.BianShenType = type;
    entry.Level = level;
    entry.StarLevel = 1;
    entry.SmeltLevel = 1;
    entry.SmeltAttrData->AttrItemNum = 1;
    entry.SmeltAttrData->AttrItem[0]->AttrID = 1;
    entry.SmeltAttrData->AttrItem[0]->Value = refined;
    All->UpdateBianShenData(notify);
  }
  static void Give(uint32_t item, uint32_t count) {
    auto bag = ProtoUtil::New<net::CSBagData>();
    bag->ItemCnt = 1;
    // The item number serves as ItemGID as well, which gives feathers and dust different ones.
    bag->ItemData[0]->ItemGID = bag->ItemData[0]->ItemID = item;
    bag->ItemData[0]->StackCnt = count;
    bag->ItemData[0]->ItemType = 1;
    CurPlayer()->EquipData->UpdateBagItemData(*bag);
  }
  static std::string Types(const BianShenData::Infos& infos) {
    std::string types;
    for (const auto& info : infos) types += std::to_string(info->BianShenType) + " ";
    return types;
  }
  Ref<BianShenData> All;
};

TEST_F(Transformations, SomeAreSeenOnceTheyCanBeHadAndOthersNever) {
  EXPECT_EQ(Types(All->GetBianShenShowInfos()), "1 ");
  Give(kFeather, 2);
  EXPECT_EQ(Types(All->GetBianShenShowInfos()), "1 2 ");
  // Type 3 is told alone and then type 1 alone, yet both are owned afterwards: a message leaves
  // those that it does not name as they were.
  Tell(kSecretShape, 1, 0);
  Tell(kBear, 1, 0);
  EXPECT_EQ(Types(All->GetBianShenShowInfos()), "1 2 ");
  EXPECT_EQ(Types(All->GetBianShenActiveInfos()), "1 3 ");
  EXPECT_EQ(Types(All->GetBianShenActiveInfos(4)), "3 ");
  // Type 1 gives 3 stars. The 4 of type 2 are missing as it is not owned, the 9 of type 3 as it is
  // hidden.
  EXPECT_EQ(All->GetCollectStarLevel(1), 3u) << "only what he owns and may see";
}

TEST_F(Transformations, ItsStrengthCountsLevelStarAndWhatWasRefined) {
  Tell(kBear, 1, 3);
  // Weights are 2 for attribute 1 and 0.1 for attribute 2: 20 + 10 from the level, 10 from the
  // star, 26 from refining, 66 together. The row's 10.5 and the refined 3 would make 13.5, but 13
  // is expected, which is the row's MaxValue.
  EXPECT_EQ(All->GetBianShenInfo(kBear)->GetFight(), 2 * 10 + 0.1f * 100 + 2 * 5 + 2 * 13);
  EXPECT_FALSE(All->GetBianShenInfo(kBear)->IsMaxLv());
  Tell(kBear, 2, 3);
  EXPECT_TRUE(All->GetBianShenInfo(kBear)->IsMaxLv());
  // At the last level the price is still that of the present level's row, 8, and not zero.
  EXPECT_EQ(All->GetBianShenInfo(kBear)->ActiveOrLvUpItem().Count, 8u);
}

TEST_F(Transformations, AFullyRefinedOneNeedsItsNextRefineLevel) {
  ScriptedConnection server;
  // The connection must stand and Init must have run before server.Receive below, or nobody would
  // hear that refining is open.
  FuncOpenMgr::Instance().Init();
  Give(kDust, 2);
  Tell(kBear, 1, 1);
  // Not fetched again after level 2 is told: the update has to reach this same object for the new
  // level to show in it.
  Ref<BianShenInfo> bear = All->GetBianShenInfo(kBear);
  EXPECT_FALSE(BianShenData::CheckBianShenCanSmelt(*bear, false)) << "nobody may refine yet";
  auto open = ProtoUtil::New<net::CSGuideFuncOpenedRes>();
  open->FuncOpenedCnt = 1;
  open->FuncOpenedList[0] = static_cast<uint32_t>(ResDef::FuncType::FUNC_TYPE_BIANSHEN_SMELT);
  server.Receive(open);
  EXPECT_TRUE(BianShenData::CheckBianShenCanSmelt(*bear, false));
  // One refining takes 2 dust, so five take 10, and he has 2.
  EXPECT_FALSE(BianShenData::CheckBianShenCanSmelt(*bear, true));
  // Refine level 1 asks for one feather and transformation level 2 in its row; this line and the
  // next provide them.
  Give(kFeather, 1);
  Tell(kBear, 2, 1);
  EXPECT_TRUE(BianShenData::CheckBianShenCanSmeltTuPo(*bear));
}

TEST_F(Transformations, ALaterPlanOfTheSameNumberCounts) {
  auto notify = MakeRef<net::CSNotifyBianShenFightData>();
  notify->BianShenWearSchemeCnt = 2;
  // Both line-ups have number 1; the first holds type 1, the second type 2. The result {2} shows
  // that the later replaces the earlier and is not added to it.
  for (uint32_t i = 0; i < 2; ++i) {
    notify->BianShenWearSchemeList[i]->BianShenWearSchemeID = 1;
    notify->BianShenWearSchemeList[i]->WearSchemeSlotCnt = 1;
    notify->BianShenWearSchemeList[i]->WearSchemeSlotList[0]->BianShenType = 1 + i;
  }
  All->UpdateBianShenFightData(notify);
  EXPECT_EQ(All->GetDefaultFightPlanData(), List<uint32_t>{2});
  EXPECT_TRUE(All->GetFightPlanData(7).empty());
}

TEST_F(Transformations, CollectionsAndTheirStepsComeInOrder) {
  EXPECT_EQ(BianShenTables().GetAllBianShenCollectType(), (List<uint32_t>{1, 2}));
  EXPECT_EQ(BianShenTables().GetBianShenCollectConfigList(1)[0]->SortID, 1);
}
}  // namespace
