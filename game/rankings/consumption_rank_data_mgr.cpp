/*
 * Builds the spending ranking anew on each update: first the tiers are spread out into single
 * empty places, then the players are seated from the top.
 */
#include "game/rankings/consumption_rank_data_mgr.h"

#include <algorithm>

#include "proto/rank.h"
#include "proto/role.h"

int32_t SpendingOf(const net::CSPlayerRankData& player) { return static_cast<int32_t>(player.SpecParam[0]); }

Ptr<const CostRankData> ConsumptionRankDataMgr::GetPlayerCostRankDataByRank(int32_t rank) const {
  auto found = std::find_if(m_costRankDatas.begin(), m_costRankDatas.end(),
                            [rank](const CostRankData& place) { return place.rank == rank; });
  return found == m_costRankDatas.end() ? nullptr : &*found;
}

void ConsumptionRankDataMgr::UpdateRankData(const List<Ref<net::CSRankBootyCfgEntry>>& tiers,
                                            const List<Ref<net::CSPlayerRankData>>& players, int32_t maxRecord) {
  Clear();
  for (const auto& tier : tiers) {
    // Looked at between tiers only, so the last tier is added whole and may go beyond maxRecord.
    if (m_costRankDatas.Count() == maxRecord) break;
    AddRankData(tier->MaxRank, tier->MinRank, tier->MinValue);
  }
  // Players must come with the highest spending first. A player who falls short is kept for the
  // next place: with places at 100, 50 and 10 and spenders of 60 and 20, the first stays empty, 60
  // takes the second and 20 the third.
  auto next = players.begin();
  for (CostRankData& place : m_costRankDatas) {
    if (next == players.end()) break;
    if (SpendingOf(**next) >= place.lowCost) place.playerData = *next++;
  }
}

void ConsumptionRankDataMgr::AddRankData(int32_t min, int32_t max, int32_t value) {
  constexpr int32_t kMostPlaces = 10000;  // whatever the server says
  for (int32_t rank = min; rank <= max && m_costRankDatas.Count() < kMostPlaces; ++rank) {
    m_costRankDatas.push_back({.rank = rank, .lowCost = value});
  }
}
