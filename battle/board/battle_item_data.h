// An item of the merge board: a plant that waits to be placed, or a piece that unlocks cells. A plant on the board
// becomes an item while it is moved.
#pragma once

#include <optional>

#include "base/ref.h"
#include "battle/board/grid_graph_data.h"
#include "battle/config/board.h"
#include "battle/config/plant.h"
#include "battle/num/ts_vector.h"

namespace BattleCore {

class BattleContext;
class BattlePlantCfgMgr;
class BattlePlayer;
class PlantEntity;

class BattleItemData : public RefCounted {
 public:
  // `itemType` replaces the item's own type, for copies that are only shown.
  BattleItemData(BattleContext& context, int32_t itemID, int32_t mergeLv,
                 std::optional<BattleItemType> itemType = {});

  uint32_t Uid = 0;
  int32_t ItemID = 0;  // for a plant also its plant id
  BattleItemType ItemType = BattleItemType::BATTLE_ITEM_TYPE_NONE;
  BattlePlantType PlantType{};  // 0 for other items
  int32_t MergeLv = 0;
  bool CurLockByAd = false;  // locked until the player watches an advert
  int32_t BronGridIdx = -1;  // the cell from which the plant is being moved
  bool IsCanHybridMerge = false;
  int32_t ResidueHp = 0;  // hit points of the plant; below 1: all
  int32_t SwallowNum = 0;
  int32_t FromGridIdx = -1;  // views show that the item comes from this cell,
  TSVector FromPos;          // or from this place

  bool IsPlant() const { return ItemType == BattleItemType::BATTLE_ITEM_TYPE_PLANT; }
  bool IsUniversal() const { return PlantType == BattlePlantType::UNIVERSAL_PLANT_TYPE; }
  GridGraphData& GraphData();
  int32_t MaxMergeLv() const;
  bool IsMaxLv() const { return MergeLv >= MaxMergeLv(); }
  // Raises the merge level, at most to the highest one. False when that is reached already.
  bool AddMergeLv(int32_t addLv);

  // Whether a dragged plant or item merges into this item: both are of one kind and level, or it is universal.
  bool CheckCanMerge(PlantEntity* plant) const;
  bool CheckCanMerge(const BattleItemData* item) const;
  // Whether this plant swallows the other one, which is of its kind.
  bool CheckSwallowPlantMerge(int32_t itemID, const BattlePlayer& player) const;
  // Whether a perk has made a pair of these two plants. Their order doesn't matter.
  bool CheckABPlantMerge(int32_t itemID, int32_t mergeLv, const BattlePlayer& player) const;
  // The hybrid that two plants of the highest level make; 0 when they make none. Doesn't check whether the player
  // knows that hybrid.
  int32_t CheckHybridMerge(int32_t itemID, int32_t mergeLv) const;

  // Make another item of this one. Each keeps the values that it doesn't set, and they differ in that.
  void ReplaceItemData(const BattleItemData& item);
  void ReplaceHybridItemData(const BattleItemData& item);
  void ReplaceUniversalPlantData(const PlantEntity& plant);

 private:
  const BattlePlantCfgMgr& Cfg() const;
  void InitPlantType();
  void Replace(int32_t itemID, int32_t mergeLv, int32_t maxMergeLv);

  BattleContext* m_context;
  std::optional<GridGraphData> m_graphData;
  mutable int32_t m_maxMergeLv = 0;  // 0: not looked up yet
};

}  // namespace BattleCore
