// Changes to attributes. Levels, equipment, perks and buffs never change an attribute itself: they add an impact,
// and the sum of all impacts is applied to a copy of the base values. To take an impact back, add its negative.
#pragma once

#include <vector>

#include "base/delegate.h"
#include "battle/attr/actor_attr_data.h"

namespace BattleCore {

class ActorAttrImpactMgr {
 public:
  void AddAttrImpact(ActorAttrDataType dataType, ActorAttrAddType addType, FP value);
  void RmvAttrImpact(ActorAttrDataType dataType, ActorAttrAddType addType, FP value) {
    if (value != FP::Zero) AddAttrImpact(dataType, addType, -value);
  }

  // Adds impacts from table rows with DataType, AddType and Value. Rows without a value are empty places, whatever
  // `additive` is.
  template <class Row>
  requires requires(const Row& row) { row.DataType; }
  void AddAttrImpact(const Row& row, FP additive = FP::Zero) {
    if (row.Value != FP::Zero) AddAttrImpact(TypeOf(row), AddTypeOf(row), row.Value + additive);
  }
  template <class Row>
  void RmvAttrImpact(const Row& row) {
    RmvAttrImpact(TypeOf(row), AddTypeOf(row), row.Value);
  }
  template <class Rows>
  requires requires(const Rows& rows) { std::begin(rows); }
  void AddAttrImpact(const Rows& rows) {
    for (const auto& row : rows) AddAttrImpact(TypeOf(row), AddTypeOf(row), row.Value);
  }

  void Merge(const ActorAttrImpactMgr& other);
  void MulitImpact(FP ratio);
  void ClearImpact() { m_listEffect.clear(); }
  // Applies added values first, then shares of the sum, then shares of the result.
  void RefreshFinalAttr(ActorAttrData& record) const;

  // Sets the listener for changes. Call SetDirty after making some changes.
  void SetChanged(Delegate<void()> changed) { m_changed = std::move(changed); }
  void SetDirty() const { m_changed(); }

 private:
  struct Impact {
    ActorAttrAddType addType;
    ActorAttrDataType dataType;
    FP value;
  };

  template <class Row>
  static ActorAttrDataType TypeOf(const Row& row) {
    return static_cast<ActorAttrDataType>(row.DataType);
  }
  template <class Row>
  static ActorAttrAddType AddTypeOf(const Row& row) {
    return static_cast<ActorAttrAddType>(row.AddType);
  }
  void Apply(ActorAttrAddType addType, ActorAttrData& record) const;

  std::vector<Impact> m_listEffect;  // one for each pair of attribute and AddType
  Delegate<void()> m_changed;
};

}  // namespace BattleCore
