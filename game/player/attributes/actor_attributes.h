// The attributes of players, plants and pets as windows show them, and what changes them. They are never those of
// a battle, which counts with fixed-point numbers (battle/attr).
//
//   impacts.ClearImpact();
//   impacts.AddAttrImpact(row->ImpactData);       // as often as something strengthens it
//   impacts.RefreshFinalAttr(attributes);
#pragma once

#include <array>
#include <span>

#include "base/list.h"
#include "base/ref.h"
#include "config/rows/attribute.h"

namespace net {
struct CSActorAttrData;
struct CSActorAttrKvData;
}  // namespace net

// What an actor is worth, by the numbers of ActorAttrDataType. A few of them are no attributes of an actor (damage
// to other players, what is only shown): they are always 0.
struct GameActorAttrData : RefCounted {
  using Type = ResDef::ActorAttrDataType;

  void ClearAttr() { *this = GameActorAttrData(); }
  void Set(const GameActorAttrData& src) { *this = src; }
  void Set(const Ref<net::CSActorAttrData>& src);    // all
  void Set(const Ref<net::CSActorAttrKvData>& src);  // those that it names
  // Some attributes are whole numbers, others aren't. A value of the wrong kind changes nothing.
  void Set(int32_t type, int32_t value) { SetNumber(type, value, true); }
  void Set(int32_t type, float value) { SetNumber(type, value, false); }

  float GetAttr(int32_t type) const { return static_cast<float>(Number(type)); }
  float GetAttr(Type type) const { return GetAttr(static_cast<int32_t>(type)); }
  int32_t Atk() const { return static_cast<int32_t>(Number(static_cast<int32_t>(Type::Atk))); }
  int32_t Hp() const { return static_cast<int32_t>(Number(static_cast<int32_t>(Type::Hp))); }
  // Only what the attribute pages know; 0 for all others.
  float GetValueByKey(int32_t type) const;

  void CalImpact(const ResDef::ResAttrImpactData& impact);

  int32_t HpCount = 0;  // bars of hit points

 private:
  static constexpr size_t kAttributes = 110;
  double Number(int32_t type) const;
  void SetNumber(int32_t type, double value, bool isWhole);

  std::array<double, kAttributes> m_values{};  // holds whole numbers and others exactly
};

// A list of changes. Those of the same attribute and kind (ActorAttrAddType) are one.
struct ActorAttrImpactMgr : RefCounted {
  using Impact = ResDef::ResAttrImpactData;

  void AddAttrImpact(int32_t dataType, int32_t addType, float value);
  // Rows without an attribute or a value are empty places.
  void AddAttrImpact(const Impact& row);
  void AddAttrImpact(std::span<const Impact> rows, float ratio = 1, bool ignoreValueZero = true);
  void Merge(const ActorAttrImpactMgr& other);
  void MulitImpact(float ratio);  // of all that has been added so far
  void ClearImpact() { m_listEffect.clear(); }
  const List<Impact>& listEffect() const { return m_listEffect; }

  // On top of what the record holds: first what is added, then the shares.
  void RefreshFinalAttr(GameActorAttrData& record) const;

 private:
  List<Impact> m_listEffect;
};

// What something gives to a whole group: of plants, of pets, or of those with a weapon of their own.
struct ExtraGlobalAttrData {
  using Impact = ResDef::ResAttrImpactData;

  void CloneAttrData(std::span<const Impact> impacts) { attrData.assign(impacts.begin(), impacts.end()); }
  void AddAttrData(std::span<const Impact> impacts);  // to those of the same kind
  // To the group of this kind, which is new when `groups` hasn't got it.
  static void AddTo(List<ExtraGlobalAttrData>& groups, int32_t type, int32_t param,
                    std::span<const Impact> impacts);

  int32_t extraType = 0;   // which group: ExtraAttrTargetType, for pets PetExtraAttrTargetType
  int32_t extraParam = 0;  // which element, or how many cells
  int32_t attrCount = 0;   // for weapons
  List<Impact> attrData;
};

// One line of what a group gains, for the pages that list them.
struct ExtraAttrShowData {
  int32_t extraType = 0;
  int32_t extraParam = 0;
  ResDef::ResAttrImpactData attrData;
};
