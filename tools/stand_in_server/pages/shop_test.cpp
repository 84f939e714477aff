#include "proto/shop.h"
#include "proto/advert.h"
#include "proto/limited_gift.h"
#include "proto/login.h"
#include "proto/plant_box_config.h"
#include "proto/role.h"
#include "proto/role_data.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, StaminaCanBeBoughtAgain) {
  const auto bought = [&] { return Last<net::CSNotifyRoleDataDirty>()->RoleData->BaseData->DailyBuyStmaCount; };
  Say("addmoney 3 1000");
  Send(MakeRef<net::CSBuyStmaReq>());
  ASSERT_EQ(bought(), 1);
  Server.Command("nextday");
  Wait(1);
  EXPECT_EQ(bought(), 0);
}

TEST_F(PagesTest, StaminaIsSavedWhileThereIsNoRoomForIt) {
  const int32_t before = Last<net::CSNotifyStmaSaveData>()->SaveCnt;
  Say("addmoney 1 100");
  Wait(1);
  Say("settime 2026-12-16 23:00:00");  // a portion takes five hours
  Wait(2);
  EXPECT_EQ(Last<net::CSNotifyStmaSaveData>()->SaveCnt, before + 2);
}

TEST_F(PagesTest, WhatIsLimitedForAWeekComesBackOnMonday) {
  const auto bought = [&](uint8_t shop) {
    const auto request = MakeRef<net::CSGetShopItemReq>();
    request->ShopType = shop;
    Send(request);
    return Last<net::CSGetShopItemRes>()->ShopItemList[0]->BuyCount;
  };
  Say("settime 2026-12-23 12:00:00");  // a Wednesday
  Say("addmoney 22 1000");
  Say("addmoney 20 2000");
  for (int32_t goods : {101, 1401, 1101}) {
    const auto request = MakeRef<net::CSBuyShopItemReq>();
    request->ShopID = goods;
    request->BuyNum = 1;
    ASSERT_EQ(Ask<net::CSBuyShopItemRes>(request), 0);
  }
  Say("settime 2026-12-27 12:00:00");
  Wait(1);
  EXPECT_EQ(bought(1), 0);
  EXPECT_EQ(bought(14), 1);
  Say("settime 2026-12-28 12:00:00");
  Wait(1);
  EXPECT_EQ(bought(14), 0);
  EXPECT_EQ(bought(11), 1) << "he has this decoration for good";
}

TEST_F(PagesTest, ANewDayBeforeMondayLeavesWeeklyShopsAsTheyAre) {
  constexpr uint8_t kEndless = 15;
  const auto first = [&] {
    const auto request = MakeRef<net::CSGetShopItemReq>();
    request->ShopType = kEndless;
    Send(request);
    return Last<net::CSGetShopItemRes>()->ShopItemList[0];
  };
  const uint32_t usual = first()->ShopID;
  Say("watchad 59");
  const uint32_t goods = first()->ShopID;
  ASSERT_NE(goods, usual) << "the advert brings others";
  const auto buy = MakeRef<net::CSBuyShopItemReq>();
  buy->ShopID = static_cast<int32_t>(goods);
  buy->BuyNum = 1;
  Say("addmoney 24 1000");
  ASSERT_EQ(Ask<net::CSBuyShopItemRes>(buy), 0);
  Server.Command("nextday");
  Wait(1);
  EXPECT_EQ(first()->ShopID, goods) << "these are for the whole week";
  EXPECT_EQ(first()->BuyCount, 1);
}

