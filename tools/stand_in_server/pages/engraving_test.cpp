#include "proto/realm.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, ASlotOfAnEngravingIsFreeAgainInTheSecondThatItNames) {
  constexpr int32_t kRose = 111;
  constexpr uint32_t kWait = 3600;
  const auto ask = [&](uint8_t operation) {
    const auto slot = MakeRef<net::CSElementEngraveBattleReq>();
    slot->EngraveID = slot->SlotID = 1;
    slot->PlantID = kRose;
    slot->Operate = operation;
    Send(slot);
    return Last<net::CSNotifyElementEngraveData>()->List[0]->BattleList[0]->PlantID;
  };
  constexpr uint8_t kPlaces = 1, kTakesOut = 2;
  const auto placeAgainAfter = [&](uint32_t seconds) {
    ask(kTakesOut);
    Server.SetTime(Server.Now() + seconds);
    return ask(kPlaces);
  };
  ASSERT_EQ(ask(kPlaces), kRose);
  EXPECT_EQ(placeAgainAfter(kWait - 1), kRose) << "his clock may be a second ahead";
  EXPECT_EQ(placeAgainAfter(kWait - 2), 0);
}
}  // namespace
}  // namespace stand_in
