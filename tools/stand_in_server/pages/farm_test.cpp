#include "proto/farm_notify.h"
#include "proto/farm_own.h"
#include "proto/farm_state.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
struct FarmPageTest : PagesTest {
  // The first land, as the player was told of it last.
  Ref<net::CSFarmLandEntry> Land() const {
    for (auto packet = Told.rbegin(); packet != Told.rend(); ++packet) {
      if (packet->Cmd != net::CSFarmDataNotify::kCommand) continue;
      const auto told = Unpacked<net::CSFarmDataNotify>(*packet);
      if (told->HaveLandData && told->LandData->LandList[0]->LandID == 1) return told->LandData->LandList[0];
    }
    return nullptr;
  }
  void Sow() {  // corn, which one manure makes ripe
    Say("additem 3303 1");
    const auto sow = MakeRef<net::CSFarmSeedReq>();
    sow->SeedID = 3;
    sow->LandList[static_cast<size_t>(sow->LandCnt++)] = 1;
    EXPECT_EQ(Ask<net::CSFarmSeedRes>(sow), 0);
  }
  int32_t Manure() {
    Say("additem 3321 1");
    const auto manure = MakeRef<net::CSFarmManureReq>();
    manure->MansureID = 1;
    manure->LandList[0]->LandID = manure->LandList[0]->UseCnt = 1;
    manure->LandCnt = 1;
    return Ask<net::CSFarmManureRes>(manure);
  }
};

TEST_F(FarmPageTest, TellsEachStageOfACropWhenItBegins) {
  Sow();
  const uint32_t sown = Server.Now(), whole = Land()->RipeTime - sown;
  std::vector<int32_t> stages;
  for (uint32_t twelfth = 0; twelfth <= 12; ++twelfth) {
    Server.SetTime(sown + whole * twelfth / 12);
    Wait(1);
    stages.push_back(Land()->Status);
  }
  EXPECT_EQ(stages, (std::vector{1, 1, 2, 2, 2, 2, 2, 3, 3, 3, 3, 3, 4}));
}
TEST_F(FarmPageTest, LetsLandRiseUnderACrop) {
  for (const char* gift : {"farmlevel 2", "addmoney 20 5000"}) Say(gift);
  Sow();
  const int32_t level = Land()->LandLevel;
  const auto raise = MakeRef<net::CSFarmLandLevelUpReq>();
  raise->LandID = 1;
  EXPECT_EQ(Ask<net::CSFarmLandLevelUpRes>(raise), 0);
  EXPECT_EQ(Land()->LandLevel, level + 1);
}
TEST_F(FarmPageTest, SaysThatARipeCropNeedsNoManure) {
  constexpr int32_t kNothingToDo = 21006066;
  Sow();
  EXPECT_EQ(Manure(), 0);
  EXPECT_EQ(Manure(), kNothingToDo);
}
}  // namespace
}  // namespace stand_in
