#include "tools/stand_in_server/farm.h"

#include "game/tables/home_config_mgr.h"
#include "proto/farm_notify.h"
#include "proto/farm_own.h"
#include "proto/farm_state.h"
#include "proto/pet.h"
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
  int32_t Use(uint32_t item) {  // for the dog
    const auto use = MakeRef<net::CSFarmUseStealItemReq>();
    use->ItemID = item;
    return Ask<net::CSFarmUseStealItemRes>(use);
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
TEST_F(FarmPageTest, HasEachSeedThatWasOwnedInItsHandbook) {
  const auto known = [this] { return Last<net::CSFarmFactoryDataNotify>()->GetSeedNum; };
  Wait(1);
  const int32_t before = known();
  Say("additem 3303 1");
  Wait(1);
  EXPECT_EQ(known(), before + 1);
}
TEST_F(FarmPageTest, HasAllVisitorsForWhoAnswersEach) {
  std::set<int32_t> seen;
  for (int32_t hour = 0; hour < 40; ++hour) {
    const auto farm = Last<net::CSPlayerFarmDataNotify>();
    for (size_t i = 0; i < static_cast<size_t>(farm->RandEventCnt); ++i) {
      const auto answer = MakeRef<net::CSFarmRandEventReq>();
      answer->EventID = farm->RandEventList[i];
      answer->SelectID = 1;
      EXPECT_EQ(Ask<net::CSFarmRandEventRes>(answer), 0);
      seen.insert(answer->EventID);
    }
    Server.SetTime(Server.Now() + 3600);
    Wait(1);
  }
  std::set<int32_t> all;
  for (int32_t id = 1; HomeTables().GetHomeRandEventConfig(id); ++id) all.insert(id);
  EXPECT_EQ(seen, all);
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
TEST_F(FarmPageTest, NamesInItsLogWhatAHarvestHasFound) {
  constexpr int32_t kMost = 40;  // one in four harvests brings a seed, and as many manure
  for (const char* gift : {"farmlevel 2", "addmoney 20 5000"}) Say(gift);
  const auto raise = MakeRef<net::CSFarmLandLevelUpReq>();
  raise->LandID = 1;
  Send(raise);
  Server.SetTime(Server.Now() + 60);
  const auto harvest = MakeRef<net::CSFarmHarvestReq>();
  harvest->LandCnt = harvest->LandIDList[0] = 1;
  int32_t found = 0;
  for (int32_t i = 0; i < kMost && found == 0; ++i) {
    Sow();
    Say("ripen");
    Send(harvest);
    found = Last<net::CSFarmSelfLogNotify>()->LogList[0]->Param[1];
  }
  EXPECT_TRUE(Held(*Last<net::CSFarmHarvestRes>()->BootyList).contains({1, found}));
}
TEST_F(FarmPageTest, PetsWithEnoughStarsBringMoreCoins) {
  constexpr int32_t kCoins = 24;
  const auto coins = [this] {
    Sow();
    EXPECT_EQ(Manure(), 0);
    const auto harvest = MakeRef<net::CSFarmHarvestReq>();
    harvest->LandIDList[static_cast<size_t>(harvest->LandCnt++)] = 1;
    EXPECT_EQ(Ask<net::CSFarmHarvestRes>(harvest), 0);
    const auto reply = Last<net::CSFarmHarvestRes>();
    const auto& rewards = *reply->BootyList;
    int32_t all = 0;
    for (int32_t i = 0; i < rewards.AwardItemCnt; ++i) {
      const auto& reward = *rewards.AwardItem[static_cast<size_t>(i)];
      if (reward.AwardItemType == kCoins) all += reward.AwardItemCnt;
    }
    return all;
  };
  coins();  // the day's first harvest can bring more, too
  const int32_t before = coins();
  for (const char* gift : {"additem 3006 999", "addmoney 2 99999", "addmoney 3 99999"}) Say(gift);
  const auto star = MakeRef<net::CSPetUpStarReq>();
  star->PetID = 1;
  for (int i = 0; i < 2; ++i) EXPECT_EQ(Ask<net::CSPetUpStarRes>(star), 0);
  EXPECT_EQ(coins(), before + before / 10);
}
TEST_F(FarmPageTest, SaysThatARipeCropNeedsNoManure) {
  constexpr int32_t kNothingToDo = 21006066;
  Sow();
  EXPECT_EQ(Manure(), 0);
  EXPECT_EQ(Manure(), kNothingToDo);
}
TEST_F(FarmPageTest, KeepsFoodThatAFullDogDoesntNeed) {
  constexpr uint32_t kMeat = 3336;
  Say("additem 3336 3");
  for (int32_t i = 0; i < 2; ++i) EXPECT_EQ(Use(kMeat), 0);
  const uint32_t left = Owned(kMeat);
  EXPECT_NE(Use(kMeat), 0);
  EXPECT_EQ(Owned(kMeat), left);
}
TEST_F(FarmPageTest, MailsWhatItsTasksHaveEarned) {
  const std::string title = "农场任务：剩余奖励";
  for (FarmDeed deed : {FarmDeed::Sow, FarmDeed::Harvest, FarmDeed::Manure}) Farm::Of(Server).Count(deed, 5);
  LogOut();
  for (int32_t day = 0; day < 3; ++day) {  // after the first one he only logs in
    Server.Command("nextday");
    Enter();
    LogOut();
  }
  const auto ofThree = Letters(title);
  ASSERT_EQ(ofThree.size(), 1u);
  Enter();
  for (FarmDeed deed : {FarmDeed::Sow, FarmDeed::Harvest, FarmDeed::Manure, FarmDeed::Like})
    Farm::Of(Server).Count(deed, 5);
  const auto claim = MakeRef<net::CSFarmTaskAwardReq>();
  claim->TaskID = 1;
  EXPECT_EQ(Ask<net::CSFarmTaskAwardRes>(claim), 0);
  Server.Command("nextday");
  Wait(1);
  const auto letters = Letters(title);
  ASSERT_EQ(letters.size(), 2u);
  EXPECT_GT(letters.back().size(), ofThree.back().size()) << "four tasks bring the reward of their progress, too";
}
TEST_F(FarmPageTest, ASecondFenceIsntLost) {
  constexpr uint32_t kFence = 3334;
  Say("additem 3334 2");
  for (int32_t i = 0; i < 2; ++i) EXPECT_EQ(Use(kFence), 0);
  EXPECT_EQ(Last<net::CSFarmDataNotify>()->GuardData->ItemUseList[0]->ItemEndCnt, 6);
}
}  // namespace
}  // namespace stand_in
