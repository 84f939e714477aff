/*
 * Checks what chapters give, and whether the item tables tell the truth about it. One test wins
 * the same chapter twice and compares the rewards of both victories. The other gathers which items
 * name each way to get them, then holds that against what shops sell, chests may contain and
 * chapters bring. It reads the tables directly for chests, but asks the server for shops and for a
 * played chapter.
 */
#include "config/rows/goods.h"
#include "config/rows/reward.h"
#include "game/tables/booty_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "proto/chapter_result.h"
#include "proto/chapter_run.h"
#include "proto/item.h"
#include "proto/shop.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/modes.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, OnlyTheFirstVictoryIsRewardedTwice) {
  for (bool isFirst : {true, false}) {
    ASSERT_EQ(Start(1), 0);
    for (int32_t stage = 1; stage <= 3; ++stage) {
      // The first stage opens with the chapter itself; only the later ones have to be asked for.
      if (stage > 1) Send(MakeRef<net::CSLevelOpenNextStageReq>());
      ASSERT_EQ(End(true), 0);
    }
    const auto result = Last<net::CSNotifyFinChapter>();
    EXPECT_EQ(result->IsFirstPass != 0, isFirst);
    EXPECT_EQ(result->FirstBootyAwardList->AwardItemCnt > 0, isFirst);
  }
}

// The button "Where do I get this" leads to the chapters and the shops for just what they have, and names a chest
// only for what may lie in it.
TEST_F(PagesTest, TheWaysToItemsLeadToWhereTheyAre) {
  using Items = std::set<uint32_t>;
  // Turned round from the tables: for each way, the items that claim to come from it.
  std::map<uint32_t, Items> told;
  for (const auto& item : ItemTables().GetGoodsAllConfigs()) {
    for (uint32_t way : item->GetWayID) told[way].insert(item->ItemID);
  }

  struct Place {
    uint32_t Way, Is;
  };
  constexpr Place kShops[] = {{2, 1}, {55, 10}, {56, 11}};
  for (auto [way, shop] : kShops) {
    const auto request = MakeRef<net::CSGetShopItemReq>();
    request->ShopType = static_cast<uint8_t>(shop);
    Send(request);
    const auto sold = Last<net::CSGetShopItemRes>();
    Items items;
    for (int32_t i = 0; i < sold->ShopItemCount; ++i) {
      items.insert(static_cast<uint32_t>(sold->ShopItemList[static_cast<size_t>(i)]->BootyItem->AwardItemID));
    }
    // Equal in both directions: an item sold without naming the shop fails just as one that names
    // it and isn't sold.
    EXPECT_EQ(told[way], items) << "shop " << shop;
  }

  constexpr Place kChests[] = {{5, 3003}, {6, 3001}, {7, 3004}, {8, 3002}, {10, 3005}};
  constexpr uint32_t kFirstThing = 2000;  // lower numbers stand for currencies
  for (auto [way, rewards] : kChests) {
    Items held;
    for (const auto& row : BootyConfigMgr::Instance().GetBootyConfigByBootyID(rewards)) {
      if (row->ItemType == int32_t{kItem}) held.insert(static_cast<uint32_t>(row->ItemID));
    }
    // Only one direction here: a chest may hold more than the items that name it, but not less.
    for (uint32_t item : told[way]) EXPECT_TRUE(item < kFirstThing || held.contains(item)) << way << ' ' << item;
  }

  // What only the first victory brings is there no more for whoever needs it later.
  constexpr Place kResLevels[] = {{9, 3201}, {301, 3101}};
  for (auto [way, first] : kResLevels) {
    const auto rewards = MakeRef<net::CSBootyAwardList>();
    // Each way stands for three chapters in a row, so 3201 covers 3201 to 3203, and an item may
    // come from whichever of them.
    for (int32_t i = 0; i < 3; ++i) AddChapterRewards(*rewards, static_cast<int32_t>(first) + i);
    Items held;
    for (int32_t i = 0; i < rewards->AwardItemCnt; ++i)
      held.insert(static_cast<uint32_t>(rewards->AwardItem[static_cast<size_t>(i)]->AwardItemID));
    for (uint32_t item : told[way]) EXPECT_TRUE(held.contains(item)) << way << ' ' << item;
  }

  constexpr uint32_t kChapters = 1;
  Items won;
  ASSERT_EQ(Start(1), 0);
  // A lost run brings no first victory, so its rewards are those that can be had again and again.
  ASSERT_EQ(End(false), 0);
  const auto rewards = Last<net::CSNotifyFinChapter>()->BootyAwardList;
  for (int32_t i = 0; i < rewards->AwardItemCnt; ++i) {
    const auto reward = rewards->AwardItem[static_cast<size_t>(i)];
    // Currencies are left out, since the comparison below is of items alone.
    if (reward->AwardItemType == int32_t{kItem}) won.insert(static_cast<uint32_t>(reward->AwardItemID));
  }
  EXPECT_EQ(told[kChapters], won);
}
}  // namespace
}  // namespace stand_in
