#include <sstream>

#include "config/rows/goods.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/plant_box.h"
#include "proto/plant_box_config.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, ADrawIsFreeAgainAsSoonAsThePlayerReadsThat) {
  constexpr uint32_t kBox = 1, kTicket = 3003;
  const auto draw = MakeRef<net::CSBuyPlantBoxReq>();
  draw->BoxID = kBox;
  draw->BuyCnt = 1;
  Say("additem " + std::to_string(kTicket) + " 1");
  const uint32_t tickets = Owned(kTicket);
  ASSERT_EQ(Ask<net::CSBuyPlantBoxRes>(draw), 0);
  Server.SetTime(Last<net::CSNotifyBuyBoxData>()->BuyBoxDataList[0]->LastFreeTime +
                 Last<net::CSNotifyBuyBoxConfig>()->BoxList[0]->FreeRefreshInterval - 1);  // his clock is ahead
  ASSERT_EQ(Ask<net::CSBuyPlantBoxRes>(draw), 0);
  EXPECT_EQ(Owned(kTicket), tickets);
}

TEST_F(PagesTest, BlessingPointsAboveTheNeededOnesAreKept) {
  constexpr uint32_t kBox = 1, kTicket = 3003;
  const auto points = [&] {
    return Last<net::CSNotifyBuyBoxData>()->BuyBoxDataList[0]->BlessPlantData->BlessValue;
  };
  const auto draw = MakeRef<net::CSBuyPlantBoxReq>();
  draw->BoxID = kBox;
  draw->BuyCnt = 10;
  Say("additem " + std::to_string(kTicket) + " 30");
  for (int i = 0; i < 3; ++i) ASSERT_EQ(Ask<net::CSBuyPlantBoxRes>(draw), 0);
  EXPECT_EQ(points(), 30u);
  const auto bless = MakeRef<net::CSBuyBoxBlessPlantReq>();
  bless->BoxID = kBox;
  bless->PlantID = 111;
  Send(bless);
  const auto take = MakeRef<net::CSBuyBoxAwardBlessPlantReq>();
  take->BoxID = kBox;
  ASSERT_EQ(Ask<net::CSBuyBoxAwardBlessPlantRes>(take), 0);
  EXPECT_EQ(points(), 10u);
}

// Its rules name a share for each quality. Every twentieth draw is surely a legendary one, the others follow no
// order.
TEST_F(PagesTest, TheShopsBoxGivesWhatItsRulesSay) {
  constexpr uint32_t kBox = 4, kDraws = 4000;
  Say("additem 3009 " + std::to_string(kDraws));
  const auto draw = MakeRef<net::CSBuyPlantBoxReq>();
  draw->BoxID = kBox;
  draw->BuyCnt = 10;
  std::map<uint32_t, float> drawn;  // by quality
  float others = 0, repeated = 0;
  uint32_t last = 0;
  for (uint32_t i = 0; i < kDraws; i += 10) {
    ASSERT_EQ(Ask<net::CSBuyPlantBoxRes>(draw), 0);
    const auto rewards = Last<net::CSBuyPlantBoxRes>()->BuyBoxBootyList;
    Told.clear();
    for (size_t each = 0; each < 10; ++each) {
      const auto item = static_cast<uint32_t>(rewards->AwardItem[each]->AwardItemID);
      const uint32_t quality = ItemTables().GetGoodsConfig(item)->Quality;
      const bool isSure = (i + each + 1) % 20 == 0;
      if (isSure) {
        EXPECT_EQ(quality, 5u);
        continue;
      }
      ++drawn[quality];
      ++others;
      repeated += std::exchange(last, quality) == quality;
    }
  }
  float byChance = 0;
  std::istringstream rules(G::R(20360900));
  for (std::string row; std::getline(rules, row, '?');) {
    const auto quality = static_cast<uint32_t>(std::stoi(row));
    const float share = std::stof(row.substr(row.find('*') + 1));
    EXPECT_NEAR(100 * drawn[quality] / others, share, 4 * std::sqrt(share * (100 - share) / others)) << row;
    byChance += share * share / 10000;
  }
  EXPECT_NEAR(repeated / others, byChance, 0.05f);
}
}  // namespace
}  // namespace stand_in
