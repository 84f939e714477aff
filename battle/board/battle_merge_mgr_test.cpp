/*
 * Runs refreshes, waiting items and recycling in a small battle and compares the board, gold,
 * experience and events with what is expected. Commands go in as a player's input and take effect
 * in a frame that runs afterwards, while perks and free refreshes are set directly on the player's
 * objects. In the board texts plants stand before the bar as cell:item/level and waiting items
 * after it; a level of 1 is left out. The settings of a world have to be complete before Set or
 * Start begins the battle.
 */
#include "battle/board/battle_merge_mgr.h"
#include "battle/config/attr.h"
#include "battle/config/level.h"

#include <gtest/gtest.h>

#include "battle/actor/actor_data.h"
#include "battle/actor/plant_entity.h"
#include "battle/actor/skill_attr_cmpt.h"
#include "battle/player/battle_player.h"
#include "battle/player/gp_skill_temp_data.h"
#include "battle/testing/board_world.h"

namespace BattleCore {
namespace {

// A refresh costs 10 of the player's 25 gold, and brings three peas. Paid by an advert, it brings one ember.
struct Refreshes : testing::Test {
  BoardWorld world;

  Refreshes() {
    world.PlayerRecord().Gold = 25;
    world.Row<ChapterConfig>([](auto& row) {
      row.ChapterID = 2;
      row.MapID = 1;
      row.StageCount = 1;
      row.RefreshRequiredGoldNum = 10;
      row.LvUpLibId = 1;
    });
    world.Row<LevelBaseConfig>([](auto& row) {
      row.LevelID = 2;
      row.ChapterID = 2;
      row.Stage = 1;
      row.BagItemLibId = 1;
      row.ADBagItemLibID = 2;
    });
    world.Row<LevelWaveConfig>([](auto& row) {
      row.LevelID = 2;
      row.WaveID = 1;
      row.PathID = 1;
    });
    world.startParam.m_levelID = 2;
    // Library and group share a number, so the stage's usual library 1 leads to peas and its
    // advert library 2 to embers. Group 1 comes three times in one refresh although its
    // RandomLimit is 0, so 0 sets no bound there. The ember is marked as an advert item and
    // therefore arrives locked.
    for (int32_t group : {1, 2}) {
      world.Row<BattleGroupLibCfg>([&](auto& row) {
        row.LibID = row.GroupID = group;
        row.BaseWeight = 1;
        row.RandomLimit = group == 1 ? 0 : 1;
      });
      world.Row<BattleItemRandomLibCfg>([&](auto& row) {
        row.GroupID = group;
        row.ItemID = group == 1 ? BoardWorld::kPea : BoardWorld::kEmber;
        row.mergeLv = row.Weight = 1;
        row.IsADItem = group == 2;
      });
    }
  }
  BattlePlayer& Player() { return world.Player(); }
  // The limit becomes part of the start parameters, so a test calls this before Set.
  void Limit(BattleParamFuncIdDef key, int32_t count) {
    BattleFreqLimitCfg& limit = world.startParam.m_freqLimitCfgList.emplace_back();
    limit.key = key;
    limit.totalCnt = count;
  }
  void Refresh() {
    world.input.SendGenNextItemsCmd(Player());
    world.Frames(1);
  }
  void RefreshByAd() {
    world.input.SendADRandomItemsCmd(Player());
    world.Frames(1);
  }
};

TEST_F(Refreshes, CostGoldAndReplaceWhatWaited) {
  world.Set("| 103");
  // Events that Set caused are taken out here, so that the next call shows those of the refresh
  // alone.
  world.Events();
  Refresh();
  EXPECT_EQ(world.Board(), "| 101 101 101");
  EXPECT_EQ(Player().Gold(), 15);
  EXPECT_EQ(world.Events(), "119 166");
  Refresh();
  // Three peas replace three peas, so the board's text can't show whether a refresh took place.
  // The uid can: it stays the same when the third refresh finds only 5 gold for a price of 10.
  const uint32_t uid = world.Uid(0);
  Refresh();
  EXPECT_EQ(world.Uid(0), uid) << "the gold doesn't suffice";
  EXPECT_EQ(Player().Gold(), 5);
}

TEST_F(Refreshes, AreFreeSometimes) {
  world.Start();
  Player().m_mergeMgr->AddFreeRefreshCnt(1);
  world.Events();
  Refresh();
  EXPECT_EQ(Player().Gold(), 25);
  EXPECT_EQ(world.Events(), "126 166");
  // The free refresh is used up by now, so only this effect can keep the gold at 25. Once it is
  // switched off, the next refresh costs 10 again.
  Player().m_GPSkillTempData->m_isHasInfiniteSunEffect = true;
  Player().m_GPSkillTempData->m_infiniteSunCurTime = 10;
  Refresh();
  EXPECT_EQ(Player().Gold(), 25);
  Player().m_GPSkillTempData->m_isHasInfiniteSunEffect = false;
  Refresh();
  EXPECT_EQ(Player().Gold(), 15);
}

TEST_F(Refreshes, GetCheaperByAnAttribute) {
  ResAttrImpactData cheaper;
  cheaper.DataType = ActorAttrDataType::ShopRefreshPricePercentage;
  cheaper.AddType = ActorAttrAddType::ABSOLUTE_VAL;
  cheaper.Value = -FP(1) / 4;
  world.Hero().SkillAttr->GPAttr.AddAttrImpact(cheaper, IndependentAttrDataMgr::kAllSkills);
  // A quarter off 10 gives 7.5, and the fraction is dropped in the player's favour.
  EXPECT_EQ(Player().m_mergeMgr->RefreshRequiredGold(), 7);
}

TEST_F(Refreshes, ByAdvertAreLimited) {
  Limit(BattleParamFuncIdDef::ADRandomBagItem, 1);
  Limit(BattleParamFuncIdDef::ADUnlockBagItem, 1);
  world.Set("| 103");
  RefreshByAd();
  EXPECT_EQ(world.Board(), "| 102");
  EXPECT_EQ(Player().Gold(), 25);
  EXPECT_TRUE(Player().m_mergeMgr->AllAwitingItemDatas()[0]->CurLockByAd);
  const uint32_t uid = world.Uid(0);
  // The one refresh by advert is spent, so this command must leave the ember with its uid.
  RefreshByAd();
  EXPECT_EQ(world.Uid(0), uid);
  world.input.SendItemAdEndCmd(Player(), uid);
  world.Frames(1);
  EXPECT_FALSE(Player().m_mergeMgr->AllAwitingItemDatas()[0]->CurLockByAd);
  EXPECT_TRUE(Player().IsReachMaxLimitVal(BattleParamFuncIdDef::ADUnlockBagItem, true));
}

TEST_F(Refreshes, BringWhatPerksPromised) {
  world.Start();
  Player().m_mergeMgr->AddGPSkillItemData({BoardWorld::kHedge, 2});
  Player().m_mergeMgr->SetPlantRefreshLv(BoardWorld::kHedge, 3);
  Player().m_GPSkillTempData->m_gpSkillChangPlantRefreshLv[BoardWorld::kPea] = {BoardWorld::kPea, 2, 2, 1};
  world.Draws();
  Refresh();
  // The hedge was promised at level 2, but the refresh level 3 set for its kind wins. The pea's
  // entry raises two of the three peas to level 2, and after these no chance is drawn for the
  // third, hence 2 and not 3 in the sum below.
  EXPECT_EQ(world.Board(), "| 101/2 101/2 101 103/3");
  EXPECT_EQ(world.Draws(), 3u + 3 + 2) << "groups, items, chances";
  Refresh();
  EXPECT_EQ(world.Board(), "| 101 101 101") << "only once";
}

TEST(WaitingItems, GoOnFromTheStageBefore) {
  BoardWorld world;
  for (uint32_t uid : {3, 9}) {
    BattleAwaitingItemData& saved = world.PlayerRecord().AwitingItemDatas.emplace_back();
    saved.ItemId = BoardWorld::kSwallower;
    saved.MergeLevel = 2;
    saved.Uid = uid;
    saved.ResidueHp = 30;
    saved.SwallowNum = 4;
  }
  world.Set("| 101");
  EXPECT_EQ(world.Board(), "| 104/2 104/2 101");
  EXPECT_EQ(world.Uid(1), 9u);
  // New items count on from the highest saved uid, 9, so they can't clash with a saved one.
  EXPECT_EQ(world.Uid(2), 10u);
  world.Do("item 0 to cell 5");
  EXPECT_EQ(world.PlantAt(5)->Data->Hp(), 30);
  EXPECT_EQ(world.PlantAt(5)->SwallowNum(), 4);
}

TEST(WaitingItems, AndPlantsAreRecycledForExperience) {
  struct Case {
    const char *before, *after;
    bool item, plant;
    int32_t exp;
  };
  for (const Case& each : std::initializer_list<Case>{
           {"| 101", "|", true, false, 1},
           {"| 101/3", "|", true, false, 3},
           {"| 201", "|", true, false, 5},
           {"| 105/2", "|", true, false, 1},
           {"| 301", "| 301", true, false, 0},  // this item is worth nothing
           {"5:101/2 | 101", "| 101", false, true, 2},
           {"5:201 | 101", "|", true, true, 6},
           {"5:101/2 | 301", "| 301", true, true, 2},
           {"| 101", "| 101", false, false, 0},
       }) {
    SCOPED_TRACE(each.before);
    BoardWorld world;
    world.Row<BattleLvUpConfig>([](auto& row) {
      row.LvNum = 1;
      // Far more than the 6 that the best case earns, so no level is gained and Exp shows the
      // plain sum.
      row.NeedExp = 100;
    });
    for (int32_t level = 1; level <= 5; ++level) {
      world.Row<EliteRecycleConfig>([&](auto& row) {
        row.ItemType = BattleItemType::BATTLE_ITEM_TYPE_PLANT;
        row.MergeLv = row.GetExp = level;
      });
    }
    world.Set(each.before);
    // No plant has the actor id 77, so in these cases the command names a plant that isn't there.
    const uint32_t plant = each.plant ? world.PlantAt(5)->ActorID : 77;
    world.input.SendRemovePlantItemCmd(world.Player(), each.item ? world.Uid(0) : 0, plant, 0);
    world.Frames(1);
    EXPECT_EQ(world.Board(), each.after);
    EXPECT_EQ(world.Player().Exp, each.exp);
  }
}

}  // namespace
}  // namespace BattleCore
