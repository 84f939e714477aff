// Behaviours that act once: builds, tips, the end of buffs and of the bearer.
#include <gtest/gtest.h>

#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_helper.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

using Type = BuffFuncType;

constexpr int32_t kBuild = 50, kEffects = 7, kEffect = 9;

TEST(BuffsThatActOnce, GiveABuildForAsLongAsTheyLast) {
  TestWorld world;
  ActorEntity& hero = world.Hero();
  const int32_t fromBuild = world.Buff(hero, {});
  hero.BuffMgr->RmvBuff(fromBuild);
  world.Row<BuildConfig>([](auto& row) {
    row.BuildID = kBuild;
    row.AffixEffectGroupID = kEffects;
  });
  world.Row<AffixEffectGroupCfg>([](auto& row) {
    row.EffectGroupID = kEffects;
    row.AffixEffectType = AffixEffectType::AFFIX_EFFECT_TYPE_SKILL;
    row.AffixEffectLinkID = kEffect;
  });
  world.Row<AffixSkillEffectCfg>([&](auto& row) {
    row.SkillEffectId = kEffect;
    row.BuffTargetType = 2;  // the hero
    row.BuffID1 = fromBuild;
  });
  const int32_t bound = world.Buff(hero, {.func = Type::FuncAddBuildBindBuff, .params = {kBuild}});
  EXPECT_TRUE(hero.BuffMgr->GetBuffItem(fromBuild));
  hero.BuffMgr->RmvBuff(bound);
  EXPECT_FALSE(hero.BuffMgr->GetBuffItem(fromBuild));
  // The end of the battle ends them all, and the build then takes back its buff in the middle of it.
  world.Buff(hero, {.func = Type::FuncAddBuildBindBuff, .params = {kBuild}});
  world.Buff(hero, {});
}

TEST(BuffsThatActOnce, EndOthersAndThemselves) {
  constexpr auto kState = BuffStateID::BUFF_STATE_BURN;
  const int32_t state = static_cast<int32_t>(kState);
  struct Case {
    const char* name;
    Type func;
    BuffStateID state;
    bool othersStay, staysAtOnce, staysInTheEnd;
  };
  const Case cases[] = {
      {"by id, with the next step", Type::FuncRemoveBuff, BuffStateID::BUFF_STATE_NONE, true, true, false},
      {"by state, at once", Type::FuncRemoveBuffByState, BuffStateID::BUFF_STATE_NONE, false, true, true},
      {"its own state too", Type::FuncRemoveBuffByState, kState, false, false, false},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    TestWorld world;
    ActorEntity& hero = world.Hero();
    const int32_t other = world.Buff(hero, {.state = kState, .seconds = 9});
    const int32_t param = each.func == Type::FuncRemoveBuff ? other : state;
    const int32_t id = world.Buff(hero, {.func = each.func, .params = {param}, .state = each.state, .seconds = 9});
    EXPECT_EQ(hero.BuffMgr->GetBuffItem(other) != nullptr, each.othersStay);
    EXPECT_EQ(hero.BuffMgr->GetBuffItem(id) != nullptr, each.staysAtOnce);
    world.Frames(1);
    EXPECT_FALSE(hero.BuffMgr->GetBuffItem(other));
    EXPECT_EQ(hero.BuffMgr->GetBuffItem(id) != nullptr, each.staysInTheEnd);
  }
}

}  // namespace
}  // namespace BattleCore
