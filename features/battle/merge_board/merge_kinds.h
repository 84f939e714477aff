// What a dragged plant would become together with another one: None where it can't be dropped on that one.
#pragma once

#include "battle/board/battle_item_data.h"

enum class MergeKind { None, Same, Swallow, Hybrid };

MergeKind KindOfMerge(const BattleCore::BattleItemData& dragged, const BattleCore::BattleItemData& waiting,
                      const BattleCore::BattlePlayer& player);
MergeKind KindOfMerge(const BattleCore::BattleItemData& dragged, BattleCore::PlantEntity& plant,
                      const BattleCore::BattlePlayer& player);

// What merges ask of a plant, whether it waits or stands on the field.
struct MergePart {
  int32_t id, mergeLv;
  bool isMax;
};
MergePart PartOf(const BattleCore::BattleItemData& item);
MergePart PartOf(const BattleCore::PlantEntity& plant);
// Whether a perk lets the dragged plant merge into a different one. The other way round it doesn't.
bool IsPair(const MergePart& dragged, const MergePart& there, const BattleCore::BattlePlayer& player);
