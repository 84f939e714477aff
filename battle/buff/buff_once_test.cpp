// Behaviours that act once: builds, tips, and the end of buffs and of the bearer.
#include <gtest/gtest.h>

#include <set>
#include <typeindex>

#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_helper.h"
#include "battle/buff/buff_base_func.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/build.h"
#include "battle/entity/visual_records.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

using Type = BuffFuncType;

// Checks the behaviours through a test world: a buff with a given behaviour and parameters is put
// on a hero or monster, frames are run, and then buffs, hit points or tips are compared. The first
// test instead asks the factory for each number and looks at the class it gets. The ids here link
// the rows of build, effect group and effect that the build test sets up. Delays are tested by
// frame counts just below and above the expected moment.
constexpr int32_t kBuild = 50, kEffects = 7, kEffect = 9;

// A number without a class, or with that of another one, wouldn't be noticed in play.
TEST(BuffFuncs, EachNumberHasAClassOfItsOwn) {
  // For these numbers the factory has to return null. A number that gets a class must leave this
  // set, or the test fails.
  const std::set<Type> without = {Type::FuncNone,
                                  Type::FuncEtraBulletCnt,
                                  Type::FuncSkillLevelUpAddBuff,
                                  Type::FuncCastActiveSkillAddBuff,
                                  Type::FuncFillConditionAddDamageRatio,
                                  Type::FuncAddBuffStackLimit,
                                  Type::Count};
  std::set<std::type_index> classes;
  // Count itself is included, so the factory is also asked for the first number past the real
  // ones.
  for (int32_t number = 0; number <= static_cast<int32_t>(Type::Count); ++number) {
    const auto func = BuffFuncFactory::CreateFunc(static_cast<Type>(number));
    ASSERT_EQ(func == nullptr, without.contains(static_cast<Type>(number))) << number;
    if (func) {
      // typeid gives the class of the object itself only through a reference to it; applied to the
      // pointer it would give the same type each time.
      const BuffBaseFunc& made = *func;
      EXPECT_TRUE(classes.insert(typeid(made)).second) << number;
    }
  }
}

// The tables have buffs with these behaviours, but they only add attributes.
TEST(BuffFuncs, SomeDoNothing) {
  TestWorld world;
  ActorEntity& hero = world.Hero();
  // FuncEtraBulletCnt has no class at all, so this also shows that a buff lives on without a
  // behaviour object.
  for (Type func : {Type::FuncReplaceDefualtBuild, Type::FuncAddSkillAndOptionTrigger, Type::FuncLearnBuildAddBuff,
                    Type::FuncSkillRandomAddbuff, Type::FuncTargetBuildSkillNumAddBuff, Type::FuncEtraBulletCnt,
                    Type::FuncWallHpBelowTriggeAddBuff, Type::FuncRandomSkill}) {
    const int32_t id = world.Buff(hero, {.func = func, .params = {1, 2, 3, 4, 5, 6, 7, 8}});
    world.Hit(hero, world.Monster(), {.damage = 100});
    // The result is dropped so that random numbers drawn by the hit don't count in the check
    // below.
    world.Draws();
    world.Seconds(1);
    // One buff means that the behaviour has neither added another nor ended its own.
    EXPECT_EQ(hero.BuffMgr->GetAllBuffItem().Count(), 1) << static_cast<int32_t>(func);
    EXPECT_EQ(world.Draws(), 0u);
    hero.BuffMgr->RmvBuff(id);
  }
  EXPECT_EQ(world.Reported(), "");
}

