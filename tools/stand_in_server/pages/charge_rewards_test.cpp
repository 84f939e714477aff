#include "proto/chain_gift.h"
#include "proto/recharge.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
// Each missing reward comes once by mail, when its week or its event is over.
TEST_F(PagesTest, WhatHeHasPaidForAndNotClaimedIsntLost) {
  constexpr uint32_t kDaysOfNewPlants = 2501;
  Say("additem 3014 100");
  const auto coupon = MakeRef<net::CSUseCouponBuyGoodsReq>();
  coupon->GoodsID = kDaysOfNewPlants;
  EXPECT_EQ(Ask<net::CSUseCouponBuyGoodsRes>(coupon), static_cast<int32_t>(kIsOver)) << "they aren't there yet";
  Say("turn 3");
  EXPECT_EQ(Ask<net::CSUseCouponBuyGoodsRes>(coupon), 0);
  Say("turn 1");
  Say("openact 141 1");  // a chain of gifts: the fourth is for an advert, and after the sixth all are free
  const auto gift = MakeRef<net::CSChainGiftBuyReq>();
  for (gift->SortID = 1; gift->SortID <= 5; ++gift->SortID) gift->SortID == 4 ? Say("watchad 46") : Send(gift);
  coupon->GoodsID = 2701;
  EXPECT_EQ(Ask<net::CSUseCouponBuyGoodsRes>(coupon), 0);
  Say("cobrand 1 1");
  Say("charge 30");
  for (int32_t week = 0; week < 2; ++week) {
    for (int32_t day = 0; day < 8; ++day) {
      Server.Command("nextday");
      Wait(1);
    }
    // Days with a charge belong to both events.
    for (const auto& [title, count] : {std::pair("充值与消费：剩余奖励", 1u),
                                       {"累计充值：剩余奖励", 1u},
                                       {"连续充值：剩余奖励", 2u},
                                       {"植物庆典：剩余奖励", 1u},
                                       {"连环礼包：剩余奖励", 1u}})
      EXPECT_EQ(Letters(title).size(), count) << title;
  }
}
}  // namespace
}  // namespace stand_in
