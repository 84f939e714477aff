/*
 * Collects changes to attributes, summed by attribute and kind, and applies them to a record in
 * three passes. A change taken back leaves an entry of zero, which has no effect.
 */
#include "battle/attr/attr_impact.h"

namespace BattleCore {

void ActorAttrImpactMgr::AddAttrImpact(ActorAttrDataType dataType, ActorAttrAddType addType, FP value) {
  if (dataType == ActorAttrDataType::None) return;
  for (Impact& each : m_listEffect) {
    if (each.addType != addType || each.dataType != dataType) continue;
    each.value += value;
    return;
  }
  m_listEffect.push_back({addType, dataType, value});
}

void ActorAttrImpactMgr::Merge(const ActorAttrImpactMgr& other) {
  for (const Impact& each : other.m_listEffect) AddAttrImpact(each.dataType, each.addType, each.value);
}

// Scales added amounts and shares alike: a ratio of 0.5 turns +10 into +5 and a share of 0.2 into
// 0.1.
void ActorAttrImpactMgr::MulitImpact(FP ratio) {
  for (Impact& each : m_listEffect) each.value *= ratio;
}

void ActorAttrImpactMgr::RefreshFinalAttr(ActorAttrData& record) const {
  Apply(ActorAttrAddType::ABSOLUTE_VAL, record);
  Apply(ActorAttrAddType::SUM_PERCENT_VAL, record);
  Apply(ActorAttrAddType::MUL_PERCENT_VAL, record);
}

void ActorAttrImpactMgr::Apply(ActorAttrAddType addType, ActorAttrData& record) const {
  for (const Impact& each : m_listEffect) {
    if (each.addType != addType) continue;
    // Read anew in each pass, so later shares build on earlier results: (1 + 1) * 1.5 * 1.5 = 4.5.
    // Kinds without a pass are stored but change nothing.
    const FP old = record.GetAttr(each.dataType);
    const FP change = addType == ActorAttrAddType::ABSOLUTE_VAL ? each.value : old * each.value;
    record.SetAttr(each.dataType, old + change);
  }
}

}  // namespace BattleCore
