/*
 * Kills a monster in a small test world and checks what its drop library pays: chips and score at
 * once, gold only when a chest has opened. DropWorld writes the item rows as it is built,
 * InLibrary adds entries to one library, and Kill comes last, because the drop is drawn when the
 * monster dies.
 */
#include "battle/board/battle_drop_item_mgr.h"
#include "battle/config/monster.h"

#include <gtest/gtest.h>

#include "battle/player/battle_player.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

constexpr uint32_t kLibrary = 5;

struct DropWorld : TestWorld {
  DropWorld() {
    Param(FuncIdDef::BattleDropBoxOpenDelay, 1);
    Param(FuncIdDef::BattleOpenBoxDurTime, 2);
    const struct {
      DropItemFuncType type;
      FP value, second;
    } kItems[] = {{DropItemFuncType::SILVER_COIN_CHEST, 10, 0},
                  {DropItemFuncType::SILVER_COIN_CHEST, 100, 1},
                  {DropItemFuncType::CHIP_BOX, 3, 0},
                  {DropItemFuncType::GAME_PLAY_SCORE, 7, 0}};
    // Ids begin at 1 in the order of the table: 1 and 2 are chests, 3 gives chips and 4 gives
    // score.
    for (uint32_t i = 0; i < std::size(kItems); ++i) {
      Row<BattleDropItemCfg>([&](auto& row) {
        row.ItemId = i + 1;
        row.FuncType = kItems[i].type;
        row.FuncVal[0] = kItems[i].value;
        row.FuncVal[1] = kItems[i].second;
      });
    }
  }
  void InLibrary(uint32_t item, uint8_t type, FP value) {
    Row<BattleDropLibCfg>([&](auto& row) {
      row.ItemLibId = kLibrary;
      row.ItemId = item;
      row.optFuncType = type;
      row.optFuncVal[0] = value;
    });
  }
  void Kill(uint32_t count, FP ratio) {
    ActorEntity& monster = Monster();
    MonsterCreateParam& param = *monster.CreateData.m_monsterParam;
    param.m_dropItemGroupID = kLibrary;
    param.m_dropItemCount = count;
    param.m_dropItemRatio = ratio;
    Draws();
    Hit(Hero(), monster, {.damage = 100});
  }
};

TEST(Drops, ComeByChanceAndWeight) {
  struct Case {
    const char* name;
    uint32_t count;
    FP ratio, weight;
    int32_t chips, score;
    uint64_t draws;  // each kill draws one by itself
  };
  // Item 3 takes two places for certain and pays 2 * 3 = 6 chips. A count of 3 leaves one place
  // for item 4, which costs a third draw unless its weight is 0. With a count of 0 even the draw
  // against the ratio is left out.
  const Case cases[] = {
      {"what always comes", 2, 2, 1, 6, 0, 2},      {"and one by weight", 3, 2, 1, 6, 7, 3},
      {"but not without weight", 3, 2, 0, 6, 0, 2}, {"bad luck", 3, 0, 1, 0, 0, 2},
      {"nothing to drop", 0, 2, 1, 0, 0, 1},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    DropWorld world;
    world.InLibrary(3, 2, 2);
    world.InLibrary(4, 1, each.weight);
    world.Kill(each.count, each.ratio);
    EXPECT_EQ(world.Player().Chip, each.chips);
    EXPECT_EQ(world.Player().GamePlayScore, each.score);
    EXPECT_EQ(world.Draws(), each.draws);
  }
}

TEST(Drops, ChestsOpenAfterAWhile) {
  DropWorld world;
  world.InLibrary(1, 2, 1);
  world.InLibrary(2, 2, 1);
  world.Kill(2, 2);
  BattleDropItemMgr& drops = *world.Player().m_dropItemMgr;
  EXPECT_EQ(drops.Chests().Count(), 2);
  std::string gold;
  // The chest with 1 as its second value skips the delay and pays after 2 seconds, in the fourth
  // step. The other needs 1 + 2 = 3 seconds and pays in the sixth.
  for (int32_t halfSeconds = 0; halfSeconds < 7; ++halfSeconds) {
    world.Frames(15);
    gold += std::to_string(world.Player().Gold()) + " ";
  }
  EXPECT_EQ(gold, "0 0 0 100 100 110 110 ") << "one opens at once";
  EXPECT_TRUE(drops.Chests().Empty());
}

TEST(Drops, ClosedChestsEndWithTheBattle) {
  DropWorld world;
  world.InLibrary(1, 2, 1);
  world.Kill(1, 2);
  world.Player().m_dropItemMgr->DestroyAll();
  // Longer than the 3 seconds that this chest needs to open and pay.
  world.Seconds(4);
  EXPECT_EQ(world.Player().Gold(), 0);
}

}  // namespace
}  // namespace BattleCore
