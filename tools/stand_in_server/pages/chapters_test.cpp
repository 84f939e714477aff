#include "config/rows/goods.h"
#include "game/tables/item_config_mgr.h"
#include "proto/chapter_result.h"
#include "proto/chapter_run.h"
#include "proto/item.h"
#include "proto/shop.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, OnlyTheFirstVictoryIsRewardedTwice) {
  for (bool isFirst : {true, false}) {
    ASSERT_EQ(Start(1), 0);
    for (int32_t stage = 1; stage <= 3; ++stage) {
      if (stage > 1) Send(MakeRef<net::CSLevelOpenNextStageReq>());
      ASSERT_EQ(End(true), 0);
    }
    const auto result = Last<net::CSNotifyFinChapter>();
    EXPECT_EQ(result->IsFirstPass != 0, isFirst);
    EXPECT_EQ(result->FirstBootyAwardList->AwardItemCnt > 0, isFirst);
  }
}

// The button "Where do I get this" leads to the chapters and the shop for just what they have.
TEST_F(PagesTest, TheWaysToItemsLeadToWhereTheyAre) {
  using Items = std::set<uint32_t>;
  constexpr uint32_t kChapters = 1, kShop = 2;
  std::map<uint32_t, Items> told;
  for (const auto& item : ItemConfigMgr::Instance().GetGoodsAllConfigs()) {
    for (uint32_t way : item->GetWayID) told[way].insert(item->ItemID);
  }

  Items sold;
  const auto request = MakeRef<net::CSGetShopItemReq>();
  request->ShopType = 1;
  Send(request);
  const auto shop = Last<net::CSGetShopItemRes>();
  for (int32_t i = 0; i < shop->ShopItemCount; ++i) {
    sold.insert(static_cast<uint32_t>(shop->ShopItemList[static_cast<size_t>(i)]->BootyItem->AwardItemID));
  }
  EXPECT_EQ(told[kShop], sold);

  Items won;
  ASSERT_EQ(Start(1), 0);
  ASSERT_EQ(End(false), 0);
  const auto rewards = Last<net::CSNotifyFinChapter>()->BootyAwardList;
  for (int32_t i = 0; i < rewards->AwardItemCnt; ++i) {
    const auto reward = rewards->AwardItem[static_cast<size_t>(i)];
    if (reward->AwardItemType == int32_t{kItem}) won.insert(static_cast<uint32_t>(reward->AwardItemID));
  }
  EXPECT_EQ(told[kChapters], won);
}
}  // namespace
}  // namespace stand_in
