/*
 * Runs hits through a small battle and checks what they leave behind. Most tests hand a ready
 * damage to world.Hit or SendSkillImpacted and look at hit points, bars, draws, the kill record or
 * the push. The Damage fixture instead calls CalWeaponDamage and checks the figure without
 * applying it. Draws are counted as strictly as damage, because one draw too many or too few
 * shifts those after it.
 */
#include <gtest/gtest.h>

#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_helper.h"
#include "battle/actor/skill_attr_cmpt.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_entity_mgr.h"
#include "battle/shot/skill_damage_helper.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

TEST(Hits, AScriptedOneKillsAMonster) {
  const auto play = [] {
    TestWorld world;
    ActorEntity& hero = world.Hero();
    ActorEntity& monster = world.Monster({.Hp = 100});
    world.Hit(hero, monster, {.damage = 60}, {.m_skillId = 11});
    EXPECT_EQ(monster.Data->Hp(), 40);
    world.Hit(hero, monster, {.damage = 60}, {.m_skillId = 11});
    EXPECT_TRUE(monster.IsDied());
    EXPECT_EQ(monster.KillCasterId, hero.ActorID);
    EXPECT_EQ(monster.KillerSkillImpactSource.m_skillId, 11u);
    // The second hit found just 40 points left, yet the record books its full 60: 60 + 60 = 120.
    EXPECT_EQ(world.Player().m_playerEntityMgr->GetCurAllDamage(), 120);
    world.Frames(10);
    return world.Start().StateHash();
  };
  // Two runs of the same script must end in the same state hash, so a result that depends on
  // anything but the script fails here.
  EXPECT_EQ(play(), play());
}

TEST(Hits, GoThroughTheBarsOfHitPoints) {
  struct Case {
    int32_t bars, hp, damage;
    int32_t barsLeft, hpLeft;
    bool isDead;
  };
  // With 100 points to a bar, 10 - 30 leaves 20 missing, so one of the 3 bars goes and the next
  // stands at 80. 10 - 210 leaves 200 missing, which uses up the other two bars as well. Healing
  // by 200 stops at the top of the current bar and gives no bar back.
  const Case cases[] = {
      {3, 10, 30, 2, 80, false},   // into the next bar
      {3, 10, 210, 0, 0, true},    // beyond the last one
      {2, 10, 10, 1, 100, false},  // just one bar
      {1, 10, 10, 0, 0, true},     //
      {2, 10, -200, 2, 100, false}, {2, 10, 0, 2, 10, false},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.damage);
    TestWorld world;
    ActorEntity& monster = world.Monster({.Hp = 100});
    monster.Data->SetHpCount(each.bars);
    monster.Data->SetHP(each.hp, false);
    world.Hit(world.Hero(), monster, {.damage = each.damage});
    EXPECT_EQ(monster.Data->HpCount(), each.barsLeft);
    EXPECT_EQ(monster.Data->Hp(), each.hpLeft);
    EXPECT_EQ(monster.IsDied(), each.isDead);
  }
}

TEST(Hits, DrawForActorsWithSkillAttributes) {
  TestWorld world;
  ActorEntity& hero = world.Hero();
  ActorEntity& monster = world.Monster();
  // Reading the counter also resets it, so this call drops the draws made while the world was set
  // up.
  world.Draws();
  world.Hit(hero, monster, {});
  EXPECT_EQ(world.Draws(), 0u);
  world.Hit(monster, hero, {});
  EXPECT_EQ(world.Draws(), 1u);
  // A dead target leaves OnSkillImpact before ProcessAttr, so the next hit draws nothing although
  // the hero has skill attributes.
  hero.SendStateEvent(ActorStateEvent::Actor_Die);
  world.Hit(monster, hero, {});
  EXPECT_EQ(world.Draws(), 0u);
}

TEST(Hits, PushTheirTarget) {
  TestWorld world;
  ActorEntity& hero = world.Hero();
  ActorEntity& monster = world.Monster({.Hp = 100});
  world.Seconds(1);
  SkillImpactData impact;
  impact.m_ImpactType = SkillImpactType::HIT_BACKOFF;
  impact.m_backOffDist = 3;
  impact.m_backOffTime = FP::Half;
  const auto hit = [&] {
    DamageInfo damage{.damage = 1, .impactDir = TSVector::forward};
    ActorEntityHelper::SendSkillImpacted(monster, hero, damage, impact, {});
  };
  const FP start = monster.Position().z;
  hit();
  // This hit arrives while the first push is still running and starts no second one; otherwise the
  // monster would end up well beyond 3.
  hit();
  world.Seconds(2);
  // The push moves in whole frames, and its last frame begins before the time is over.
  EXPECT_LT(FP::Abs(monster.Position().z - start - 3), FP::EN1 * 3);
  EXPECT_GT(monster.Position().z, start + 2);
}

