#include "proto/shop.h"
#include "proto/login.h"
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
}  // namespace
}  // namespace stand_in
