#include "proto/plant_box.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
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
}  // namespace
}  // namespace stand_in