// Whoever has no ticket draws for diamonds.
TEST_F(PagesTest, NoTicketCostsMoreThanADrawWithoutOne) {
  constexpr int32_t kSealedTicket = 3004, kTicketForNewPlants = 3802;  // the second one lies in the first
  constexpr uint8_t kDailyGoods = 1;
  std::map<int32_t, int32_t> draws;
  const auto boxes = Last<net::CSNotifyBuyBoxConfig>();
  for (size_t i = 0; i < static_cast<size_t>(boxes->BoxCnt); ++i)
    draws[boxes->BoxList[i]->CostItemID] = boxes->BoxList[i]->CostMoneyCnt;
  ASSERT_GT(draws[kTicketForNewPlants], 0);
  draws[kSealedTicket] = draws[kTicketForNewPlants];
  int32_t sold = 0;
  const auto check = [&](const net::CSBootyAwardItem& ticket, int32_t currency, int32_t price) {
    if (currency != static_cast<int32_t>(kDiamonds) || !draws.contains(ticket.AwardItemID)) return;
    ++sold;
    EXPECT_LE(price, draws[ticket.AwardItemID] * ticket.AwardItemCnt) << ticket.AwardItemID;
  };
  for (const char* line : {"turn 3", "watchad 7"}) {  // new plants with their gifts; then other goods
    Say(line);
    const auto request = MakeRef<net::CSGetShopItemReq>();
    request->ShopType = kDailyGoods;
    Send(request);
    const auto shop = Last<net::CSGetShopItemRes>();
    for (size_t i = 0; i < static_cast<size_t>(shop->ShopItemCount); ++i)
      check(*shop->ShopItemList[i]->BootyItem, shop->ShopItemList[i]->CurrencyType,
            shop->ShopItemList[i]->CurrencyNum);
  }
  for (const Packet& packet : Told) {
    if (packet.Cmd != net::CSNotifyLevelLimitGiftCfg::kCommand) continue;
    const auto gifts = Unpacked<net::CSNotifyLevelLimitGiftCfg>(packet);
    for (size_t i = 0; i < static_cast<size_t>(gifts->GiftCnt); ++i) {
      const net::CSLevelLimitGiftCfgEntry& gift = *gifts->GiftDataList[i];
      if (gift.BootyAwardList->AwardItemCnt == 1)
        check(*gift.BootyAwardList->AwardItem[0], static_cast<int32_t>(gift.CurrencyType),
              static_cast<int32_t>(gift.CurrencyCnt));
    }
  }
  EXPECT_GE(sold, 5);
}

TEST_F(PagesTest, ThingsForLaterAreSoldOnceTheyCanBeUsed) {
  constexpr int32_t kEggs = 110;
  const auto buy = MakeRef<net::CSBuyShopItemReq>();
  buy->ShopID = kEggs;
  buy->BuyNum = 1;
  const auto locked = [&] {
    std::set<uint32_t> goods;
    for (const Packet& packet : Told) {
      if (packet.Cmd != net::CSGetShopItemRes::kCommand) continue;
      const auto shop = Unpacked<net::CSGetShopItemRes>(packet);
      if (shop->ShopType != 1) continue;
      goods.clear();
      for (size_t i = 0; i < static_cast<size_t>(shop->NotBuyShopItemCount); ++i)
        goods.insert(shop->NotBuyShopItemList[i]->ShopID);
    }
    return goods;
  };
  Say("addmoney 2 1000");
  EXPECT_TRUE(locked().contains(kEggs));
  EXPECT_NE(Ask<net::CSBuyShopItemRes>(buy), 0);
  Say("level 13");
  EXPECT_FALSE(locked().contains(kEggs));
  EXPECT_EQ(Ask<net::CSBuyShopItemRes>(buy), 0);
}

TEST_F(PagesTest, SeedsAreSoldOnceTheyCanBeSown) {
  const auto buy = MakeRef<net::CSBuyShopItemReq>();
  buy->ShopID = 1002;  // tomatoes, for farms of level 2
  buy->BuyNum = 1;
  EXPECT_NE(Ask<net::CSBuyShopItemRes>(buy), 0);
  Say("farmlevel 2");
  EXPECT_EQ(Last<net::CSGetShopItemRes>()->ShopType, 10) << "the player reads at once that he can buy them";
  EXPECT_EQ(Ask<net::CSBuyShopItemRes>(buy), 0);
}

TEST_F(PagesTest, AnAdvertGivesItsGoodsOnceADay) {
  const auto watched = [this] {
    Say("watchad 6");
    return Last<net::CSNotifyWatchAd>()->BootyList->AwardItemCnt;
  };
  EXPECT_EQ(watched(), 0) << "they are for pets, which come later";
  Say("level 13");
  EXPECT_EQ(watched(), 1);
  EXPECT_EQ(watched(), 0);
  Say("nextday");
  EXPECT_EQ(watched(), 1);
}
}  // namespace
}  // namespace stand_in
