// What things give to the player who owns them, and in battles to whole groups of his plants or pets.
#pragma once

#include <algorithm>
#include <array>
#include <map>

#include "config/rows/title.h"
#include "proto/battle_player.h"

namespace stand_in {

// An attribute that something changes, as rows of the tables have them.
struct Impact {
  int32_t DataType;  // ActorAttrDataType
  float Value;
  int32_t AddType = 1;  // 1 adds the value, 2 adds it as a share of what there is
};

// Adds bonuses for the player himself, by attribute.
template <class Impacts>
void AddImpacts(const Impacts& impacts, std::map<int32_t, float>& attributes, float ratio = 1) {
  for (const auto& impact : impacts) {
    if (impact.DataType != 0) attributes[impact.DataType] += impact.Value * ratio;
  }
}

// Which of the player's plants get a bonus.
struct BonusTarget {
  uint32_t Type = 0;       // ExtraAttrTargetType; 0: nobody
  uint32_t MagicType = 0;  // only for plants of this element
  uint32_t GridCnt = 0;    // only for plants that take so many cells
};

// Battles count in fixed point, with 32 binary places.
inline int64_t ForBattle(double value) { return static_cast<int64_t>(value * 4294967296); }

template <class Impacts>
void AddToSums(net::CSGlobalAttrData& sums, const Impacts& impacts) {
  for (const auto& impact : impacts) {
    if (impact.DataType == 0) continue;
    int32_t i = 0;
    auto isIt = [&](const net::CSAttrImpactData& sum) {
      return sum.DataType == impact.DataType && sum.AddType == impact.AddType;
    };
    while (i < sums.AttrCount && !isIt(*sums.AttrList[static_cast<size_t>(i)])) ++i;
    net::CSAttrImpactData& sum = *sums.AttrList[static_cast<size_t>(i)];
    sums.AttrCount = std::max(sums.AttrCount, i + 1);
    sum.DataType = static_cast<int16_t>(impact.DataType);
    sum.AddType = static_cast<uint8_t>(impact.AddType);
    sum.Value += ForBattle(static_cast<double>(impact.Value));
  }
}

// More attack and life, as a share of what there is.
inline std::array<Impact, 2> Bonus(float share) {
  constexpr int32_t kAttack = 1, kHitPoints = 2, kPercent = 2;
  return {{{kAttack, share, kPercent}, {kHitPoints, share, kPercent}}};
}

// A battle has room for few groups, so each is named once.
template <class Groups, class Impacts>
void AddToGroup(Groups& groups, uint32_t type, uint32_t param, const Impacts& impacts) {
  auto isIt = [&](const auto& group) {
    return group.ExtraType == static_cast<int32_t>(type) && group.ExtraParam == static_cast<int32_t>(param);
  };
  int32_t i = 0;
  while (i < groups.AttrCount && !isIt(*groups.AttrList[static_cast<size_t>(i)])) ++i;
  if (type == 0 || i == groups.AttrList.Max()) return;
  auto& group = *groups.AttrList[static_cast<size_t>(i)];
  groups.AttrCount = std::max(groups.AttrCount, i + 1);
  group.ExtraType = static_cast<int32_t>(type);
  group.ExtraParam = static_cast<int32_t>(param);
  AddToSums(*group.AttrData, impacts);
}

template <class Impacts>
void GiveToPlants(net::CSBattlePlayerBaseData& fighter, const BonusTarget& target, const Impacts& impacts) {
  using enum ResDef::ExtraAttrTargetType;
  const auto type = static_cast<ResDef::ExtraAttrTargetType>(target.Type);
  const uint32_t param = type == SAME_ESSENCE_TYPE ? target.MagicType
                         : type == SAME_GRID_TYPE  ? target.GridCnt
                                                   : 0;
  AddToGroup(*fighter.PlantExtraGlobalAttrData, target.Type, param, impacts);
}

}  // namespace stand_in
