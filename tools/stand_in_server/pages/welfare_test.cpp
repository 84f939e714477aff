#include "proto/carnival.h"
#include "proto/grow_fund.h"
#include "proto/limited_gift.h"
#include "proto/login.h"
#include "proto/login_award.h"
#include "proto/make_up_recharge.h"
#include "proto/recharge.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, WhoBuysAllSmallPacksHasEachOfThem) {
  // Eight of them, as many as the price of pack 2106.
  Say("additem 3014 8");
  const auto request = MakeRef<net::CSUseCouponBuyGoodsReq>();
  request->GoodsID = 2106;
  ASSERT_EQ(Ask<net::CSUseCouponBuyGoodsRes>(request), 0);
  const auto bought = Last<net::CSNotifyDailyTehuiActData>();
  std::set<int32_t> packs;
  for (int32_t i = 0; i < bought->DailyTehuiDataCnt; ++i) packs.insert(bought->DailyTehuiDataList[i]->ShopID);
  // The free pack 2101 and the advert pack 2102 aren't part of the purchase, so they must be
  // missing.
  EXPECT_EQ(packs, (std::set{2103, 2104, 2105, 2106}));
}

// On the first day nothing free is offered to a newcomer.
TEST_F(PagesTest, OnTheSecondDayFreeOffersAreThere) {
  const auto packs = [&] { return Last<net::CSNotifyDailyTehuiActConfig>()->DailyTehuiCfgCnt; };
  const auto gifts = [&] { return Last<net::CSNotifyLevelLimitGiftCfg>()->GiftCnt; };
  const auto carnival = [&] { return Last<net::CSNotifyCarnivalSubTaskCfg>()->CfgCnt; };
  Say("tutorial 1");
  CreateRole();
  Enter();
  // Noted before the clock moves, as the helpers read whichever notice came last.
  const int32_t packsAtFirst = packs(), giftsAtFirst = gifts(), carnivalAtFirst = carnival();
  Server.SetTime(Server.Now() + kDay);
  Wait(1);
  // Pack 2101 is the only free one.
  EXPECT_EQ(packs(), packsAtFirst + 1);
  // A notice covers one activity, and each activity has just one free tier, so the count grows by
  // one.
  EXPECT_EQ(gifts(), giftsAtFirst + 1);
  EXPECT_EQ(carnival(), carnivalAtFirst + 1);
  const auto take = MakeRef<net::CSAwardDailyTehuiActReq>();
  take->ShopID = 2101;
  EXPECT_EQ(Ask<net::CSAwardDailyTehuiActRes>(take), 0);
}

TEST_F(PagesTest, DailyGiftsAreSoldAnewAfterTheirDay) {
  constexpr uint32_t kDailyGifts = 117, kForDiamonds = 3;
  const auto buy = MakeRef<net::CSLevelLimitGiftBuyReq>();
  buy->ActivityType = kDailyGifts;
  buy->DangWei = kForDiamonds;
  // Stops at the first refusal. The bound of 5 ends the loop even if the limit of 2 should fail.
  const auto buyAll = [&] {
    int32_t bought = 0;
    while (bought < 5 && Ask<net::CSLevelLimitGiftBuyRes>(buy) == 0) ++bought;
    return bought;
  };
  // Four purchases at 20 cost 80, so it is the limit that refuses and not a lack of money.
  Say("addmoney 3 1000");
  EXPECT_EQ(buyAll(), 2);
  EXPECT_EQ(Server.EndOf(kDailyGifts), Server.Midnight()) << "players read how long they are sold";
  Server.SetTime(Server.Midnight());
  Wait(1);
  EXPECT_EQ(buyAll(), 2);
}

// The forge asks how much ore he has made today, and co-branded events open a day of payments.
TEST_F(PagesTest, AtMidnightPlayersHearWhatCountsByDays) {
  Wait(1);
  // Drops what came on entering, so that only notices sent at midnight can pass the checks.
  Told.clear();
  Server.SetTime(Server.Midnight());
  Wait(1);
  EXPECT_EQ(Last<net::CSNotifyBuQiLianXuKJActData>()->ActivityType, 195u);
  EXPECT_TRUE(std::ranges::any_of(Told, [](const Packet& packet) {
    return packet.Cmd == net::CSNotifyRoleDataDirty::kCommand &&
           Unpacked<net::CSNotifyRoleDataDirty>(packet)->RoleData->HaveEquipData;
  }));
}

TEST_F(PagesTest, WhoAsksForCardsThatNobodyHasComesBack) {
  for (uint32_t type : {1, 2, 3}) {
    const auto take = MakeRef<net::CSRecvMonthCardAwardReq>();
    // Sent without looking at the answer: what counts is that he can enter again after it. This is
    // repeated for each type, and the type is printed if it fails.
    take->Type = type;
    Send(take);
    Enter();
    EXPECT_TRUE(IsThere()) << type;
  }
}
}  // namespace
}  // namespace stand_in
