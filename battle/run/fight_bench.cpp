// Whole fights with everything that belongs to them, from the tables in content/battle/garden. Run in the root of
// the sources. The label is the hash of the last frame: a faster battle must not be another one.
#include <benchmark/benchmark.h>

#include "base/count_allocations.h"
#include "base/format.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/buff/buff_manger.h"
#include "battle/bullet/bullet_mgr.h"
#include "battle/files/config_folder.h"
#include "battle/lut/built_lut.h"
#include "battle/run/battle_runner.h"
#include "battle/run/robot_input.h"

namespace BattleCore {
namespace {

const ConfigSet& Tables() {
  static const ConfigFolder folder("content/battle/garden/tables");
  static const ConfigSet config(folder);
  return config;
}

StartLevelParam ReadStart(const std::string& name) {
  LoadBuiltLut();
  StartLevelParam start;
  ReadRecordFile("content/battle/garden/" + name + ".txt", start);
  return start;
}

void Count(benchmark::State& state, const Battle& battle) {
  const BattleContext& context = battle.Context();
  int32_t monsters = 0, plants = 0, buffs = 0;
  for (const ActorEntity* actor : context.actorMgr->GetAllActors()) {
    monsters += actor->ActorType() == ActorEntityType::eMonster;
    plants += actor->ActorType() == ActorEntityType::ePlant;
    buffs += actor->BuffMgr->GetAllBuffItem().Count();
  }
  state.counters["monsters"] = monsters;
  state.counters["plants"] = plants;
  state.counters["buffs"] = buffs;
  state.counters["bullets"] = context.bulletMgr->GetBullets().Count();
}

// One frame of a battle with many actors; the rate is frames per second.
void BusyFrame(benchmark::State& state) {
  BattleRunner run(Tables(), ReadStart("late"), {});
  run.Run(20 * 30);
  const size_t before = allocations;
  for (auto _ : state) run.step.StepNext();
  state.SetItemsProcessed(state.iterations());
  state.counters["allocations"] =
      benchmark::Counter(static_cast<double>(allocations - before), benchmark::Counter::kAvgIterations);
  Count(state, run.battle);
  state.SetLabel(Format("{0} after {1} frames", run.battle.StateHash(), run.step.CurrFrameId()));
}

// A whole level that a robot plays, with all it takes to begin and to end it. Battles share nothing that changes,
// so more threads shall play more of them.
void WholeLevel(benchmark::State& state) {
  const StartLevelParam start = ReadStart("long");
  int64_t frames = 0;
  uint64_t hash = 0;
  for (auto _ : state) {
    RobotInput robot(2);
    BattleRunner run(Tables(), start, {.source = &robot});
    run.Run(kMostFrames);
    frames += run.step.CurrFrameId();
    hash = run.battle.StateHash();
  }
  state.SetItemsProcessed(frames);
  if (state.thread_index() == 0) state.SetLabel(Format("{0}", hash));
}

BENCHMARK(BusyFrame)->Iterations(3000);
BENCHMARK(WholeLevel)->Unit(benchmark::kMillisecond)->Threads(1)->Threads(8)->UseRealTime();

}  // namespace
}  // namespace BattleCore
