/*
 * Checks which items a refresh brings and how often, by filling the config tables of a BoardWorld
 * and counting what comes. The first test sends refresh commands through the running battle and
 * writes the number of waiting items as one digit per refresh, so that a string such as 001001
 * shows when a group's rules let it come. The other two call RandomItem directly, to measure
 * shares over many draws and to count the random numbers used. Config rows are added before Start,
 * while perks are applied after it because they change the player.
 */
#include "battle/board/battle_random_item_mgr.h"

#include <gtest/gtest.h>

#include "battle/board/battle_merge_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/gp_skill_temp_data.h"
#include "battle/testing/board_world.h"

namespace BattleCore {
namespace {

// A group with a single item: how many of it each refresh brings.
TEST(ItemsThatCome, FollowTheRulesOfTheirGroup) {
  using Group = BattleGroupLibCfg;
  using Item = BattleItemRandomLibCfg;
  struct Case {
    const char* what;
    void (*group)(Group&);
    void (*item)(Item&);
    // One digit for each refresh. The length also sets how many refreshes are made, so the counts
    // must stay below ten.
    const char* brought;
  };
  const auto noGroup = [](Group&) {};
  const auto noItem = [](Item&) {};
  for (const Case& each : std::initializer_list<Case>{
           {"no rules", noGroup, noItem, "3333"},
           {"once in a refresh", [](Group& row) { row.RandomLimit = 1; }, noItem, "1111"},
           {"twice in a refresh", [](Group& row) { row.RandomLimit = 2; }, noItem, "2222"},
           {"rests for two refreshes", [](Group& row) { row.NeedRollCnt = 3; }, noItem, "003003"},
           {"certain after a while",
            [](Group& row) {
              // With weight 0 the group can't come by chance, so the item in the third refresh is
              // due to CerTainAppearCnt alone. The second 001 shows that the count starts again
              // once the group has come.
              row.BaseWeight = 0;
              row.RandomLimit = 1;
              row.CerTainAppearCnt = 3;
            },
            noItem, "001001"},
           {"certain at once, and only once", [](Group& row) { row.RandomLimit = row.CerTainAppearCnt = 1; },
            noItem, "1111"},
           {"likelier after a while",
            [](Group& row) {
              // The weight is 0 for two refreshes, then 0 + 1, which is enough for the only group
              // there is. Coming sets the count back, so the pattern repeats.
              row.BaseWeight = 0;
              row.RandomLimit = 1;
              row.AddWeight = 1;
              row.AddWeightNeedCnt = 2;
            },
            noItem, "001001"},
           {"rarer each time",
            [](Group& row) {
              // The weight goes 2, 1, 0: each draw takes one off, so the group comes twice and
              // then stays away.
              row.BaseWeight = 2;
              row.RandomLimit = 1;
              row.FetchAddWeight = -1;
            },
            noItem, "1100"},
           {"never quite rare",
            [](Group& row) {
              // BaseWeight stays 1 from the setup below, so a single draw would bring it to 0.
              // MinWeight holds it at 1.
              row.RandomLimit = row.MinWeight = 1;
              row.FetchAddWeight = -1;
            },
            noItem, "1111"},
           {"brings another one", [](Group& row) { row.AdditionalGet = 1; }, noItem, "44"},
           {"could bring another one", [](Group& row) { row.AdditionalGet = row.RandomLimit = 1; }, noItem, "11"},
           {"twice in a battle, counted after all draws", noGroup, [](Item& row) { row.MaxLimit = 2; }, "300"},
           {"for larger boards", noGroup, [](Item& row) { row.AddGridMin = 16; }, "0"},
           {"for boards with 10 locked cells", noGroup, [](Item& row) { row.ResidueGrid = 10; }, "3"},
           {"for boards with 11 locked cells", noGroup, [](Item& row) { row.ResidueGrid = 11; }, "0"},
           {"adverts are used up", noGroup, [](Item& row) { row.IsADItem = 1; }, "0"},
           {"a plant that he didn't bring", noGroup, [](Item& row) { row.ItemID = BoardWorld::kHybrid; }, "0"},
           {"a piece of board", noGroup, [](Item& row) { row.ItemID = BoardWorld::kPiece; }, "3"},
           {"without weight", noGroup, [](Item& row) { row.Weight = 0; }, "0"},
       }) {
    SCOPED_TRACE(each.what);
    BoardWorld world;
    world.Row<Group>([&](auto& row) {
      row.GroupID = 1;
      row.BaseWeight = 1;
      // Runs after the defaults, so that a case can override them.
      each.group(row);
    });
    world.Row<Item>([&](auto& row) {
      row.GroupID = row.mergeLv = row.Weight = 1;
      row.ItemID = BoardWorld::kPea;
      each.item(row);
    });
    world.Start();
    std::string brought;
    while (brought.size() < std::string_view(each.brought).size()) {
      // The command takes effect in the frame that follows. A refresh replaces the items still
      // waiting, so the count is not a running total.
      world.input.SendGenNextItemsCmd(world.Player());
      world.Frames(1);
      brought += std::to_string(world.Player().m_mergeMgr->AllAwitingItemDatas().Count());
    }
    EXPECT_EQ(brought, each.brought);
  }
}

// Two groups and two items: how often each comes in many refreshes.
TEST(ItemsThatCome, AreWeighed) {
  struct Case {
    const char* what;
    void (*perk)(BattlePlayer&);
    // The expected share of item 102 in tenths, which is its weight over the sum of both. 100 of
    // 500 gives 2. A ratio of 3 makes it 100 * (1 + 3) = 400 of 800, which gives 5.
    int32_t embersOfTen;
  };
  const Case cases[] = {
      {"one to four", [](BattlePlayer&) {}, 2},
      {"more of the item", [](BattlePlayer& player) { player.m_randomItemMgr->AddRandomItemWidgetRatio(102, 3); },
       5},
      {"more by perks",
       [](BattlePlayer& player) {
         // The two rates add up instead of multiplying: 100 * (1 + 2 + 3) = 600 of 1000 gives 6.
         // Item 101 has merge level 1, so it keeps its 400.
         player.m_GPSkillTempData->m_dicItemIDGenRate[102] = 2;
         player.m_GPSkillTempData->m_dicMergeLvItemGenRate[2] = 3;
       },
       6},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.what);
    BoardWorld world;
    world.Row<BattleGroupLibCfg>([&](auto& row) { row.GroupID = row.BaseWeight = 1; });
    for (int32_t item : {101, 102}) {
      // Both items share group 1, so the draw of the group has one outcome and the item weights
      // alone decide.
      world.Row<BattleItemRandomLibCfg>([&](auto& row) {
        row.GroupID = 1;
        row.ItemID = item;
        row.mergeLv = item - 100;
        row.Weight = item == 101 ? 400 : 100;
      });
    }
    world.Start();
    each.perk(world.Player());
    int32_t embers = 0;
    for (int32_t i = 0; i < 1000; ++i) {
      for (const auto& row : *world.Player().m_randomItemMgr->RandomItem(false, 1, false))
        embers += row.ItemID == 102;
    }
    EXPECT_NEAR(embers, each.embersOfTen * 100, 40);
  }
}

TEST(ItemsThatCome, MayBringExtraOnes) {
  BoardWorld world;
  world.Row<BattleGroupLibCfg>([&](auto& row) { row.GroupID = row.BaseWeight = 1; });
  world.Row<BattleItemRandomLibCfg>([&](auto& row) {
    row.GroupID = row.mergeLv = row.Weight = 1;
    row.ItemID = 101;
  });
  world.Start();
  BattleRandomItemMgr& items = *world.Player().m_randomItemMgr;
  // A ratio of 1 always succeeds and 0 never does, yet both use a random number. Neither item has
  // a row in the library, so extra items don't depend on one.
  items.AddRandomExtraItemWidgetRatio(102, 1);
  items.AddRandomExtraItemWidgetRatio(103, 0);
  // Discards the draws made so far, so that the next count covers RandomItem alone.
  world.Draws();
  EXPECT_EQ(items.RandomItem(false, 0, false)->Count(), 4);
  EXPECT_EQ(world.Draws(), 3u + 3 + 2) << "groups, items, extra ones";
  const auto* extra = items.RandomItem(false, 5, true);
  EXPECT_EQ(extra->Count(), 1) << "in place of all others";
  EXPECT_EQ((*extra)[0].ItemID, 102);
  EXPECT_EQ(world.Draws(), 2u);
  EXPECT_EQ(items.RandomItem(77, 1, false), nullptr) << "no such library";
}

}  // namespace
}  // namespace BattleCore
