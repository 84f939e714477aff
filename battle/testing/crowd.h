// Many monsters that walk around and around, for benchmarks and for tests of what a steady frame costs.
#pragma once

#include "battle/testing/test_world.h"

namespace BattleCore {

struct Crowd {
  explicit Crowd(int32_t count);

  TestWorld world;
  std::vector<ActorEntity*> monsters;
};

}  // namespace BattleCore
