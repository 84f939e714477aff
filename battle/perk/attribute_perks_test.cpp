/*
 * Takes perks on a small board and checks whom they reach: the hero, the plants already there,
 * plants set later, or monsters. The config rows use one attribute, CritRatio, as a gauge, and
 * Luck() prints it for hero and plants, so that one string shows the whole effect. A test takes a
 * perk, compares, then changes the board, the gold or the perk and compares again. The number that
 * Perk returns is what RmvAffix needs to take the perk away. Hit points, monsters and sets of
 * builds are read directly instead.
 */
#include <gtest/gtest.h>

#include "battle/actor/actor_data.h"
#include "battle/actor/plant_entity.h"
#include "battle/actor/skill_attr_cmpt.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/attr.h"
#include "battle/config/buff.h"
#include "battle/level/battle_level_logic.h"
#include "battle/level/level_monster_mgr.h"
#include "battle/player/affix_data_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/game_play_skill_ctrl.h"
#include "battle/testing/board_world.h"

namespace BattleCore {
namespace {

using PerkType = GamePlaySkillFuncType;

constexpr int32_t kStarBuff = 1;

// Library 5 gives one point of luck, 6 ten.
struct LuckWorld : BoardWorld {
  LuckWorld() {
    for (int32_t library : {5, 6}) {
      Row<CommAttrLibConfig>([&](auto& row) {
        row.ID = library;
        row.AttrData[0].DataType = ActorAttrDataType::CritRatio;
        row.AttrData[0].AddType = ActorAttrAddType::ABSOLUTE_VAL;
        row.AttrData[0].Value = library == 5 ? 1 : 10;
      });
    }
    // Lies between two steps of 100, so that FollowTheGold sees the division round down.
    PlayerRecord().Gold = 250;
    Row<BuffConfig>([](auto& row) {
      row.BuffID = kStarBuff;
      // Must not run out by itself, since the monster test lets two seconds pass before it looks
      // for the buff.
      row.TimeType = BuffTimeType::BUFF_TIME_INFINIT;
    });
    // Names no attribute, so the buff shows as a star and leaves the number alone.
    Row<BuffAttrConfig>([](auto& row) {
      row.BuffID = kStarBuff;
      row.StackNum = 1;
    });
  }
  // Luck of the hero, then of the plants by their cell, with a star for those who have the buff.
  std::string Luck() {
    std::string text = Of(*Player().MainPlayerEntity());
    for (int32_t cell = 0; cell < 15; ++cell) {
      // A plant that covers two cells is found from both; comparing with GridIdx() prints it once.
      PlantEntity* plant = PlantAt(cell);
      if (plant && plant->GridIdx() == cell) text += " " + Of(*plant);
    }
    return text;
  }
  std::string Of(ActorEntity& actor) {
    const FP luck = actor.SkillAttr->GPAttr.GetAttrFinalVal(ActorAttrDataType::CritRatio, 0, 0);
    return std::to_string(luck.AsInt()) + (actor.BuffMgr->GetBuffItem(kStarBuff) ? "*" : "");
  }
  // Steps by number, each with its library; the second one has the buff, too.
  void Gears(std::initializer_list<std::pair<int32_t, int32_t>> gears) {
    for (const auto& [from, library] : gears) {
      Row<GamePlayGearLibConfig>([from = from, library = library](auto& row) {
        row.ID = 1;
        row.Gear = from;
        row.CommAttrLibID = library;
        // With the star on library 6 alone, a result tells which step is active, and whether its
        // buff came along.
        row.BuffID = library == 6 ? kStarBuff : 0;
      });
    }
  }
};

// Peas and embers belong to no element, hedges cover two cells. One plant comes after the perk.
TEST(AttributePerks, AreForThoseWhoAreThereAndForLaterPlants) {
  // Three readings of one world: after the pick, after a 102 has joined on cell 4, and after the
  // perk is removed. The later strings have one entry more because Set keeps the plants that are
  // there.
  struct Case {
    PerkType type;
    std::vector<FP> params;
    const char *now, *later, *without;
  };
  // Removal differs by perk. GPSF_MainWeaponAndPlantAddAttr takes back what it gave, "1* 1* 1* 1*"
  // to "0 0 0 0", while the others leave it. GPSF_AllPlantAddAttr gives a later plant the luck
  // without the buff: "0 1* 1* 1". In GPSF_AllActorAddAttrBuff the last parameter chooses the
  // receivers: 3 the plants, 2 the hero. Library 77 has no row, so nothing changes.
  for (const Case& each : std::initializer_list<Case>{
           {PerkType::GPSF_MainWeaponAndPlantAddAttr, {5, 0, kStarBuff}, "1* 1* 1*", "1* 1* 1* 1*", "0 0 0 0"},
           {PerkType::GPSF_MainWeaponAndPlantAddAttr, {5, 1, 0}, "1 1 1", "1 1 1 1", "0 0 0 0"},
           {PerkType::GPSF_PlayerAddAttr, {5, kStarBuff}, "1* 0 0", "1* 0 0 0", "1* 0 0 0"},
           {PerkType::GPSF_AllPlantAddAttr, {5, kStarBuff}, "0 1* 1*", "0 1* 1* 1", "0 1* 1* 1"},
           {PerkType::GPSF_AddExp, {5}, "1 0 0", "1 0 0 0", "1 0 0 0"},
           {PerkType::GPSF_AddAttrToElementalPlant, {0, 5, 0}, "0 1 1", "0 1 1 1", "0 1 1 1"},
           {PerkType::GPSF_AddAttrToElementalPlant, {3, 5, 0}, "0 0 0", "0 0 0 0", "0 0 0 0"},
           {PerkType::GPSF_AddAttrToElementalPlant, {0, 5, 1}, "0 0 0", "0 0 0 0", "0 0 0 0"},  // none is engraved
           {PerkType::GPSF_AddCommonAttrToXGridPlant, {2, 5}, "0 0 1", "0 0 1 0", "0 0 1 0"},
           {PerkType::GPSF_AllActorAddAttrBuff, {5, kStarBuff, 3}, "0 1* 1*", "0 1* 1* 1*", "0 1* 1* 1*"},
           {PerkType::GPSF_AllActorAddAttrBuff, {5, kStarBuff, 2}, "1* 0 0", "1* 0 0 0", "1* 0 0 0"},
           // The player has no pets.
           {PerkType::GPSF_AllActorAddAttrBuff, {5, kStarBuff, 5}, "0 0 0", "0 0 0 0", "0 0 0 0"},
           {PerkType::GPSF_MainWeaponAndPlantAddAttr, {77, 0, 0}, "0 0 0", "0 0 0 0", "0 0 0 0"},
       }) {
    // A new world for each case, as many of these perks leave their luck behind.
    LuckWorld world;
    SCOPED_TRACE(static_cast<int32_t>(each.type));
    world.Set("0:101 1:103 |");
    const uint32_t perk = world.Perk(each.type, each.params);
    EXPECT_EQ(world.Luck(), each.now);
    world.Set("4:102 |");
    EXPECT_EQ(world.Luck(), each.later);
    world.Player().m_affixDataMgr->RmvAffix(perk, 0);
    EXPECT_EQ(world.Luck(), each.without);
  }
}

TEST(AttributePerks, FollowTheGold) {
  LuckWorld world;
  world.Set("0:101 |");
  world.Perk(PerkType::GPSF_AddCommonAttrToPlantBySunlight, {100, 5});
  // One point for each full 100 gold: 250 gives 2. The perk follows later changes of the gold,
  // down as well as up.
  EXPECT_EQ(world.Luck(), "0 2");
  world.Player().SetGold(150);
  EXPECT_EQ(world.Luck(), "0 1");
  // 150 + 240 = 390, which gives 3, also to the plant that is set afterwards.
  world.Player().AddGold(240, false);
  world.Set("1:102 |");
  EXPECT_EQ(world.Luck(), "0 3 3");
  // A step of 0 gold adds nothing, and the first perk goes on working.
  world.Perk(PerkType::GPSF_AddCommonAttrToPlantBySunlight, {0, 5});
  EXPECT_EQ(world.Luck(), "0 3 3");
}

TEST(AttributePerks, RiseWithTheKindsOfPlants) {
  LuckWorld world;
  // Two kinds of plants reach library 5, three reach library 6. One kind has no row and gives
  // nothing.
  world.Gears({{2, 5}, {3, 6}});
  world.Set("0:101 |");
  world.Perk(PerkType::GPSF_AddGearAttrByPlantTypeNum, {1, 0});
  world.Perk(PerkType::GPSF_AddGearBuffByPlantTypeNum, {1, 0, 1});
  EXPECT_EQ(world.Luck(), "0 0");
  world.Set("1:102 |");
  EXPECT_EQ(world.Luck(), "1 1 1");
  world.Set("2:102 |");
  EXPECT_EQ(world.Luck(), "1 1 1 1") << "a kind that is there already";
  world.Set("3:103 |");
  // A higher step replaces the lower one: 10, not 1 + 10.
  EXPECT_EQ(world.Luck(), "10* 10* 10* 10* 10*");
  // Takes the 103 off the board. Two kinds are left, so the luck falls back to 1 and the star
  // goes.
  world.Do("plant 3 to cell -1");
  EXPECT_EQ(world.Luck(), "1 1 1 1");
}

TEST(AttributePerks, RewardTheLevelsOfHybrids) {
  LuckWorld world;
  world.Gears({{1, 5}, {4, 6}});
  for (BattleHybridPlantData& hybrid : world.PlayerRecord().HybridPlants) hybrid.PlantLevel = 2;
  world.Set("0:101 |");
  world.Perk(PerkType::GPSF_AddGearBuffBuildByHybridTechLvSum, {1});
  world.Set("1:101 |");
  // The star belongs to step 4, so that step is reached, but the luck stays 0: this perk gives the
  // buff of a step and not its attributes.
  EXPECT_EQ(world.Luck(), "0* 0* 0*");
}

TEST(AttributePerks, ChangeHitPoints) {
  LuckWorld world;
  struct Case {
    std::vector<FP> params;
    bool isNew;
    int32_t heroMax, heroHp, plantMax, plantHp, laterMax;
  };
  // 5000 is in ten-thousandths, half of 100 here. A new pick also raises the current hit points,
  // 50 to 100; a repeated one leaves them at 50. With 3, the plant that is already there grows on
  // a new pick only.
  for (const Case& each : std::initializer_list<Case>{
           {{5000, 2}, true, 150, 100, 100, 50, 100},
           {{5000, 2}, false, 150, 50, 100, 50, 100},
           {{5000, 3}, true, 100, 50, 150, 100, 50},  // a new plant has only the bonus
           {{5000, 3}, false, 100, 50, 100, 50, 50},
       }) {
    BoardWorld world;
    PlayerEntity& hero = world.Hero({.Hp = 100});
    world.Set("0:101 |");
    hero.Data->SetHP(50, false);
    world.PlantAt(0)->Data->SetHP(50, false);
    world.Perk(PerkType::GPSF_AddActorMaxHP, each.params, each.isNew);
    world.Set("1:101 |");
    EXPECT_EQ(hero.Data->MaxHp(), each.heroMax);
    EXPECT_EQ(hero.Data->Hp(), each.heroHp);
    EXPECT_EQ(world.PlantAt(0)->Data->MaxHp(), each.plantMax);
    EXPECT_EQ(world.PlantAt(0)->Data->Hp(), each.plantHp);
    EXPECT_EQ(world.PlantAt(1)->Data->MaxHp(), each.laterMax);
  }
  PlayerEntity& hero = world.Hero({.Hp = 100});
  hero.Data->SetHP(20, false);
  // 3010 is 30.1 percent of the maximum of 100, so 20 becomes 50. The repeated pick before it must
  // heal nothing.
  world.Perk(PerkType::GPSF_AddPlayerHP, {3010}, false);
  EXPECT_EQ(hero.Data->Hp(), 20);
  world.Perk(PerkType::GPSF_AddPlayerHP, {3010});
  EXPECT_EQ(hero.Data->Hp(), 50);
}

TEST(AttributePerks, PutBuffsOnMonsters) {
  LuckWorld world;
  world.Row<LevelBaseConfig>([](auto& row) {
    row.LevelID = 2;
    row.ChapterID = row.Stage = 1;
  });
  // One monster at the start and one a second later, so that the buff has to reach a monster that
  // comes after the perk.
  for (int32_t seconds : {0, 1}) {
    world.Row<LevelWaveConfig>([&](auto& row) {
      row.LevelID = 2;
      row.WaveID = 1 + seconds;
      row.PathID = row.MonsterID = row.MonsterNum = 1;
      row.TriggerTime = seconds;
    });
  }
  world.startParam.m_levelID = 2;
  world.Start();
  world.Perk(PerkType::GPSF_AllMonsterAddBuff, {0, kStarBuff});
  world.Seconds(2);
  const auto& monsters = world.Context().logic->GetCurLevelMonsterMgr()->GetMonsters();
  // Stops here if a monster is missing, because the loop below would pass on an empty list.
  ASSERT_EQ(monsters.Count(), 2);
  for (ActorEntity* monster : monsters) EXPECT_TRUE(monster->BuffMgr->GetBuffItem(kStarBuff));
}

// Builds 21 to 24 are a set: two of them bring build 25, four 26.
TEST(AttributePerks, RewardSetsOfBuilds) {
  LuckWorld world;
  world.Row<BuildFetterCfg>([](auto& row) { row.FetterID = row.GearID = row.BuildConLibID = 1; });
  for (uint32_t build = 21; build <= 26; ++build) {
    world.Row<BuildConfig>([&](auto& row) { row.BuildID = build; });
    if (build < 25) {
      world.Row<BuildFetterCondCfg>([&](auto& row) {
        row.BuildConLibID = 1;
        row.BuildID = build;
      });
    } else {
      // Build 25 needs 2 builds of the set, build 26 needs 4.
      world.Row<BuildFetterGearCfg>([&](auto& row) {
        row.GearID = 1;
        row.Gear = build == 25 ? 2 : 4;
        row.BuildID = build;
      });
    }
  }
  AffixDataMgr& builds = *world.Player().m_affixDataMgr;
  // One digit for build 25, then one for build 26: "10" means the first reward alone.
  const auto reward = [&] {
    return std::to_string(builds.GetAffixSelectTimes(25)) + std::to_string(builds.GetAffixSelectTimes(26));
  };
  builds.AddAffix(21, 0, true);
  builds.AddAffix(22, 0, true);
  const uint32_t set = world.Perk(PerkType::GPSF_BuildFetter, {1});
  EXPECT_EQ(reward(), "10") << "builds that he had before count";
  world.Player().m_gpSkillCtrl->LearnNewBuildProcessSkill(23);
  // The same build again. Counted twice it would make four and bring build 26.
  world.Player().m_gpSkillCtrl->LearnNewBuildProcessSkill(23);
  EXPECT_EQ(reward(), "10");
  world.Player().m_gpSkillCtrl->LearnNewBuildProcessSkill(24);
  // The fourth build swaps the reward: 26 comes and 25 goes.
  EXPECT_EQ(reward(), "01");
  builds.RmvAffix(set, 0);
  EXPECT_EQ(reward(), "00");
}

}  // namespace
}  // namespace BattleCore
