// An item of the merge board: a plant that waits to be placed, or a piece that unlocks cells. A plant of the board
// becomes one while it is moved.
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
  // A type of its own is for copies that are only shown.
  BattleItemData(BattleContext& context, int32_t itemID, int32_t mergeLv,
                 std::optional<BattleItemType> itemType = {});

  uint32_t Uid = 0;
  int32_t ItemID = 0;  // of a plant also its plant id
  BattleItemType ItemType = BattleItemType::BATTLE_ITEM_TYPE_NONE;
  BattlePlantType PlantType{};  // 0 for other items
  int32_t MergeLv = 0;
  bool CurLockByAd = false;  // until an advert is watched
  int32_t BronGridIdx = -1;  // where the plant stood that is being moved
  bool IsCanHybridMerge = false;
  int32_t ResidueHp = 0;  // below 1: the plant will have all
  int32_t SwallowNum = 0;
  int32_t FromGridIdx = -1;  // views show it coming from there,
  TSVector FromPos;          // or from there

  bool IsPlant() const { return ItemType == BattleItemType::BATTLE_ITEM_TYPE_PLANT; }
  bool IsUniversal() const { return PlantType == BattlePlantType::UNIVERSAL_PLANT_TYPE; }
  GridGraphData& GraphData();
  int32_t MaxMergeLv() const;
  bool IsMaxLv() const { return MergeLv >= MaxMergeLv(); }
  // Up to the highest level. False when it is reached already.
  bool AddMergeLv(int32_t addLv);

  // Whether the other one, which is dragged, merges into this one: of the same kind and level, or universal;
  bool CheckCanMerge(PlantEntity* plant) const;
  bool CheckCanMerge(const BattleItemData* item) const;
  // a copy that a swallowing plant takes in;
  bool CheckSwallowPlantMerge(int32_t itemID, const BattlePlayer& player) const;
  // two plants that a perk has paired, in either order;
  bool CheckABPlantMerge(int32_t itemID, int32_t mergeLv, const BattlePlayer& player) const;
  // two plants of the highest level that make a hybrid. 0 when they don't. Whether the player knows how to is not
  // asked here.
  int32_t CheckHybridMerge(int32_t itemID, int32_t mergeLv) const;

  // Become another item. What isn't named in them stays: each leaves something else behind.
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
