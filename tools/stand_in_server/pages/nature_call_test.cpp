#include "config/rows/nature_call.h"
#include "config/rows/plant.h"
#include "game/tables/nature_call_cfg_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "proto/nature_call.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, WhatLuckPromisesHatches) {
  Say("additem 3803 999");
  const auto hatch = MakeRef<net::CSNatureCallReq>();
  hatch->Rate = 1;
  int32_t promises = 0;
  for (int32_t i = 0; i < 80; ++i) {
    const auto before = Last<net::CSNotifyNatureCallData>();
    ASSERT_EQ(Ask<net::CSNatureCallRes>(hatch), 0);
    const auto plant = PlantTables().GetPlantConfig(Last<net::CSNatureCallRes>()->PlantID);
    for (const auto& row :
         NatureCallTables().GetNatureCallLuckyRoundCfgShowList(static_cast<uint32_t>(before->Round))) {
      if (static_cast<int32_t>(row->LuckyValue) != before->LuckyValue + 1) continue;
      EXPECT_EQ(plant->Quality, row->Quality) << row->LuckyValue;
      ++promises;
    }
  }
  EXPECT_GT(promises, 0);
}

TEST_F(PagesTest, OfferedPlantsWaitForHisFirstHatch) {
  const auto offers = [this] { return Count<net::CSNotifyNatureCallData>(); };
  const int64_t first = offers();
  Say("settime 2026-12-16 18:00:00");
  Wait(2);
  EXPECT_EQ(offers(), first);
  Say("additem 3803 9");
  const auto hatch = MakeRef<net::CSNatureCallReq>();
  hatch->Rate = 1;
  ASSERT_EQ(Ask<net::CSNatureCallRes>(hatch), 0);
  Wait(2);
  EXPECT_EQ(Last<net::CSNotifyNatureCallData>()->DrawTimes, 1) << "their time has only begun";
  Say("settime 2026-12-16 19:00:00");
  Wait(2);
  EXPECT_EQ(Last<net::CSNotifyNatureCallData>()->DrawTimes, 0) << "others are offered";
}
}  // namespace
}  // namespace stand_in