TEST(BuffsThatActOnce, GiveABuildForAsLongAsTheyLast) {
  TestWorld world;
  PlayerEntity& hero = world.Hero();
  // Added and removed at once because only its id is needed: the build's effect will give this
  // buff later.
  const int32_t fromBuild = world.Buff(hero, {});
  hero.BuffMgr->RmvBuff(fromBuild);
  // The rows form a chain: build 50 has effect group 7, this links to skill effect 9, and that
  // gives the buff to the hero.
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
  const int32_t giver = world.Buff(hero, {.func = Type::FuncAddBuild, .params = {kBuild}});
  hero.BuffMgr->RmvBuff(giver);
  EXPECT_TRUE(hero.BuffMgr->GetBuffItem(fromBuild)) << "this one stays";
  // The build has to go before the next case, or its buff would already be there and prove
  // nothing.
  hero.RmvBuild(kBuild, 0);
  const int32_t bound = world.Buff(hero, {.func = Type::FuncAddBuildBindBuff, .params = {kBuild}});
  EXPECT_TRUE(hero.BuffMgr->GetBuffItem(fromBuild));
  hero.BuffMgr->RmvBuff(bound);
  EXPECT_FALSE(hero.BuffMgr->GetBuffItem(fromBuild));
  const int32_t ofTheDead = world.Buff(hero, {.func = Type::FuncAddBuildBindBuff, .params = {kBuild}});
  hero.Data->SetHP(0, false);
  hero.SendStateEvent(ActorStateEvent::Actor_Die);
  hero.BuffMgr->RmvBuff(ofTheDead);
  EXPECT_FALSE(hero.BuffMgr->GetBuffItem(fromBuild)) << "also when it ends while he is dead";
  // He has to live again for the last case, which is about ending buffs with the battle.
  hero.OnRelive();
  // The end of the battle ends both buffs. The build then removes its own buff while that goes on.
  world.Buff(hero, {.func = Type::FuncAddBuildBindBuff, .params = {kBuild}});
  // No expectation follows; the test passes if the world can be torn down with both buffs in
  // place.
  world.Buff(hero, {});
}

TEST(BuffsThatActOnce, EndOthersAndThemselves) {
  constexpr auto kState = BuffStateID::BUFF_STATE_BURN;
  const int32_t state = static_cast<int32_t>(kState);
  struct Case {
    const char* name;
    Type func;
    BuffStateID state;
    // The first two are checked right after the buff is added, the last after one more frame.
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
    // Nine seconds are far more than the single frame that is run, so no buff here can end by
    // running out.
    const int32_t other = world.Buff(hero, {.state = kState, .seconds = 9});
    // The same parameter is a buff id for one behaviour and a state number for the other.
    const int32_t param = each.func == Type::FuncRemoveBuff ? other : state;
    const int32_t id = world.Buff(hero, {.func = each.func, .params = {param}, .state = each.state, .seconds = 9});
    EXPECT_EQ(hero.BuffMgr->GetBuffItem(other) != nullptr, each.othersStay);
    EXPECT_EQ(hero.BuffMgr->GetBuffItem(id) != nullptr, each.staysAtOnce);
    world.Frames(1);
    EXPECT_FALSE(hero.BuffMgr->GetBuffItem(other));
    EXPECT_EQ(hero.BuffMgr->GetBuffItem(id) != nullptr, each.staysInTheEnd);
  }
}

TEST(BuffsThatActOnce, KillTheBearer) {
  TestWorld world;
  ActorEntity& monster = world.Monster();
  // 9900 stands for 0.99 seconds: 29 frames must fall short of it, and 31 must reach it.
  world.Buff(monster, {.func = Type::FuncKillSelf, .params = {9900}});
  world.Frames(29);
  EXPECT_FALSE(monster.IsDied());
  world.Frames(2);
  EXPECT_TRUE(monster.IsDied());
}

TEST(BuffsThatActOnce, KillNoHeroWhoComesBackByHimself) {
  TestWorld world;
  PlayerEntity& hero = world.Hero({.Hp = 50});
  // The first kill meets the one automatic revival and leaves him at 50 hit points; the second
  // finds none left and kills him. No frames are run, so both must act at once.
  world.Player().AutoReliveNum = 1;
  for (const bool isDead : {false, true}) {
    world.Buff(hero, {.func = Type::FuncKillSelf});
    EXPECT_EQ(hero.IsDied(), isDead);
    EXPECT_EQ(hero.Data->Hp(), isDead ? 0 : 50);
  }
}