// A hit with an attack of 100 and a damage of one time that, where a case names nothing else.
class Damage : public testing::Test {
 protected:
  // A hit that lands costs three draws: whether it hits, whether it is critical and whether it
  // kills at once. A miss stops after the first.
  struct Case {
    const char* name;
    ActorAttrData source, target;
    int32_t expected;
    uint64_t draws;
  };
  // Calculates one hit in a fresh world. The counter is reset just before the call, so that the
  // draws compared are those of the calculation alone.
  static DamageInfo Work(TestWorld& world, const Case& each) {
    ActorEntity& hero = world.Hero(each.source);
    ActorEntity& monster = world.Monster(each.target);
    monster.Data->DefenseFactor = 100;
    SkillAttrDamageData attr;
    attr.AttrType = 1;
    attr.MagicType = SkillMagicType::SKILL_MAGIC_FIRE;
    attr.DamageType = SkillDamageType::SKILL_DAMAGE_BOOM;
    attr.Param1 = 1;
    HitInfo hit;
    hit.sourceActor = hero;
    hit.targetActor = monster;
    hit.skillID = 11;
    DamageInfo damage;
    world.Draws();
    world.Context().damageHelper->CalWeaponDamage(hit, damage, 1, attr);
    EXPECT_EQ(world.Draws(), each.draws);
    return damage;
  }
};

TEST_F(Damage, FollowsTheAttributes) {
  const auto with = [](auto set) {
    ActorAttrData attributes{.Atk = 100, .Hp = 1000};
    set(attributes);
    return attributes;
  };
  const ActorAttrData plain = with([](auto&) {});
  // A ratio of 2 makes an outcome certain: a dodge of 2 gives a hit chance of 1 - 2 = -1, and a
  // critical rate of 2 is above whatever is drawn. CritMulti is added to 1, so 1 doubles the
  // damage, and a resistance of one half leaves 100 * 1.5 = 150.
  const Case cases[] = {
      {"plain", plain, plain, 100, 3},
      {"missed: one draw, and nothing is written", plain, with([](auto& a) { a.DodgeRatio = 2; }), 0, 1},
      {"a sure critical hit", with([](auto& a) { a.CritRatio = 2, a.CritMulti = 1; }), plain, 200, 3},
      {"its resistance", with([](auto& a) { a.CritRatio = 2, a.CritMulti = 1; }),
       with([](auto& a) { a.ResistCritMulti = FP::Half; }), 150, 3},
      {"element", with([](auto& a) { a.FireAtkAddition = FP::Half; }), plain, 150, 3},
      {"another element", with([](auto& a) { a.WaterAtkAddition = FP::Half; }), plain, 100, 3},
      {"kind of damage", with([](auto& a) { a.BoomDamageAddition = FP::Half; }), plain, 150, 3},
      {"against monsters", with([](auto& a) { a.MonsterDamageAddition = FP::Half; }), plain, 150, 3},
      {"against bosses", with([](auto& a) { a.BossDamageAddition = FP::Half; }), plain, 100, 3},
      {"defence: 100 / (100 + 100)", plain, with([](auto& a) { a.Shield = 100; }), 50, 3},
      {"pierced", with([](auto& a) { a.Penetrate = 100; }), with([](auto& a) { a.Shield = 100; }), 100, 3},
      {"no more than there is", with([](auto& a) { a.Atk = 5000; }), plain, 1000, 3},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    TestWorld world;
    // Lets defence take up to the whole damage, so that the cap doesn't cut the half expected in
    // the defence case.
    world.Param(FuncIdDef::DefenseMaxDamageReductionRatio, 1);
    const DamageInfo damage = Work(world, each);
    EXPECT_EQ(damage.damage, each.expected);
    EXPECT_EQ(damage.isMiss, each.draws == 1);
  }
}

// A revived hero has all hit points again, so rules for actors "below x %" don't apply.
TEST(Hits, ThatUseUpARevivalKillNobody) {
  TestWorld world;
  PlayerEntity& hero = world.Hero({.HpCount = 1, .Hp = 100});
  ActorEntity& monster = world.Monster();
  // One automatic revival is used up by the first hit of 500, which must leave the hero alive and
  // full. The second hit finds none left and kills.
  world.Player().AutoReliveNum = 1;
  for (bool dies : {false, true}) {
    world.Hit(monster, hero, {.damage = 500});
    EXPECT_EQ(hero.IsDied(), dies);
    if (dies) hero.OnRelive();
    EXPECT_FALSE(hero.IsDied());
    EXPECT_EQ(hero.Data->Hp(), 100);
    EXPECT_EQ(hero.Data->HpPercent(), FP::One);
  }
}

}  // namespace
}  // namespace BattleCore
