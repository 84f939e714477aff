/*
 * Takes perks about gold, chips, items, cells and refreshes, and checks what they do at once, what
 * they leave for later and what happens when the same perk comes again. The fixture writes the
 * config rows and shares one world within a test; tables that need an empty board make their own.
 * The last argument of Perk, true by default, tells a new pick from one that is only repeated, and
 * many perks pay or change the board for a new pick only. Lasting effects are read from
 * GPSkillTempData through Rules().
 */
#include <gtest/gtest.h>

#include "battle/actor/actor_data.h"
#include "battle/actor/plant_entity.h"
#include "battle/board/battle_map_grid_mgr.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/board/battle_random_item_mgr.h"
#include "battle/player/affix_data_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/battle_player_ao_shu_mgr.h"
#include "battle/player/game_play_skill_ctrl.h"
#include "battle/player/gp_skill_temp_data.h"
#include "battle/testing/board_world.h"

namespace BattleCore {
namespace {

using PerkType = GamePlaySkillFuncType;

// The player has 1000 gold and 3 chips.
struct Perks : testing::Test {
  BoardWorld world;
  Perks() {
    world.PlayerRecord().Gold = 1000;
    world.PlayerRecord().Chip = 3;
    // One group with one item in it leaves chance no choice, so the tests can name the item that
    // comes.
    world.Row<BattleGroupLibCfg>([](auto& row) { row.GroupID = row.BaseWeight = 1; });
    world.Row<BattleItemRandomLibCfg>([](auto& row) {
      row.GroupID = row.Weight = 1;
      row.mergeLv = 2;
      row.ItemID = BoardWorld::kEmber;
    });
    // The one state written here, so a random state has a known outcome.
    world.Row<MapGridStateConfig>([](auto& row) {
      row.StateID = static_cast<uint32_t>(MapGridState::AddSun);
      row.Weight = 1;
    });
  }
  BattlePlayer& Player() { return world.Player(); }
  // The perks write here and the rules of the game read it. It is a reference, so a test can also
  // assign to it to start afresh.
  GPSkillTempData& Rules() { return *Player().m_GPSkillTempData; }
};

// The last four columns are what a new pick adds, not totals.
TEST_F(Perks, PayOnce) {
  struct Case {
    PerkType type;
    std::vector<FP> params;
    int32_t gold, chips, mana, refreshes;
  };
  // Interest is in ten-thousandths with a limit: 500 of 1000 gold is 50, below the limit of 100,
  // but cut to 30 in the next row. The wish coins have a chance as second parameter: 10000 always
  // hits, -1 never does.
  for (const Case& each : std::initializer_list<Case>{
           {PerkType::GPSF_GetSunGoldNow, {25}, 25, 0, 0, 0},
           {PerkType::GPSF_InterestSunGold, {500, 100}, 50, 0, 0, 0},
           {PerkType::GPSF_InterestSunGold, {500, 30}, 30, 0, 0, 0},
           {PerkType::GPSF_InterestSunGold, {0, 30}, 0, 0, 0, 0},
           {PerkType::GPSF_IncreaseWishCoinBeforeWave, {4, 10000}, 0, 4, 0, 0},
           {PerkType::GPSF_IncreaseWishCoinBeforeWave, {4, -1}, 0, 0, 0, 0},
           {PerkType::GPSF_GetMPNow, {7}, 0, 0, 7, 0},
           {PerkType::GPSF_FreeRefreshAtStart, {2}, 0, 0, 0, 2},
       }) {
    SCOPED_TRACE(static_cast<int32_t>(each.type));
    world.Start();
    // The cases share the world, so each one is measured from the values just before its perk.
    const int32_t gold = Player().Gold(), chips = Player().Chip, mana = Player().m_playerAoShuMgr->GetMp();
    const int32_t refreshes = Player().m_mergeMgr->FreeRefreshCnt();
    world.Perk(each.type, each.params);
    EXPECT_EQ(Player().Gold() - gold, each.gold);
    EXPECT_EQ(Player().Chip - chips, each.chips);
    EXPECT_EQ(Player().m_playerAoShuMgr->GetMp() - mana, each.mana);
    EXPECT_EQ(Player().m_mergeMgr->FreeRefreshCnt() - refreshes, each.refreshes);
    // Back to a round sum, so that the repeated pick below shows at once if it pays gold again.
    Player().SetGold(1000);
    const bool isLucky = each.type == PerkType::GPSF_IncreaseWishCoinBeforeWave;  // comes in every stage
    world.Perk(each.type, each.params, false);
    EXPECT_EQ(Player().Gold(), 1000);
    // The factor is 2 for the wish coins, which pay on the repeated pick as well: 4 chips become
    // 8. For the rest it is 1.
    EXPECT_EQ(Player().Chip - chips, each.chips * (1 + isLucky));
  }
}

TEST_F(Perks, PayAtEveryMergeStage) {
  world.Start();
  // Taken as a repeated pick, since a new one would pay its 50 gold at once and spoil the sum
  // below.
  world.Perk(PerkType::GPSF_InterestSunGold, {500, 100}, false);
  world.Perk(PerkType::GPSF_LevelWaveEndAddSunGold, {10, 0});
  world.Perk(PerkType::GPSF_LevelWaveEndAddSunGold, {5, 1});
  EXPECT_EQ(Player().Gold(), 1000);
  Player().m_gpSkillCtrl->FightStageStart();
  // 1000 + 50 interest + 10 + 5. Nothing was paid until FightStageStart was called.
  EXPECT_EQ(Player().Gold(), 1065);
}

TEST_F(Perks, ChangeTheBoard) {
  struct Case {
    PerkType type;
    std::vector<FP> params;
    // Cells stand before the bar as cell:plant/level, with level 1 left out; items that lie beside
    // the board stand after it.
    const char *before, *after;
    // How many random numbers the new pick uses up. Most rows expect 0, so an extra draw fails the
    // test even when the board looks right.
    uint64_t draws = 0;
  };
  // GPSF_UpgradeSpecifiedPlantLv takes plant, number and levels: {0, 1, 2} lifts one plant of any
  // kind from 1 to 3. In GPSF_RandomXPlantPiecesUpLevel the number comes first and the level to
  // look for last: 0 means all that fit, and 9 takes the two that are there.
  // GPSF_RandomPlantToUniversalPlant turns a 102/3 into a 105 of level 1. GPSF_FreezeGrid leaves
  // the text as it is.
  for (const Case& each : std::initializer_list<Case>{
           {PerkType::GPSF_NextRandomAddItem, {101, 2, 0}, "|", "| 101/2"},
           {PerkType::GPSF_NextRandomAddItem, {101, 2, 1}, "|", "|"},  // with the next refresh
           {PerkType::GPSF_NextRandomAddItem, {201, 1, 0}, "|", "| 201"},
           {PerkType::GPSF_NextRandomAddItem, {202, 1, 0}, "|", "|"},  // the player doesn't know this plant
           {PerkType::GPSF_NextRandomAddItem, {301, 1, 0}, "|", "|"},
           {PerkType::GPSF_AddMoreStoreItem, {1, 2, 0}, "|", "| 102/2 102/2", 4},
           {PerkType::GPSF_AddMoreStoreItem, {77, 2, 0}, "|", "|"},
           {PerkType::GPSF_UpgradeSpecifiedPlantLv,
            {101, 5, 1},
            "5:101 6:102 7:101/3 |",
            "5:101/2 6:102 7:101/3 |"},
           {PerkType::GPSF_UpgradeSpecifiedPlantLv, {0, 1, 2}, "5:101 |", "5:101/3 |"},
           {PerkType::GPSF_RandomXPlantPiecesUpLevel, {1, 1, 0}, "5:101 |", "5:101/2 |"},
           {PerkType::GPSF_RandomXPlantPiecesUpLevel,
            {0, 1, 1},
            "5:101 6:102/2 7:102 |",
            "5:101/2 6:102/2 7:102/2 |"},
           {PerkType::GPSF_RandomXPlantPiecesUpLevel,
            {9, 1, 2},
            "5:101/2 6:102/2 7:102 |",
            "5:101/3 6:102/3 7:102 |",
            2},
           {PerkType::GPSF_RandomPlantToUniversalPlant, {1, 105, 2, 2}, "5:101 6:102/3 |", "5:101 6:105 |"},
           {PerkType::GPSF_RandomPlantToUniversalPlant,
            {3, 102, 1, 1},
            "5:101 6:201 7:105 |",
            "5:102 6:201 7:105 |"},
           {PerkType::GPSF_RandomPlantToUniversalPlant, {1, 103, 1, 1}, "5:101 |", "5:101 |"},  // too wide
           {PerkType::GPSF_FreezeGrid, {2, 9}, "5:101 |", "5:101 |"},
       }) {
    SCOPED_TRACE(static_cast<int32_t>(each.type));
    // Hides the world of the fixture, because each case needs a board without the plants and perks
    // of the one before.
    BoardWorld world;
    // Unlike the row of the fixture, this one has a LibID, which GPSF_AddMoreStoreItem names as
    // its first parameter. Library 77 does not exist and brings nothing.
    world.Row<BattleGroupLibCfg>([](auto& row) { row.LibID = row.GroupID = row.BaseWeight = 1; });
    world.Row<BattleItemRandomLibCfg>([](auto& row) {
      row.GroupID = row.Weight = 1;
      row.mergeLv = 2;
      row.ItemID = BoardWorld::kEmber;
    });
    world.Set(each.before);
    world.Perk(each.type, each.params, false);
    EXPECT_EQ(world.Board(), each.before) << "only for a new pick";
    // Throws away the count so far, so that the next call gives the draws of the new pick alone.
    world.Draws();
    world.Perk(each.type, each.params);
    EXPECT_EQ(world.Board(), each.after);
    EXPECT_EQ(world.Draws(), each.draws);
  }
}

TEST_F(Perks, UnlockCells) {
  world.Start();
  BattleMapGridMgr& cells = *Player().m_mapGridMgr;
  world.Perk(PerkType::GPSF_AddGrid, {3, 301});
  // 15 cells are open at the start, and 3 join them.
  EXPECT_EQ(cells.UnlockNum(), 18);
  EXPECT_FALSE(cells.GridIsUnlock(24)) << "the last one comes when it is alone";
  world.Perk(PerkType::GPSF_AddGrid, {99, 301});
  // Asking for more than there are opens the whole board of 25 and stops there.
  EXPECT_EQ(cells.UnlockNum(), 25);
  world.Perk(PerkType::GPSF_GridCutting, {});
  world.Perk(PerkType::GPSF_GridRotation, {});
  EXPECT_TRUE(Player().CanClipGrid() && Player().CanRotateGrid);
}

TEST_F(Perks, GiveCellsAStateUntilTheyAreGone) {
  world.Start();
  // The two getters differ by one capital letter. The first counts the open cells, the second
  // leaves out those with a state, so the difference is the number of cells that have one.
  const auto states = [&] {
    return Player().m_mapGridMgr->GetAllUnlockGrid().Count() - Player().m_mapGridMgr->GetAllUnLockGrid().Count();
  };
  const uint32_t some = world.Perk(PerkType::GPSF_GenerateRandomSpecialGrid, {3});
  // 99 is more than there are, so the 12 cells that are still plain get the state: 3 + 12 = 15.
  const uint32_t more = world.Perk(PerkType::GPSF_GenerateSpecifiedSpecialGrid, {5, 99});
  EXPECT_EQ(states(), 15);
  Player().m_affixDataMgr->RmvAffix(more, 0);
  // Each perk takes back its own cells; the 3 of the first perk keep their state.
  EXPECT_EQ(states(), 3);
  Player().m_affixDataMgr->RmvAffix(some, 0);
  EXPECT_EQ(states(), 0);
  world.Perk(PerkType::GPSF_GenerateSpecifiedSpecialGrid, {4, 1});
  EXPECT_EQ(states(), 0) << "no such state";
}

// What two picks of a perk leave for the rules to read.
TEST_F(Perks, WriteWhatTheRulesRead) {
  // The value is read after a repeated pick and again after a new one. Where the second is double,
  // the perk adds up, as GPSF_ChangeMergeLvItemGenRate does with half + half = 1. Where both are
  // equal, the second pick changes nothing that is read.
  struct Case {
    PerkType type;
    std::vector<FP> params;
    // A plain function pointer, which the lambdas in the table convert to because they capture
    // nothing.
    FP (*read)(GPSkillTempData&);
    FP once, twice;
  };
  const FP half = FP::Half;
  // GPSF_AddGridRate has two rows since it writes two tables, one by item type and one by group.
  // Rates are written as 10000 * FP::EN4 and not as 1, because the fixed-point product need not be
  // exactly 1.
  for (const Case& each : std::initializer_list<Case>{
           {PerkType::GPSF_ChangeMergeLvItemGenRate,
            {2, half},
            [](auto& r) { return r.m_dicMergeLvItemGenRate.Get(2); },
            half,
            1},
           {PerkType::GPSF_AddGridRate,
            {2, 7, half},
            [](auto& r) { return r.m_dicItemTypeGenRate.Get(2); },
            half,
            1},
           {PerkType::GPSF_AddGridRate,
            {2, 7, half},
            [](auto& r) { return r.m_dictGroupTypeGenRate.Get(7); },
            half,
            1},
           {PerkType::GPSF_AddSpecifiedPlantRate,
            {101, half},
            [](auto& r) { return r.m_dicItemIDGenRate.Get(101); },
            half,
            1},
           {PerkType::GPSF_KeepRandomPlants,
            {201, 10000},
            [](auto& r) { return r.m_dicKeepHybridGenRate.Get(201); },
            10000 * FP::EN4,
            20000 * FP::EN4},
           {PerkType::GPSF_AddDropLibraryToAllMonsters,
            {5},
            [](auto& r) { return FP(r.m_extraDropLibraryId); },
            5,
            5},
           {PerkType::GPSF_AoShuDamageRatio,
            {20000},
            [](auto& r) { return r.m_aoshuDamageRatio; },
            20000 * FP::EN4,
            20000 * FP::EN4},
           {PerkType::GPSF_MergeRandomPlantLevelUp,
            {10000, 2, 3},
            [](auto& r) { return FP(r.m_mergeRandomNum); },
            2,
            2},
           {PerkType::GPSF_MergeRandomPlantLevelUp,
            {10000, 2, 3},
            [](auto& r) { return FP(r.m_mergeRandomLv); },
            3,
            3},
           {PerkType::GPSF_WishRateReturnChip,
            {1, 2, 3, 4},
            [](auto& r) { return FP(r.m_wishReturnChipLimit); },
            4,
            4},
           {PerkType::GPSF_RunAoShuSkillRateReturnMP,
            {1, 2, 3},
            [](auto& r) { return FP(r.m_runAoShuReturnMPNum); },
            2,
            2},
           {PerkType::GPSF_DecreAoShuCostMP,
            {10000},
            [](auto& r) { return r.m_decreCostMpRate; },
            10000 * FP::EN4,
            20000 * FP::EN4},
           {PerkType::GPSF_AddFreeChipCnt, {3}, [](auto& r) { return FP(r.m_freeWishCnt); }, 3, 6},
           {PerkType::GPSF_UpgradeBySwallowingPlantLevel,
            {104},
            [](auto& r) { return FP(r.m_listSwallowPlant.Count()); },
            1,
            1},
           {PerkType::GPSF_MergeAPlantsUpgradeBPlant,
            {101, 102, 102},
            [](auto& r) { return FP(r.m_mergeABPlantDatas.Get(102).m_mergeAPlant); },
            101,
            101},
           {PerkType::GPSF_SynthesisUpgradeProb,
            {101, 10000, 2},
            [](auto& r) { return FP(r.m_mergeLvUpDatas.Get(101).m_lvUp); },
            2,
            2},
       }) {
    SCOPED_TRACE(static_cast<int32_t>(each.type));
    world.Start();
    // Clears what earlier cases wrote, or their sums would run on into this one.
    Rules() = GPSkillTempData();
    world.Perk(each.type, each.params, false);
    EXPECT_EQ(each.read(Rules()), each.once);
    world.Perk(each.type, each.params);
    EXPECT_EQ(each.read(Rules()), each.twice);
  }
  // The loop does not remove perks; here one is removed, and its ratio has to go back to zero.
  const uint32_t spells = world.Perk(PerkType::GPSF_AoShuDamageRatio, {20000});
  Player().m_affixDataMgr->RmvAffix(spells, 0);
  EXPECT_EQ(Rules().m_aoshuDamageRatio, FP::Zero);
}

TEST_F(Perks, BringOtherItems) {
  world.Start();
  world.Perk(PerkType::GPSF_AddMoreStoreCnt, {2});
  world.Perk(PerkType::GPSF_AddUniversalPlant, {105, 10000});
  // Three items come without perks, two more from the first perk and one 105 from the second,
  // whose chance of 10000 is certain.
  EXPECT_EQ(Player().m_randomItemMgr->RandomItem(false, 0, false)->Count(), 3 + 2 + 1);
  EXPECT_EQ(Player().m_randomItemMgr->RandomItem(false, 0, true)->Count(), 1);
}

// What a perk has not used up goes on in the next stage.
TEST_F(Perks, CarryWhatIsLeft) {
  // Puts an entry into the record as the stage before would have left it: which perk, and how much
  // of it remains.
  const auto carry = [&](int32_t perk, int32_t param) {
    GPSkillData& data = world.PlayerRecord().GPSkillDataList.emplace_back();
    data.SkillID = perk;
    data.Param = param;
  };
  // The perks below get their numbers in the order in which they are taken, so these entries
  // belong to the first and the third. The second has none and is missing from the list.
  carry(7001, 2);
  carry(7003, 4);
  world.Perk(PerkType::GPSF_ChangeSpecifiedPlantRefreshLvByCnt, {101, 2, 9, 1}, false);
  world.Perk(PerkType::GPSF_ChangeSpecifiedPlantRefreshLvByCnt, {102, 2, 9, 1}, false);  // no uses are left
  world.Perk(PerkType::GPSF_RefreshFreeProbability, {10000, 9}, false);
  List<GPSkillData> left = Player().m_gpSkillCtrl->GetCacheGPSkillData();
  ASSERT_EQ(left.Count(), 2);
  EXPECT_EQ(left[0].Param, 2);
  // The 4 comes from the record and not from the 9 in the parameters, as the pick is a repeated
  // one.
  EXPECT_EQ(left[1].Param, 4);
  EXPECT_EQ(left[0].FromBuildID, 7003u) << "the latest build";
  // The chance of 10000 always waives the price. DecGold still reports success, and one of the 4
  // uses is spent.
  EXPECT_TRUE(Player().DecGold(100));
  EXPECT_EQ(Player().Gold(), 1000) << "waived";
  EXPECT_EQ(Player().m_gpSkillCtrl->GetCacheGPSkillData()[1].Param, 3);
  world.Perk(PerkType::GPSF_RefreshFreeProbability, {10000, 9});
  // A new pick sets the full number again: 9, not 3 + 9.
  EXPECT_EQ(Rules().m_refreshFreeCnt, 9);
}

TEST(PerkOfFreeRefreshes, EndsAfterAWhileAndInOneStageOnly) {
  // First the time carried over, then the seconds expected. 0 means nothing was carried, so the 2
  // of the perk count; 1 is a rest of one second; -1 means it has already ended and must not begin
  // again.
  for (const auto& [carried, seconds] : {std::pair(0, 2), std::pair(1, 1), std::pair(-1, 0)}) {
    SCOPED_TRACE(carried);
    BoardWorld world;
    world.PlayerRecord().InfiniteSunLeftTime = carried;
    world.Start();
    const GPSkillTempData& rules = *world.Player().m_GPSkillTempData;
    world.Perk(PerkType::GPSF_InfiniteSun, {2});
    EXPECT_EQ(rules.m_isHasInfiniteSunEffect, seconds > 0);
    world.Seconds(seconds);
    EXPECT_EQ(rules.m_isHasInfiniteSunEffect, seconds > 0) << "the frame in which it begins is free";
    // One frame beyond the time is enough to end it.
    world.Frames(1);
    EXPECT_FALSE(rules.m_isHasInfiniteSunEffect);
    // The mark of an effect that is over, the same value that keeps it from starting when carried
    // over.
    EXPECT_EQ(rules.m_infiniteSunCurTime, FP(-1));
  }
}

TEST_F(Perks, AreLimitedInNumber) {
  world.Row<GamePlaySkillCfg>([](auto& row) {
    // The type that pays gold, so that the sum shows how many picks took effect.
    row.GPSkillId = row.FuncType = 1;
    row.MaxSelectionCnt = 2;
    row.FuncParam[0] = 10;
  });
  world.Row<GamePlaySkillCfg>([](auto& row) {
    row.GPSkillId = 2;
    row.FuncType = static_cast<int32_t>(PerkType::GPSF_AddStorageBag);
  });
  world.Row<GamePlaySkillCfg>([](auto& row) {
    row.GPSkillId = 3;
    row.FuncType = 60;
  });
  world.Start();
  GamePlaySkillCtrl& perks = *Player().m_gpSkillCtrl;
  EXPECT_TRUE(perks.SelectSkill(1, true) && perks.SelectSkill(1, true));
  EXPECT_FALSE(perks.SelectSkill(1, true));
  // Two picks of 10 gold; the refused third one pays nothing.
  EXPECT_EQ(Player().Gold(), 1020);
  perks.RmvGPSkill(1);
  // Removing the perk makes room under the limit again.
  EXPECT_TRUE(perks.SelectSkill(1, true));
  // A type that is not carried out and a number without a row are both refused, and neither is
  // reported. Type 60 below is refused with a message.
  EXPECT_FALSE(perks.SelectSkill(2, true) || perks.SelectSkill(99, true));
  EXPECT_EQ(world.Reported(), "");
  EXPECT_FALSE(perks.SelectSkill(3, true));
  EXPECT_EQ(world.Reported(), "not support gameplay skill type:60\n");
}

}  // namespace
}  // namespace BattleCore
