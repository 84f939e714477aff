// Chains of lightning and lasers: skills whose shots know their target.
#include <gtest/gtest.h>

#include "battle/actor/actor_data.h"
#include "battle/bullet/bullet_mgr.h"
#include "battle/display/shoot_point.h"
#include "battle/skill/skill_caster.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

// The hero casts a skill with the element. Each hit does a tenth of his attack. Three monsters stand in a row
// ahead of him, a step apart.
struct Targeted {
  // `place` chooses the list of the skill that gets the element, so the same setup serves chains
  // and lasers. The cast happens here, at the nearest monster; time passes only when the test lets
  // it.
  template <class Elem>
  Targeted(List<Elem> SkillDispData::*place, const Elem& elem, ActorAttrData attributes = {}) {
    attributes.Atk = attributes.Hp = 100;
    attributes.HitRatio = 1;
    ActorEntity& hero = world.Hero(attributes);
    for (int32_t i = 0; i < 3; ++i) monsters.push_back(&world.Monster({.Hp = 100}, {0, 0, 2 + i}));
    SkillDispData elements;
    (elements.*place).push_back(elem);
    SkillBaseConfg skill;
    skill.SkillType = SkillType::ATTACH_SKILL;
    skill.NoTargetCaster = 1;
    skill.AttrDamageData[0].AttrType = 1;
    skill.AttrDamageData[0].Param1 = FP::EN1;
    hero.Caster->PlaySkill(world.Skill(elements, skill), *monsters[0]);
  }
  // A hit takes 10 of 100 points, so the points lost divided by 10 count the hits: a monster at 70
  // gives 3.
  std::vector<int32_t> Hits() const {
    std::vector<int32_t> hits;
    for (const ActorEntity* monster : monsters) hits.push_back((100 - monster->Data->Hp()) / 10);
    return hits;
  }
  bool IsOver() { return world.Context().bulletMgr->GetBullets().Empty(); }

  TestWorld world;
  std::vector<ActorEntity*> monsters;
};

TEST(LightChains, JumpFromTargetToTarget) {
  struct Case {
    const char* name;
    void (*change)(SkillLightChainData&);
    std::vector<int32_t> afterHalfASecond, inTheEnd;
  };
  // Three targets need two jumps, and after half a second the chain has reached only the second of
  // them.
  const Case cases[] = {
      {"one target", [](auto&) {}, {1, 0, 0}, {1, 0, 0}},
      {"three targets", [](auto& d) { d.m_reflectCount = 2 + FP::Half; }, {1, 1, 0}, {1, 1, 1}},
      {"later", [](auto& d) { d.m_delayMove = FP::Half; }, {0, 0, 0}, {1, 0, 0}},
      {"three chains",
       [](auto& d) {
         // The first chain isn't counted in m_seqTimeBulletNum: two more follow it, which makes
         // three hits.
         d.m_seqTimeBulletNum = 2;
         d.m_seqTimeBulletInterval = FP::Half;
       },
       {1, 0, 0},
       {3, 0, 0}},
      {"never from the ground",
       [](auto& d) { d.m_position.m_type = SkillElemPositionType::FromHitPoint; },
       {0, 0, 0},
       {0, 0, 0}},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    SkillElemLightChain elem;
    elem.m_impactData.m_ImpactType = SkillImpactType::HIT_NO_IMPACT;
    each.change(elem.m_chainData);
    Targeted cast(&SkillDispData::m_allElemLightChain, elem);
    // Fifteen frames are half a second.
    cast.world.Frames(15);
    EXPECT_EQ(cast.Hits(), each.afterHalfASecond);
    cast.world.Seconds(3);
    EXPECT_EQ(cast.Hits(), each.inTheEnd);
    EXPECT_TRUE(cast.IsOver());
  }
}

struct Misses {
  void OnHit(ActorRef, DamageInfo& damage, const SkillImpactData&, const SkillImpactSource&) {
    count += damage.isMiss;
  }
  int32_t count = 0;
};