TEST(BuffsThatActOnce, GiveAMonsterMoreLives) {
  TestWorld world;
  ActorEntity& hero = world.Hero();
  ActorEntity& monster = world.Monster({.Hp = 100});
  // Keeps the dead monster in the battle beyond the one second that his revival takes.
  monster.ConfigData.m_diedDestroyTime = 9;
  monster.Data->ReliveCnt = 2;
  monster.Data->BaseData().Atk = 1000;
  // The loss of maximum hit points is reckoned from this value, not from the current maximum.
  monster.Data->OriginalMaxHp = 100;
  const int32_t id = world.Buff(monster, {.func = Type::FuncMonsterRevive, .params = {5001, 8001, 2001}});
  // Attack goes 1000, 800, 640 and the maximum 100, 80, 60; he comes back with half of the new
  // maximum, so 40 and then 30.
  for (const auto& [atk, maxHp, hp] : {std::tuple(800, 80, 40), {640, 60, 30}}) {
    world.Hit(hero, monster, {.damage = 1000});
    EXPECT_TRUE(monster.IsDied());
    // OnDie counts down at the moment of death, so this is already true in the second round, while
    // the timer is still waiting.
    if (monster.Data->ReliveCnt == 0) monster.BuffMgr->RmvBuff(id);  // he is revived although the buff has ended
    world.Frames(32);
    EXPECT_FALSE(monster.IsDied());
    EXPECT_EQ(monster.Data->BaseData().Atk, atk);
    EXPECT_EQ(monster.Data->MaxHp(), maxHp);
    EXPECT_EQ(monster.Data->Hp(), hp);
  }
  // By now the lives are used up and the buff is gone, so this death is final.
  world.Hit(hero, monster, {.damage = 1000});
  world.Frames(32);
  EXPECT_TRUE(monster.IsDied());
}

TEST(BuffsThatActOnce, ReviveNobodyWithoutHitPoints) {
  TestWorld world;
  PlayerEntity& hero = world.Hero();
  ActorEntity& monster = world.Monster({.Hp = 100});
  monster.ConfigData.m_diedDestroyTime = 9;
  monster.Data->ReliveCnt = 1;
  monster.Data->OriginalMaxHp = 100;
  // The last parameter is the whole original maximum: the loss of 100 isn't below the 100 he has,
  // so no timer is started.
  world.Buff(monster, {.func = Type::FuncMonsterRevive, .params = {5001, 8001, 10000}});
  world.Hit(hero, monster, {.damage = 1000});
  world.Frames(32);
  EXPECT_TRUE(monster.IsDied());
}

// Collects the tips as text in the form "player:text ", so that one comparison shows number, order
// and content.
struct TipView : IEntityVisual {
  std::string tips;
  void OnEntityEvent(EntityVisualEvent event, const VisualParam& param) override {
    if (event != EntityVisualEvent::BUFF_SHOW_TIP) return;
    const auto& tip = param.Record<BuffFuncShowTipParam>();
    tips += std::to_string(tip.PlayerID) + ":" + std::to_string(tip.TextID) + " ";
  }
};

TEST(BuffsThatActOnce, ShowTheirPlayerATip) {
  // Declared before the world so that it is destroyed after it, since the world keeps a pointer to
  // it.
  TipView view;
  TestWorld world;
  BattleLevelLogic& logic = *world.Context().logic;
  // Must be registered before CreateVisual, which asks for the view. The free function does
  // nothing, as the view lives on the stack.
  world.Start().VisualFactory().RegVisualFactory(
      EntityTypeDefine::BattleLevelLogic,
      EntityVisualFactory::Alloc::Fn(&view, [&](EntityTypeDefine, Entity&) -> IEntityVisual* { return &view; }),
      EntityVisualFactory::Free::Fn(&view, [](EntityTypeDefine, IEntityVisual*) {}));
  logic.CreateVisual();
  world.Buff(world.Hero(), {.func = Type::FuncShowTip, .params = {77}});
  // The record reaches the view with the next frame, not inside the call that adds the buff.
  world.Frames(1);
  EXPECT_EQ(view.tips, "1001:77 ");
}

}  // namespace
}  // namespace BattleCore
