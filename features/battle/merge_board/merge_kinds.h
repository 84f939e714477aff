// What two plants would become together: whom a dragged one can be dropped on, and the light that leads there.
#pragma once

#include "battle/board/battle_item_data.h"

enum class MergeKind { None, Same, Swallow, Hybrid };

MergeKind KindOfMerge(const BattleCore::BattleItemData& dragged, const BattleCore::BattleItemData& waiting,
                      const BattleCore::BattlePlayer& player);
MergeKind KindOfMerge(const BattleCore::BattleItemData& dragged, BattleCore::PlantEntity& plant,
                      const BattleCore::BattlePlayer& player);
