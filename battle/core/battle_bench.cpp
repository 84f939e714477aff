// Measures frames with many monsters, on one core and without views.
#include <benchmark/benchmark.h>

#include "base/count_allocations.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/buff/buff_manger.h"
#include "battle/bullet/bullet_mgr.h"
#include "battle/bullet/fly_bullet.h"
#include "battle/display/bullet.h"
#include "battle/display/trigger.h"
#include "battle/search/actor_physics.h"
#include "battle/testing/crowd.h"

namespace BattleCore {
namespace {

// Measures one frame; the rate is in frames per second.
void WalkingMonsters(benchmark::State& state) {
  Crowd crowd(static_cast<int32_t>(state.range(0)));
  const size_t before = allocations;
  for (auto _ : state) crowd.world.step.StepNext();
  state.SetItemsProcessed(state.iterations());
  state.counters["allocations"] =
      benchmark::Counter(static_cast<double>(allocations - before), benchmark::Counter::kAvgIterations);
}

// The same with seven buffs on each monster. Each does damage twice a second, by the whole damage formula.
void MonstersWithTickingBuffs(benchmark::State& state) {
  Crowd crowd(static_cast<int32_t>(state.range(0)));
  TestWorld::BuffRow poison;
  poison.dot.AttrType = 1;
  poison.dot.Param2 = 1;
  poison.tick.TickTime = FP::Half;
  ActorEntity& hero = crowd.world.Hero({.Hp = 100});
  for (int32_t i = 0; i < 7; ++i) {
    const int32_t id = crowd.world.Buff(hero, poison);
    hero.BuffMgr->RmvBuff(id);
    for (ActorEntity* monster : crowd.monsters) {
      monster->Data->SetMaxHp(1'000'000'000);
      monster->Data->SetHpValue(1'000'000'000);
      monster->BuffMgr->AddBuff(id, hero, BuffSource::None);
    }
    crowd.world.Frames(2);  // so that not all buffs tick in the same frame
  }
  crowd.world.Seconds(2);
  const size_t before = allocations;
  for (auto _ : state) crowd.world.step.StepNext();
  state.SetItemsProcessed(state.iterations());
  state.counters["allocations"] =
      benchmark::Counter(static_cast<double>(allocations - before), benchmark::Counter::kAvgIterations);
}

// A hundred and twenty monsters that walk, and bullets that circle among them and go through all they hit.
void FlyingBullets(benchmark::State& state) {
  Crowd crowd(120);
  for (ActorEntity* monster : crowd.monsters) {
    monster->Data->SetMaxHp(1'000'000'000);
    monster->Data->SetHpValue(1'000'000'000);
  }
  SkillElemBullet elem;
  elem.m_bulletData.m_hitActorType = SkillBulletHitActorType::HitThrough;
  elem.m_bulletData.m_hitThroughCount = -1;
  elem.m_bulletData.m_dynamicLifeTime = elem.m_bulletData.m_dontDestryOverLR = 1;
  elem.m_bulletData.m_flyBulletMoveMode.m_flyBulletMoveType = FlyBulletMoveType::AroundFly;
  elem.m_bulletData.m_flyBulletMoveMode.m_fixDir = 90;
  elem.m_bulletTestParam.m_type = SkillBulletTestType::SphereRay;
  elem.m_impactData.m_ImpactType = SkillImpactType::HIT_NO_IMPACT;
  SkillDamageAttr attr;
  attr[0].AttrType = 1;
  attr[0].Param2 = 1;
  const CreateBulletBaseParam base = BulletMgr::CreateBaseParam(crowd.world.Hero({.Hp = 100}), 7, attr, nullptr);
  for (int32_t i = 0; i < state.range(0); ++i) {
    elem.m_bulletData.m_flyBulletMoveMode.m_AroundInitDis = FP(i) / 50;
    crowd.world.Context().bulletMgr->CreateFlyBullet(base, {.elemData = &elem, .initPos = {7, 0, 3}});
    crowd.world.Frames(1);
  }
  crowd.world.Seconds(10);
  const size_t before = allocations;
  for (auto _ : state) crowd.world.step.StepNext();
  state.SetItemsProcessed(state.iterations());
  state.counters["allocations"] =
      benchmark::Counter(static_cast<double>(allocations - before), benchmark::Counter::kAvgIterations);
}

// A bullet's test for hits: on a short way, with a few monsters near it.
void BulletAmongMonsters(benchmark::State& state) {
  Crowd crowd(static_cast<int32_t>(state.range(0)));
  const ActorPhysics& physics = crowd.world.Context().actorMgr->Physics();
  OrderedList<ActorEntity*> hits;
  int32_t i = 0;
  for (auto _ : state) {
    ++i;
    const TSVector from(4 + FP(i % 600) / 100, 0, FP(i % 571) / 100);
    physics.SphereCastActor(from, FP::EN1 * 2, TSVector::right, FP::EN1 * 4, hits, ActorEntitySide::SideAtk,
                            SkillDispTargetType::SkillTargetEnemy, {}, true);
    benchmark::DoNotOptimize(hits);
  }
}

void CircleAmongMonsters(benchmark::State& state) {
  Crowd crowd(static_cast<int32_t>(state.range(0)));
  const ActorPhysics& physics = crowd.world.Context().actorMgr->Physics();
  OrderedList<ActorEntity*> hits;
  for (auto _ : state) {
    physics.SphereOverlapActor({7, 0, 0}, 1, hits, {ActorEntitySide::SideAtk, false},
                               SkillDispTargetType::SkillTargetEnemy);
    benchmark::DoNotOptimize(hits);
  }
}

BENCHMARK(WalkingMonsters)->Arg(50)->Arg(100)->Arg(150)->Arg(200)->Arg(400);
BENCHMARK(MonstersWithTickingBuffs)->Arg(50)->Arg(150)->Arg(400);
BENCHMARK(FlyingBullets)->Arg(200);
BENCHMARK(BulletAmongMonsters)->Arg(50)->Arg(150)->Arg(400);
BENCHMARK(CircleAmongMonsters)->Arg(50)->Arg(150)->Arg(400);

}  // namespace
}  // namespace BattleCore
