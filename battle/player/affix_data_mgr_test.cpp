/*
 * Tests that builds reach the right actors, leave them again, and give way to those of weapons.
 * The fixture sets up four small builds whose single effect is a buff, so the text from Buffs
 * shows at a glance who has what. The tests change picks through the manager and compare that
 * text, the counts and the order of the records.
 */
#include "battle/player/affix_data_mgr.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/buff.h"

#include <gtest/gtest.h>

#include "battle/actor/plant_entity.h"
#include "battle/actor/skill_attr_cmpt.h"
#include "battle/player/battle_player.h"
#include "battle/testing/board_world.h"

namespace BattleCore {
namespace {

// Build 10 + n gives buff n to the targets of type n; 1 is about the pea, 3 about the element of fire.
struct Builds : BoardWorld {
  // One number runs through the whole chain: build 11 leads to group 1, effect 1 and buff 1 for
  // target type 1. The buffs have no end, so one that vanishes was removed and did not run out.
  Builds() {
    for (uint32_t type = 1; type <= 4; ++type) {
      Row<BuffConfig>([&](auto& row) {
        row.BuffID = type;
        row.TimeType = BuffTimeType::BUFF_TIME_INFINIT;
      });
      Row<BuffAttrConfig>([&](auto& row) {
        row.BuffID = type;
        row.StackNum = 1;
      });
      Row<AffixSkillEffectCfg>([&](auto& row) {
        row.SkillEffectId = row.BuffTargetType = row.BuffID1 = type;
        row.BuffTargetParam = type == 3 ? 2 : 0;
      });
      Row<AffixEffectGroupCfg>([&](auto& row) {
        row.EffectGroupID = row.AffixEffectLinkID = type;
        row.AffixEffectType = AffixEffectType::AFFIX_EFFECT_TYPE_SKILL;
      });
      Row<BuildConfig>([&](auto& row) {
        row.BuildID = 10 + type;
        row.AffixEffectGroupID = type;
        row.RelevanceID = type == 1 ? kPea : 0;
      });
    }
  }
  AffixDataMgr& Mgr() { return *Player().m_affixDataMgr; }
  // The buffs of the hero, then those of the plants by their cell.
  std::string Buffs() {
    std::string text = "hero";
    AddBuffs(*Player().MainPlayerEntity(), text);
    for (int32_t cell = 0; cell < 15; ++cell) {
      PlantEntity* plant = PlantAt(cell);
      // A plant can be found from a cell other than its GridIdx. It is written at that one cell,
      // so it appears once.
      if (!plant || plant->GridIdx() != cell) continue;
      text += " " + std::to_string(cell);
      AddBuffs(*plant, text);
    }
    return text;
  }
  static void AddBuffs(ActorEntity& actor, std::string& text) {
    for (int32_t buff = 1; buff <= 4; ++buff) {
      if (actor.BuffMgr->GetBuffItem(buff)) text += ":" + std::to_string(buff);
    }
  }
};

TEST(Builds, AreForTheirTargetsNowAndLater) {
  Builds world;
  world.Set("0:101 1:107 2:201 |");
  world.Frames(1);
  // There is no row for build 99, so adding it must change nothing. Buff 4 of build 14 shows up
  // nowhere below, as no actor here is a target of type 4.
  for (uint32_t build : {11, 12, 13, 14, 99}) world.Mgr().AddAffix(build, 0, true);
  EXPECT_EQ(world.Buffs(), "hero:2 0:1 1:3 2:1") << "a hybrid hears what its part hears";
  // This plant comes after the picks. It can get buff 3 only by reading the manager's lists when
  // it starts.
  world.Set("3:107 |");
  world.Frames(1);
  EXPECT_EQ(world.Buffs(), "hero:2 0:1 1:3 2:1 3:3");
  world.Mgr().RmvAffix(11, 0);
  world.Mgr().RmvAffix(13, 0);
  // The second removal finds no pick of 13 and must do nothing.
  world.Mgr().RmvAffix(13, 0);
  EXPECT_EQ(world.Buffs(), "hero:2 0 1 2 3");
}

TEST(Builds, MayBeForOneActorOnly) {
  Builds world;
  world.Set("0:101 1:101 |");
  const uint32_t first = world.PlantAt(0)->ActorID, second = world.PlantAt(1)->ActorID;
  world.Mgr().AddAffix(11, second, true);
  EXPECT_EQ(world.Buffs(), "hero 0 1:1");
  world.Mgr().AddAffix(11, first, true);
  world.Mgr().AddAffix(11, 0, true);
  // The count takes in picks for one actor as well as those for all.
  EXPECT_EQ(world.Mgr().GetAffixSelectTimes(11), 3);
  // No pick was made for actor 7777, so nothing goes. The next call removes the pick for the
  // second plant, which leaves those for the first plant and for all.
  world.Mgr().RmvAffix(11, 7777);
  world.Mgr().RmvAffix(11, second);
  ASSERT_EQ(world.Mgr().GetAllEffectDataList().Count(), 2);
  EXPECT_EQ(world.Mgr().GetAllEffectDataList()[0]->ThisActorIdOnly, first);
  world.Mgr().RmvAffix(11, 0);
  EXPECT_EQ(world.Mgr().GetAllEffectDataList()[0]->ThisActorIdOnly, first) << "the latest one went";
}

TEST(Builds, OfOneActorGoInTheOrderInWhichTheyCame) {
  Builds world;
  const uint32_t plant = world.Plant(0).ActorID;
  // Removing 11 for this plant takes its first pick and leaves 12, 11. If the latest went instead,
  // the list would start with 11.
  for (uint32_t build : {11, 12, 11}) world.Mgr().AddAffix(build, plant, true);
  world.Mgr().RmvAffix(11, plant);
  ASSERT_EQ(world.Mgr().GetAllEffectDataList().Count(), 2);
  EXPECT_EQ(world.Mgr().GetAllEffectDataList()[0]->AffixID, 12u);
}

// The weapon of the pea puts build 12 in place of 11 from its second star on.
TEST(Builds, AreReplacedByThoseOfWeapons) {
  struct Case {
    uint32_t stars;
    int32_t plantLevel;
    bool isReplaced;
  };
  // The row asks for star 2 and build 11 for level 5. One star is too few, two are just enough,
  // three are more than enough, and at level 4 even three stars do not help.
  for (const Case& each : std::initializer_list<Case>{{1, 9, false}, {2, 9, true}, {3, 9, true}, {3, 4, false}}) {
    Builds world;
    world.Row<PlantExclusiveConfig>([](auto& row) {
      row.ID = 7;
      row.PlantID = BoardWorld::kPea;
      row.StarLimit = 5;
    });
    world.Row<PlantExclusiveStarConfig>([](auto& row) {
      row.ID = 7;
      row.Star = 2;
      row.UnLockBuildId = 12;
      row.replaceBuildId = 11;
    });
    world.Row<PlantUnlockConfig>([](auto& row) {
      row.PlantID = BoardWorld::kPea;
      row.Level = 5;
      row.UnlockBuildID = 11;
    });
    // Stars and level must be set before the battle starts, because the manager reads them once,
    // in its constructor.
    BattleBasePlantData& pea = world.PlayerRecord().BasePlantData[0];
    pea.Level = each.plantLevel;
    pea.HasExcData = true;
    pea.ExcData.StarLv = each.stars;
    world.Set("0:101 |");
    EXPECT_EQ(world.Mgr().GetReplaceBuild(11), each.isReplaced ? 12u : 11u);
    // Build 12 is in a weapon row, so the true passed in has no effect. No weapon brings 13, so
    // there it is the answer.
    EXPECT_EQ(world.Mgr().CheckReplaceBuildUnLock(12, true), each.isReplaced);
    EXPECT_TRUE(world.Mgr().CheckReplaceBuildUnLock(13, true));
    world.Mgr().AddAffix(11, 0, true);
    // With the swap, build 12 gives buff 2 to the hero and the pea gets nothing. Without it, build
    // 11 gives buff 1 to the pea.
    EXPECT_EQ(world.Buffs(), each.isReplaced ? "hero:2 0" : "hero 0:1");
    EXPECT_EQ(world.Mgr().GetAffixSelectTimes(11), 1);
    // The old id is enough to remove the build that took its place.
    world.Mgr().RmvAffix(11, 0);
    EXPECT_EQ(world.Buffs(), "hero 0");
  }
}

}  // namespace
}  // namespace BattleCore
