// The places of the spending ranking. Each place needs so much spending, and one that nobody has reached stays
// empty: who spent too little for it stands on a later one.
#pragma once

#include "base/list.h"
#include "base/ref.h"

namespace net {
struct CSPlayerRankData;
struct CSRankBootyCfgEntry;
}  // namespace net

struct CostRankData {
  int32_t rank = 0;
  int32_t lowCost = 0;                      // the least spending for this place
  Ref<net::CSPlayerRankData> playerData{};  // none: it is free
};

class ConsumptionRankDataMgr {
 public:
  const List<CostRankData>& GetPlayerCostRankList() const { return m_costRankDatas; }
  Ptr<const CostRankData> GetPlayerCostRankDataByRank(int32_t rank) const;  // none when there is no such place

  // `maxRecord`: no further tiers once there are as many places.
  void UpdateRankData(const List<Ref<net::CSRankBootyCfgEntry>>& tiers,
                      const List<Ref<net::CSPlayerRankData>>& players, int32_t maxRecord);
  void Clear() { m_costRankDatas.clear(); }

 private:
  void AddRankData(int32_t min, int32_t max, int32_t value);

  List<CostRankData> m_costRankDatas;  // in order of their places
};

// What somebody has spent, by his row.
int32_t SpendingOf(const net::CSPlayerRankData& player);
