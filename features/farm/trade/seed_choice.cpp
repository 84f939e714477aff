#include "features/farm/trade/seed_choice.h"

#include <algorithm>
#include <tuple>

#include "config/rows/farm.h"
#include "game/farm/home_data_mgr.h"
#include "game/player/actor_helper.h"
#include "game/tables/home_config_mgr.h"

static Ptr<const ResDef::FarmSeedProcessingConfig> Rule() { return HomeTables().GetSeedProcessingCfg(); }
static int32_t PointsLeft() { return std::max(HomeData().RemainGoal, 0); }

int32_t OwnedSeeds(const ResDef::FarmSeedConfig& seed) {
  return ActorHelper::GetItemCountByItemId(static_cast<uint32_t>(seed.ItemID));
}
RowList<ResDef::FarmSeedConfig> SeedsForWorkshop() {
  auto seeds = HomeData().GetAllSeedProcessingConfig();
  const auto rank = [](SeedChoice::Seed seed) {
    return std::tuple(!HomeData().CheckSeedIsUnlock(*seed, false), -seed->Quality, seed->ID);
  };
  std::sort(seeds.begin(), seeds.end(), [&](auto& a, auto& b) { return rank(a) < rank(b); });
  return seeds;
}

bool SeedChoice::Set(Seed seed, int32_t count) {
  if (count <= 0) {
    Counts.Remove(seed);
    return true;
  }
  if (!Counts.Contains(seed) && Counts.Count() >= kMostKinds) return false;
  Counts[seed] = count;
  return true;
}

void SeedChoice::Fill(const RowList<ResDef::FarmSeedConfig>& offered) {
  Counts.Clear();
  for (const Seed& seed : offered) {
    const int32_t missing = Missing(), owned = OwnedSeeds(*seed), points = seed->ProcessingGoal;
    if (missing == 0 || Counts.Count() == kMostKinds) return;
    // Of a kind that brings no points all seeds go in.
    const int32_t needed = points > 0 ? (missing - 1) / points + 1 : owned;
    Set(seed, std::min(needed, owned));
  }
}

int32_t SeedChoice::Needed() { return Rule() ? Rule()->CostGoal : 0; }
int32_t SeedChoice::Points() const {
  int32_t points = PointsLeft();
  for (const auto& [seed, count] : Counts) points += seed->ProcessingGoal * count;
  return points;
}
int32_t SeedChoice::Missing() const { return std::max(Needed() - Points(), 0); }
int32_t SeedChoice::Price(bool paysMissing) const {
  if (!Rule()) return 0;
  return Rule()->ProcessingCostCoin + (paysMissing ? Missing() * Rule()->CoinExchangeNum : 0);
}
