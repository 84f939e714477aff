// The seeds that go into the workshop together, in the order in which the player has chosen them, and what a run
// of it then costs. A run needs points: each seed brings some, and those that earlier runs have left count, too.
#pragma once

#include "base/dict.h"
#include "config/tables/row_list.h"

namespace ResDef {
struct FarmSeedConfig;
}

struct SeedChoice {
  using Seed = Ptr<const ResDef::FarmSeedConfig>;
  static constexpr int32_t kMostKinds = 8;  // that a request can name

  Dict<Seed, int32_t> Counts;

  // A count of 0 takes the seed out. False, and nothing changes, when the seed would be one kind too many.
  bool Set(Seed seed, int32_t count);
  // Takes as many of these seeds as a run needs, one kind after another, in place of what was chosen.
  void Fill(const RowList<ResDef::FarmSeedConfig>& offered);

  static int32_t Needed();  // the points that a run needs; 0: there is no workshop
  int32_t Points() const;
  int32_t Missing() const;
  // What a run costs in farm coins, which can also pay for missing points.
  int32_t Price(bool paysMissing) const;
};

// In the order of the workshop's list: seeds that the player can sow, then the better ones.
RowList<ResDef::FarmSeedConfig> SeedsForWorkshop();
int32_t OwnedSeeds(const ResDef::FarmSeedConfig& seed);
