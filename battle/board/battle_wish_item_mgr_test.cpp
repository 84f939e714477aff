/*
 * Plays wishes through the command input and checks prices, free wishes, the guaranteed partner
 * and returned chips. The Wishes fixture builds a chapter with an open pool; its Wish method sends
 * one command, runs a frame and returns how many items wait, so an unchanged number means that the
 * wish brought nothing. The last test does without the fixture, to see a wish refused where no
 * pool is open.
 */
#include "battle/board/battle_wish_item_mgr.h"
#include "battle/config/level.h"

#include <gtest/gtest.h>

#include "battle/board/battle_merge_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/gp_skill_temp_data.h"
#include "battle/testing/board_world.h"

namespace BattleCore {
namespace {

// Peas come at level 2. A wish costs 10 chips, after two wishes 15, and never more than 20.
struct Wishes : testing::Test {
  BoardWorld world;

  // All of this must be in place before the player is created, since BattleWishItemMgr reads the
  // chapter and its pool in its constructor.
  Wishes() {
    world.PlayerRecord().Chip = 25;
    world.Row<ChapterConfig>([](auto& row) {
      row.ChapterID = 2;
      row.MapID = row.StageCount = row.WishLibId = row.IsOpenWish = row.IsOpenWishGuarantee = 1;
    });
    world.Row<LevelBaseConfig>([](auto& row) {
      row.LevelID = row.ChapterID = 2;
      row.Stage = 1;
    });
    world.Row<LevelWaveConfig>([](auto& row) {
      row.LevelID = 2;
      row.WaveID = row.PathID = 1;
    });
    world.startParam.m_levelID = 2;
    world.PlayerRecord().BasePlantData.resize(2);  // pea and ember
    world.Row<WishQualityWeightConfig>([](auto& row) { row.WishLibID = row.Weight = 1; });
    // The only level row, so the level draw has a single outcome.
    world.Row<WishMergeLvWeightConfig>([](auto& row) {
      row.WishLibID = row.Weight = 1;
      row.Num = row.MergeLv = 2;
    });
    // The first numbers are the FuncID values that BattleWishItemMgr looks for: first price,
    // increase, wishes per increase and maximum.
    for (const auto& [param, value] : {std::pair(1, 10), std::pair(2, 5), std::pair(3, 2), std::pair(4, 20)}) {
      // The captures are spelled out because before C++20 a lambda can't capture structured
      // bindings by name.
      world.Row<WishFuncConfig>([param = param, value = value](auto& row) {
        row.WishLibID = 1;
        row.FuncID = param;
        row.Value = value;
      });
    }
  }
  BattlePlayer& Player() { return world.Player(); }
  // Makes a wish, and returns how many items wait then.
  int32_t Wish() {
    world.input.SendWishItemCmd(Player());
    world.Frames(1);
    return Player().m_mergeMgr->AllAwitingItemDatas().Count();
  }
};

TEST_F(Wishes, CostMoreAndMoreChips) {
  // Discards earlier events, so that the next call returns just those of the wish.
  world.Events();
  EXPECT_EQ(Wish(), 1);
  EXPECT_EQ(Player().m_mergeMgr->AllAwitingItemDatas()[0]->MergeLv, 2);
  EXPECT_EQ(world.Events(), "120 166 173");
  EXPECT_EQ(Wish(), 2);
  // Two wishes at 10 leave 5 of the 25 chips, too few for the third at 15.
  EXPECT_EQ(Player().Chip, 5);
  EXPECT_EQ(Wish(), 2) << "too expensive";
  EXPECT_EQ(Player().m_wishItemMgr->WishRequireChip(), 15);
  // 99 / 2 gives 49 steps, so 10 + 49 * 5 = 255 is cut to 20.
  Player().WishNum = 99;
  EXPECT_EQ(Player().m_wishItemMgr->WishRequireChip(), 20);
}

TEST_F(Wishes, AreFreeByCardFirstAndThenByPerk) {
  BattleFreqLimitCfg& limit = world.startParam.m_freqLimitCfgList.emplace_back();
  limit.key = BattleParamFuncIdDef::YueKaFreeWishCnt;
  limit.totalCnt = 1;
  world.PlayerRecord().YueKaData = {2};
  world.Perk(GamePlaySkillFuncType::GPSF_AddFreeChipCnt, {1});
  const auto usedPerks = [&] { return Player().m_GPSkillTempData->GetFreqData(GPSkillFreqType::UseFreeWishCnt); };
  EXPECT_EQ(Wish(), 1);
  EXPECT_EQ(usedPerks(), 0);
  EXPECT_EQ(Wish(), 2);
  EXPECT_EQ(usedPerks(), 1);
  EXPECT_FALSE(Player().m_wishItemMgr->CanFreeWish());
  EXPECT_EQ(Player().Chip, 25);
  EXPECT_EQ(Wish(), 3);
  // The third wish still costs 10. Had the two free ones counted in WishNum, it would have cost
  // 15.
  EXPECT_EQ(Player().Chip, 15);
}

TEST_F(Wishes, MayBringTheOtherHalfOfAHybrid) {
  world.Param(FuncIdDef::WishGuarantNum, 1);
  // Plant 101 stands at its highest level both on the board and among the waiting items; its
  // partner is 102.
  world.Set("5:101/3 | 101/3");
  world.Draws();
  EXPECT_EQ(Wish(), 2);
  EXPECT_EQ(world.Board(), "5:101/3 | 101/3 102/3");
  // A guaranteed wish draws nothing. The next one finds the guarantee used up and draws a level
  // and a plant.
  EXPECT_EQ(world.Draws(), 0u);
  Wish();
  EXPECT_EQ(world.Draws(), 2u) << "only once";
}

TEST_F(Wishes, GiveChipsBackByAPerk) {
  world.Perk(GamePlaySkillFuncType::GPSF_WishRateReturnChip, {10000, 2, 10000, 5});
  Wish();
  // The doubled amount, 2 * 2, replaces the plain 2. The second wish wins 4 again, but just 1 is
  // left below the limit.
  EXPECT_EQ(Player().Chip, 25 - 10 + 4);
  Wish();
  EXPECT_EQ(Player().Chip, 19 - 10 + 1) << "five chips at most";
}

TEST(WishPool, IsClosedInOtherChapters) {
  BoardWorld world;
  world.Set("|");
  world.input.SendWishItemCmd(world.Player());
  world.Frames(1);
  EXPECT_EQ(world.Board(), "|");
  EXPECT_NE(world.Reported().find("was refused"), std::string::npos);
}

}  // namespace
}  // namespace BattleCore