TEST(LightChains, StrikeEachTargetAnew) {
  SkillElemLightChain elem;
  elem.m_impactData.m_ImpactType = SkillImpactType::HIT_NO_IMPACT;
  elem.m_chainData.m_reflectCount = 3;
  Targeted cast(&SkillDispData::m_allElemLightChain, elem);
  ResAttrImpactData dodges;
  dodges.DataType = ActorAttrDataType::DodgeRatio;
  dodges.AddType = ActorAttrAddType::ABSOLUTE_VAL;
  // A dodge ratio of 2 outweighs the hero's hit ratio of 1, so the monster in the middle is sure
  // to be missed.
  dodges.Value = 2;
  cast.world.Buff(*cast.monsters[1], {.attributes = {dodges}});
  Misses misses;
  for (ActorEntity* monster : cast.monsters) monster->Event.SkillImpacted.Add<&Misses::OnHit>(&misses);
  cast.world.Seconds(2);
  EXPECT_EQ(cast.Hits(), (std::vector{1, 0, 1}));
  // The event is raised for a miss too. One target dodges, yet the chain goes on and hits the
  // third: a miss doesn't carry over.
  EXPECT_EQ(misses.count, 1);
}

TEST(FocusLasers, StayOnTheirTarget) {
  struct Case {
    const char* name;
    void (*change)(SkillElemFocusLaser&);
    std::vector<int32_t> hits;
    ActorAttrData attributes = {};
  };
  // The target then takes hits of its own once a second in place of those of the beam, so two
  // seconds give 2 hits instead of 4.
  const auto alsoStrikes = [](SkillElemFocusLaser& e) {
    e.m_targetAnotherHit = 1;
    e.m_targetImpactData.m_impcatMinInteravl = 1;
  };
  // A lifetime of 2 with a hit each 0.5 seconds gives 4 hits. A SkillDuration of 0.5 makes the
  // laser last 2 * 1.5 = 3 seconds, which gives 6.
  const Case cases[] = {
      {"and hit all on the way", [](auto&) {}, {4, 0, 0}},
      {"longer", [](auto&) {}, {6, 0, 0}, {.SkillDuration = FP::Half}},
      {"and strike it", alsoStrikes, {2, 0, 0}},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    SkillElemFocusLaser elem;
    elem.m_lifeTime = 2;
    elem.m_laserImpactData.m_ImpactType = elem.m_targetImpactData.m_ImpactType = SkillImpactType::HIT_NO_IMPACT;
    elem.m_laserShootTestParam.m_type = SkillShootTestType::SHOOTTEST_DYNAMIC_RAY;
    // A count of 0 sets no limit, so the lifetime decides how many hits there are.
    elem.m_laserShootFireCount.m_fireCount = 0;
    elem.m_laserShootFireCount.m_fireInterval = FP::Half;
    elem.m_laserShootFireCount.m_minTargetImpactDurTime = 0;
    each.change(elem);
    Targeted cast(&SkillDispData::m_AllElemFocusLaser, elem, each.attributes);
    // More than the longest life of 3 seconds, so the laser must have ended in each case.
    cast.world.Seconds(4);
    EXPECT_EQ(cast.Hits(), each.hits);
    EXPECT_TRUE(cast.IsOver());
  }
}

// The laser hits the next target as soon as its beam has reached it.
TEST(FocusLasers, FindAnotherTarget) {
  SkillElemFocusLaser elem;
  // Far longer than the test runs, so that the laser can end only for want of a target.
  elem.m_lifeTime = 9;
  elem.m_laserImpactData.m_ImpactType = SkillImpactType::HIT_NO_IMPACT;
  elem.m_laserShootFireCount.m_fireCount = 1;
  elem.m_laserShootFireCount.m_delayStart = 1;
  elem.m_laserShootTestParam.m_type = SkillShootTestType::SHOOTTEST_DYNAMIC_RAY;
  Targeted cast(&SkillDispData::m_AllElemFocusLaser, elem);
  for (ActorEntity* monster : cast.monsters) {
    EXPECT_FALSE(cast.IsOver());
    // Takes all 100 points and so kills the monster the laser is on. The eight frames after it
    // give the beam time to move on. Three rounds are 24 frames, which is less than a second.
    cast.world.Hit(cast.world.Hero(), *monster, {.damage = 100});
    cast.world.Frames(8);
  }
  EXPECT_TRUE(cast.IsOver()) << "nobody is left";
}

}  // namespace
}  // namespace BattleCore
