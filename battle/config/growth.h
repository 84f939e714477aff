// The growth of plants and pets, which follows the same rule, but has tables for each.
#pragma once

#include "battle/config/attr.h"
#include "battle/config/res_dictionary.h"

namespace BattleCore {

// `type` counts from 1.
template <class Row>
bool GetGrowthRatio(const Row* row, uint32_t type, FP& growthRatioVal) {
  growthRatioVal = FP::Zero;
  if (!row || type < 1 || type > static_cast<uint32_t>(row->GrowthRatioVal.Count())) return false;
  growthRatioVal = row->GrowthRatioVal[type - 1];
  return true;
}

// `rowOf(level)` returns the row that counts there, `ratioOf(type)` the ratio at the last level.
template <class RowOf, class RatioOf>
List<ResAttrImpactData> SumUpGrowth(int32_t level, RowOf rowOf, RatioOf ratioOf) {
  List<ResAttrImpactData> growth;
  for (int32_t each = 1; each <= level; ++each) {
    const auto* row = rowOf(each);
    if (!row) continue;
    const FP ratio = ratioOf(row->GrowthRatioType);
    for (const ResAttrImpactData& impact : row->GrowImpactData) {
      if (impact.AddType == ActorAttrAddType::INVAL_VAL) continue;
      growth.push_back(impact);
      growth.back().Value = impact.Value * ratio;
    }
  }
  return growth;
}

}  // namespace BattleCore
