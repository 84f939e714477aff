// What one item tells of itself, and lists of rewards.
#include "game/player/items/item_info.h"

#include <gtest/gtest.h>

#include "base/console.h"
#include "base/format.h"
#include "config/rows/equip.h"
#include "config/rows/goods.h"
#include "config/rows/reward.h"
#include "config/tables/test_tables.h"
#include "game/net/proto_util.h"
#include "game/player/items/item_helper.h"
#include "game/player/items/new_item_save_data_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "proto/item.h"
#include "proto/result.h"

namespace {
using ResDef::BootyItemType;

struct ItemInfoTest : testing::Test {
  static void SetUpTestSuite() {
    console::SetPrinting(false);
    static TestTables tables;
    tables.Add<ResDef::GoodsConfig>("ItemID\tUseComposeNeedCnt\tGetWayID\n7\t3\t0 5 0 7\n8\t0\t0 0\n50\t0\t\n");
    tables.Add<ResDef::CurrencyTypeConfig>("CurrencyType\tBootyType\tItemId\n2\t2\t50\n");
    tables.Add<ResDef::EquipConfig>("ItemID\tType\tPinJie\n7\t1\t1\n3001\t1\t5\n3002\t1\t3\n");
    tables.Add<ResDef::EquipBootyConfig>("BootyID\tEquipID\tEquipQuality\n1\t3001\t5\n");
    std::string stars = "EquipType\tStarLv\n";
    for (int32_t star = 0; star <= 20; ++star) stars += Format("1\t{0}\n", star);
    tables.Add<ResDef::EquipUpStarLvConfig>(stars);
    tables.Add<ResDef::EquipStarLvSuitConfig>("SuitStarLv\tIcon\n8\tb\n4\ta\n12\tc\n16\td\n20\te\n");
    tables.Add<ResDef::GetGoodsWayConfig>(
        "WayId\tFuncID\tParameterList\n1\t3\t9 2\n2\t4\t8 1\n3\t4\t8 3\n4\t5\t6 1\n5\t6\t6 3\n");
    tables.Add<ResDef::GemBaseConfig>(
        "ItemID\tName\tDesc\tParamNum\tDescParam1\tDescParam2\n40\tRuby\t{0} and {1}\t2\t5\t0.5\n");
  }
};

TEST_F(ItemInfoTest, StarsWakeSuitsInFours) {
  struct {
    uint32_t Star, Last, Now, Next;
  } cases[] = {{10, 9, 10, 12}, {20, 19, 20, 24}, {3, 0, 0, 4}, {4, 0, 4, 8}, {0, 0, 0, 4}};
  for (auto& each : cases) {
    ItemInfo hat;
    hat.UpdateData(3001, 1, 1);
    hat.m_equipStarLv = each.Star;
    EXPECT_EQ(hat.EquipLastWakeUpStarLv(), each.Last) << each.Star;
    EXPECT_EQ(hat.EquipWakeUpStarLv(), each.Now) << each.Star;
    EXPECT_EQ(hat.EquipNextWakeUpStarLv(), each.Next) << each.Star;
  }
  ItemConfigMgr& tables = ItemTables();
  std::string icons;
  for (uint32_t star : {1, 4, 5, 12, 20}) icons += tables.GetEquipStarSuitIcon(star);
  EXPECT_EQ(icons, "aabce");
  EXPECT_EQ(tables.GetEquipStarSuitIcon(21), "common_star_wuse");
}

TEST_F(ItemInfoTest, RewardsBecomeItems) {
  ItemInfo fixed, gold;
  fixed.UpdateData(BootyItemType::BOOTY_ITEM_TYPE_FIX_ATTR_EQUIP, 1, 1, {});
  EXPECT_EQ(fixed.ItemID(), 3001u);
  EXPECT_EQ(fixed.EquipQuality(), 5);
  EXPECT_EQ(fixed.EquipPinJie(), 5);
  gold.UpdateData(BootyItemType::BOOTY_ITEM_TYPE_GOLD, 0, 300, {});
  EXPECT_EQ(gold.ItemID(), 50u);
}

TEST_F(ItemInfoTest, TheFirstTableThatKnowsAnIdDecides) {
  EXPECT_EQ(ItemConfigDataMgr::GetItemConfig(7)->ItemType, net::ItemType::ITEM_GOODS);
  EXPECT_EQ(ItemConfigDataMgr::GetItemConfig(40)->Desc(), "Ruby");
  EXPECT_FALSE(ItemConfigDataMgr::GetItemConfig(999));
  EXPECT_EQ(ItemTables().GetGemBaseConfigDesc(40), "5 and 0.5");
}

TEST_F(ItemInfoTest, ANewItemIsAnnouncedOnceIfTheServerSaysSoToo) {
  for (bool isNew : {false, true}) {
    ItemInfo hat;
    hat.UpdateData(3001, 1, 1);
    hat.m_itemGID = 5;
    hat.m_isNewGoods = isNew;
    NewItemSaveDataMgr::Instance().AddTemp(5);
    EXPECT_EQ(hat.CheckIsNew(), isNew);
    EXPECT_FALSE(hat.CheckIsNew());
  }
}

TEST_F(ItemInfoTest, UsesTakeSeveralPieces) {
  for (auto [id, uses, pieces] : {std::tuple{7u, 3u, 3u}, {8u, 10u, 0u}}) {
    auto item = MakeRef<ItemInfo>();
    item->UpdateData(id, 0, 10);
    uint32_t multiple = 9;
    EXPECT_EQ(ItemHelper::GetItemCanUseCount(item, multiple), uses);
    EXPECT_EQ(multiple, pieces);
  }
}

TEST_F(ItemInfoTest, EqualRewardsAreOne) {
  auto list = ProtoUtil::New<net::CSBootyAwardList>();
  auto add = [&](int32_t type, int32_t id, int32_t count, std::array<int32_t, 3> param) {
    net::CSBootyAwardItem& item = *list->AwardItem[list->AwardItemCnt++];
    item.AwardItemType = type;
    item.AwardItemID = id;
    item.AwardItemCnt = count;
    for (size_t i = 0; i < param.size(); ++i) item.AwardItemParam[i] = param[i];
  };
  add(2, 0, 100, {});
  add(2, 50, 50, {});
  add(1, 7, 2, {1, 2, 3});
  add(1, 7, 1, {12, 3, 0});
  auto merged = ItemHelper::MergeBootyList(list);
  std::string counts;
  for (int32_t i = 0; i < merged->AwardItemCnt; ++i) counts += Format("{0} ", merged->AwardItem[i]->AwardItemCnt);
  EXPECT_EQ(counts, "150 2 1 ");
  EXPECT_EQ(list->AwardItem[0]->AwardItemCnt, 100);
}
TEST_F(ItemInfoTest, MoreKindsThanAListHoldsAreLeftOut) {
  auto many = ProtoUtil::New<net::CSBootyAwardList>(), more = ProtoUtil::New<net::CSBootyAwardList>();
  for (int32_t i = 0; i < many->AwardItem.Max(); ++i) ItemHelper::Add(*many, 1, 100 + i, 1);
  ItemHelper::Add(*more, 1, 99, 1);
  ItemHelper::Add(*more, 1, 100, 1);
  auto merged = ItemHelper::MergeTwoBootyList(many, more);
  EXPECT_EQ(merged->AwardItemCnt, merged->AwardItem.Max());
  EXPECT_EQ(merged->AwardItem[0]->AwardItemCnt, 2);
}

TEST_F(ItemInfoTest, WaysAreFoundByWhereTheyLead) {
  ItemConfigMgr& tables = ItemTables();
  auto way = [&](std::vector<uint32_t> to, bool forCheck) {
    auto found = tables.GetGetGoodsWayConfigByParam(to, forCheck);
    return found ? found->WayId : 0;
  };
  EXPECT_EQ(way({9, 2}, false), 1u);
  EXPECT_EQ(way({9}, false), 0u);
  EXPECT_EQ(way({8, 2}, true), 2u);  // another page of the same function
  EXPECT_EQ(way({8, 2}, false), 0u);
  EXPECT_EQ(way({6, 2}, true), 0u);  // two functions
  EXPECT_EQ(way({}, true), 0u);
  List<uint32_t> ways;
  EXPECT_TRUE(tables.TryGetJumpID(7, ways));
  EXPECT_EQ(ways, (List<uint32_t>{5, 7}));
  EXPECT_FALSE(tables.TryGetJumpID(8, ways));
  EXPECT_TRUE(ways.empty());
}
}  // namespace
