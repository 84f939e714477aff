#include "tools/stand_in_server/after_battle.h"

#include "base/format.h"
#include "proto/battle_player.h"
#include "proto/battle_request.h"
#include "proto/battle_run.h"
#include "proto/chapter_run.h"
#include "proto/item_use.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
constexpr int32_t kSunflower = 101, kCactus = 102, kMushroom = 105, kTower = 6001;

struct KeptPlantsTest : PagesTest {
  void SetUp() override {
    PagesTest::SetUp();
    Team({kSunflower, kCactus});
  }
  GameServer::Role& Role() { return const_cast<GameServer::Role&>(Player()); }
  void Team(const std::vector<int32_t>& plants) { Role().Of<Fighters>().LineUps[1] = plants; }
  std::vector<int32_t> Waiting() {
    std::vector<int32_t> plants;
    for (const KeptPlant& kept : Role().Of<KeptPlants>().All) plants.push_back(kept.Item);
    return plants;
  }
  // The kept plants that stand beside his board as a chapter begins.
  std::vector<int32_t> Brought() {
    const auto player = Last<net::CSLevelNotifyEnterStage>()->PlayerData[0]->PlayerBattleData->PlayerBaseData;
    std::vector<int32_t> plants;
    for (int32_t i = 0; i < player->SavePlantCnt; ++i) plants.push_back(player->SavePlantList[i]->ItemID);
    return plants;
  }
  void Win(int32_t left) {
    ASSERT_EQ(Start(1), 0);
    for (int32_t stage = 1; stage <= 3; ++stage) {
      if (stage > 1) Send(MakeRef<net::CSLevelOpenNextStageReq>());
      const auto board = MakeRef<net::CSBattlePlayerRunData>();
      board->GridPlantCnt = 1;
      board->GridPlantList[0]->ItemID = left;
      ASSERT_EQ(End(true, true, 0, board), 0);
    }
  }
};
using Plants = std::vector<int32_t>;

TEST_F(KeptPlantsTest, WaitUntilTheirKindIsBrought) {
  Team({kMushroom});
  Win(kMushroom);
  Team({kSunflower, kCactus});
  ASSERT_EQ(Start(1), 0);
  EXPECT_EQ(Brought(), Plants{});
  ASSERT_EQ(End(false), 0);
  Win(kCactus);
  EXPECT_EQ(Waiting(), (Plants{kCactus, kMushroom})) << "another victory doesn't take it away";
  ASSERT_EQ(Start(kTower), 0);
  ASSERT_EQ(End(true), 0);
  EXPECT_EQ(Waiting(), (Plants{kCactus, kMushroom})) << "they only help in chapters";
  Team({kMushroom});
  ASSERT_EQ(Start(1), 0);
  EXPECT_EQ(Brought(), Plants{kMushroom});
  ASSERT_EQ(End(false), 0);
  EXPECT_EQ(Waiting(), Plants{kCactus});
}

TEST_F(KeptPlantsTest, AreOfAKindThatCanBeBrought) {
  constexpr int32_t kLittleSun = 100;
  Win(kLittleSun);
  EXPECT_EQ(Waiting(), Plants{});
}

// Also when the first answer came late, he has left the game, or has turned to something else.
TEST_F(KeptPlantsTest, FightOnce) {
  Win(kCactus);
  for (const bool entersAnew : {false, true, false}) {
    if (entersAnew) Enter();
    ASSERT_EQ(Start(1), 0);
    EXPECT_EQ(Brought(), Plants{kCactus});
  }
  ASSERT_EQ(Start(kTower), 0);
  ASSERT_EQ(Start(1), 0);
  EXPECT_EQ(Brought(), Plants{kCactus});
  ASSERT_EQ(End(true), 0);
  EXPECT_EQ(Waiting(), Plants{});
  Enter();
  Send(MakeRef<net::CSRefuseContinueChapterReq>());
  ASSERT_EQ(Start(1), 0);
  EXPECT_EQ(Brought(), Plants{});
}

TEST_F(KeptPlantsTest, ComeBackFromABattleThatWasGivenUpAtOnce) {
  Win(kCactus);
  for (const uint32_t seconds : {5u, 90u}) {
    Seconds = seconds;
    ASSERT_EQ(Start(1), 0);
    ASSERT_EQ(End(false, false), 0);
    EXPECT_EQ(Waiting(), seconds < 60 ? Plants{kCactus} : Plants{});
  }
}

TEST_F(PagesTest, LevelsThatComeTogetherAreRewardedInOneMessage) {
  constexpr int32_t kDiamonds = 3, kExperience = 4;
  const uint16_t level = Player().Level;
  const uint32_t both = ExperienceOf(level) + ExperienceOf(level + 1);
  const int64_t before = Count<net::CSBootyNotifyRes>();
  Say(Format("addmoney {0} {1}", kExperience, both - Player().Money.at(kExperience)));
  EXPECT_EQ(Player().Level, level + 2);
  EXPECT_EQ(Count<net::CSBootyNotifyRes>(), before + 1);
  EXPECT_EQ((Held(*Last<net::CSBootyNotifyRes>()->BootyList)[{kDiamonds, 0}]), 20);
}
}  // namespace
}  // namespace stand_in
