// Runs through numbers, random draws, sorts and timers, and makes one hash of all results. It must be the same
// with every compiler, optimization level and machine, because a server plays the battles again.
#include <gtest/gtest.h>

#include <thread>

#include "battle/frame/timer.h"
#include "battle/lut/built_lut.h"
#include "battle/num/collections_util.h"
#include "battle/num/state_hash.h"
#include "battle/num/ts_quaternion.h"

namespace BattleCore {
namespace {

// Depends on the order of the steps in LongRun as well as on the results, so a change to either
// needs a new value here.
constexpr uint64_t kExpected = 16741533028282694811u;

struct Walker {
  int32_t id;
  TSVector place;
  TSVector way;
  FTimer turn;
};

// Walkers stroll about the origin while timers turn them at random. Positions, angles, sorted ids
// and finally the number of draws go into one hash, so a difference in an early frame carries on
// into all that follows from it.
class LongRun {
 public:
  uint64_t Play() {
    for (int32_t id = 0; id < 60; ++id) AddWalker(id);
    for (int32_t frame = 1; frame <= 600; ++frame) {
      // Must come before FixedUpdate, which compares the trigger times with it.
      m_context.time = m_context.deltaTime * frame;
      m_timers.FixedUpdate();
      for (Walker& walker : m_walkers) Move(walker);
      // The length goes from 1 to 60: frame 59 sorts for all 60 places, frame 60 for one. m_order
      // is kept, so each sort starts from the order the last one left.
      CollectionsUtil::SortTopK(m_order, 1 + frame % 60, Nearest{*this});
      for (int32_t id : m_order) m_hash.Add(id);
    }
    return m_hash.Add(m_context.random.DrawCount()).Value();
  }

 private:
  // This order isn't transitive, like the rules by which targets are chosen.
  struct Nearest {
    LongRun& run;
    // Directions closer than 0.01 count as equal and go by id. With z of 0.100, 0.106 and 0.112
    // for the ids 3, 2 and 1, 2 comes before 3 and 1 before 2, yet 3 before 1. The outcome thus
    // depends on the exact steps of the sort.
    int32_t operator()(int32_t a, int32_t b) const {
      const FP first = run.m_walkers[a].place.normalized().z, second = run.m_walkers[b].place.normalized().z;
      if (FP::Abs(first - second) < FP::EN2) return a - b;
      return first < second ? -1 : 1;
    }
  };

  void AddWalker(int32_t id) {
    const TSVector2 place = m_context.RandomInsideCircle(50);
    m_walkers.Add({id, {place.x, 0, place.y}, TSVector::forward, {}});
    m_order.Add(id);
    const FP interval = m_context.Next(FP::Zero, FP::One);
    // The action captures the id, not the walker, because the list may move its items as it grows.
    // This needs ids that equal the places in m_walkers.
    m_timers.CreateLoopTimer(m_walkers[id].turn, "turn", interval,
                             TimerAction::Fn(this, [this, id] { Turn(id); }));
  }

  void Turn(int32_t id) {
    Walker& walker = m_walkers[id];
    walker.way = TSQuaternionUtil::RotateYAxis(walker.way, m_context.Next(-180, 180));
    m_hash.Add(id).Add(FP::Atan2(walker.way.z, walker.way.x));
  }

  void Move(Walker& walker) {
    // The bent direction is used for this step only. walker.way itself changes just in Turn.
    const TSVector home = TSVector::RotateTowards(walker.way, TSVector::zero - walker.place, 3);
    walker.place += (walker.way + home).normalized() * (5 * m_context.deltaTime);
    m_hash.Add(walker.place.x).Add(walker.place.z).Add(FP::Sqrt(walker.place.sqrMagnitude()));
    m_hash.Add(walker.place.x / walker.place.z).Add(FP::Acos(walker.way.x)).Add(FP::Tan(walker.place.x));
  }

  // Stands before m_timers, which keeps a reference to it.
  BattleContext m_context{30, 20240229};
  FTimerMgr m_timers{m_context};
  OrderedList<Walker> m_walkers;
  OrderedList<int32_t> m_order;
  StateHash m_hash;
};

TEST(SameEverywhere, ALongRunEndsInTheAgreedHash) {
  LoadBuiltLut();
  EXPECT_EQ(LongRun().Play(), kExpected);
}

TEST(SameEverywhere, EightRunsAtOnceEndLikeOne) {
  LoadBuiltLut();
  std::vector<uint64_t> hashes(8);
  std::vector<std::thread> threads;
  // Each thread writes to its own element of a vector that no longer grows, so no lock is needed.
  for (uint64_t& hash : hashes) threads.emplace_back([&hash] { hash = LongRun().Play(); });
  for (std::thread& thread : threads) thread.join();
  EXPECT_EQ(hashes, std::vector<uint64_t>(8, kExpected));
}

}  // namespace
}  // namespace BattleCore
