// What frames full of monsters cost, on one core and without views.
#include <benchmark/benchmark.h>

#include "base/count_allocations.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/display/trigger.h"
#include "battle/search/actor_physics.h"
#include "battle/testing/crowd.h"

namespace BattleCore {
namespace {

// One frame; the rate is frames per second.
void WalkingMonsters(benchmark::State& state) {
  Crowd crowd(static_cast<int32_t>(state.range(0)));
  const size_t before = allocations;
  for (auto _ : state) crowd.world.step.StepNext();
  state.SetItemsProcessed(state.iterations());
  state.counters["allocations"] =
      benchmark::Counter(static_cast<double>(allocations - before), benchmark::Counter::kAvgIterations);
}

// A bullet that looks for hits: a short way, a few monsters near it.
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
BENCHMARK(BulletAmongMonsters)->Arg(50)->Arg(150)->Arg(400);
BENCHMARK(CircleAmongMonsters)->Arg(50)->Arg(150)->Arg(400);

}  // namespace
}  // namespace BattleCore
