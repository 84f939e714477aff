// The merge board of a player: items wait beside it, merge, and become plants on its cells. All commands of a
// player for them end here. A command that isn't allowed answers false and changes nothing, unless a comment says
// more. Several steps draw random numbers, so their order is part of the battle's result.
#pragma once

#include "battle/board/battle_item_data.h"
#include "battle/board/battle_map_grid_data.h"
#include "battle/num/flat_map.h"
#include "battle/num/ordered_list.h"
#include "battle/record/player_records.h"

namespace BattleCore {

struct EliteRecycleConfig;
class BattleLevelLogic;
class BattlePlayer;
class MapInfo;

// An item that a perk adds to the next refresh.
struct GPSkillAddItemData {
  int32_t ItemID = 0;
  int32_t MergeLv = 0;
};

class BattleMergeMgr {
 public:
  explicit BattleMergeMgr(BattlePlayer& owner) : m_owner(owner) {}

  // Items that wait (battle_merge_mgr.cpp).
  void Init();
  void OnMergeStageEnter();
  void InitItemInAwaiting();  // those that were saved
  const OrderedList<Ref<BattleItemData>>& AllAwitingItemDatas() const { return m_awaiting; }
  BattleItemData* GetItemDataByUid(uint32_t uid) const;
  void DeleteItem(uint32_t uid);
  void DelectAllAwaitingItem() { m_awaiting.Clear(); }
  struct Refresh {
    bool isFree = false;
    bool isAD = false;  // paid by an advert
    bool clears = true;
    int32_t randomNum = 0;  // number of items; 0: the usual one
    bool isExtraRandInNum = false;
  };
  // Brings new items. Payment and cleared items are gone even if nothing new comes.
  bool GenNextItemGrop(const Refresh& refresh);
  // With the `uid` 0 the item gets the next one.
  BattleItemData& CreateItemToAwating(int32_t itemId, int32_t mergeLv, uint32_t uid);
  void CreateItem(int32_t itemID, int32_t mergeLv);
  void CreateEveryPlantTypeItem();
  // The item isn't put anywhere, but takes the next uid.
  Ref<BattleItemData> CreateNewBattleItemData(int32_t itemID, int32_t mergeLv);
  void AddGPSkillItemData(GPSkillAddItemData data) { m_gpSkillAddItemList.Add(data); }
  void SetPlantRefreshLv(int32_t itemID, int32_t mergeLv) { m_changPlantRefreshLv[itemID] = mergeLv; }
  int32_t FreeRefreshCnt() const { return m_freeRefreshCnt; }
  void AddFreeRefreshCnt(int32_t cnt);
  int32_t RefreshRequiredGold() const;
  bool UnlockADItem(uint32_t itemUid);
  bool RotateGrid(uint32_t itemUid);
  // Sells an item or a plant for experience. If the item is refused, a plant that was removed doesn't come back.
  bool RemoveItemPlant(uint32_t uid, uint32_t plantActorID);
  void MovePlantToBag(PlantEntity& plant);
  List<BattleAwaitingItemData> SnapAwaitingItems() const;

  // Merging into an item that waits (battle_merge_rules.cpp). `mergeType` 0: `uid` is another item; 1 and 2: it is
  // the actor id of a plant on the board.
  bool MergeItemPlant(uint32_t uid, uint32_t targetUid, uint32_t mergeType);
  // Tells the player's view about the merge. `plant` may be null.
  void SendMergeSucc(uint32_t itemUid, const PlantEntity* plant) const;

  // Moving items and plants to a cell (battle_merge_move.cpp). Cells below 0 mean the awaiting area.
  bool MoveItemPlant(uint32_t uid, uint32_t plantActorID, int32_t gridIdx);

  // Shapes on cells (battle_merge_shape.cpp). GetItemOccupyGrid lists the cells of a shape that begins at
  // `targetIdx`, column by column; false when one lies outside the zone.
  bool GetItemOccupyGrid(int32_t targetIdx, const GridGraphData& shape, OrderedList<int32_t>& cells) const;
  bool CheckInTotalGrid(const GridGraphData& shape, int32_t gridIdx) const;
  // Whether the plant may walk to this cell.
  bool CheckCanMoveToTarget(PlantEntity& plant, int32_t gridIdx) const;
  // Lists the cells of an area around a plant that begins at `targetIdx`.
  void GetItemRoundGraphOccupyGrid(int32_t targetIdx, const GridGraphData& area,
                                   OrderedList<int32_t>& cells) const;
  // The cell to which the tutorial points for this item; -1: none. Changes nothing.
  int32_t FindItemCanMoveGridIdx(uint32_t uid, int32_t startGridIdx) const;

 private:
  using Cells = OrderedList<BattleMapGridData*>;

  BattleLevelLogic& Logic() const;
  const MapInfo& Map() const;
  BattleMapGridData* CellAt(int32_t gridIdx) const;
  PlantEntity* LivingPlantAt(int32_t gridIdx) const;     // null when there is none
  Ref<BattleItemData> AsItem(const PlantEntity& plant);  // for a plant that leaves its cell
  void SendAwaitingChg() const;
  void SendAwaitingChg(bool isFromBtnClick) const;
  bool IsNeedSpawnAwaitDataWhileEnter() const;
  void GenSavePlant();
  bool PayForRefresh();
  int32_t GPSKplantRefreshLv(int32_t mergeLv, int32_t itemId);
  const EliteRecycleConfig* RecycleRow(BattleItemType type, BattlePlantType plantType, int32_t mergeLv) const;
  void PayForRecycling(const EliteRecycleConfig& row);

  bool TryMergeItemInAwaiting(uint32_t itemUid, uint32_t targetItemUid);
  bool TryMergePlantItemInAwaiting(PlantEntity& plant, uint32_t targetItemUid);
  void SwallowInto(BattleItemData& item, int32_t swallowNum);
  void LevelUpInto(BattleItemData& item);
  void HybridInto(BattleItemData& target, int32_t hybridPlantID, int32_t itemID, int32_t mergeLv);
  void RecordHybrid();
  void RecordMerge(const BattleItemData& merged);
  void TellMergeInAwaiting(const BattleItemData& merged);
  void PlantLevelUp(BattleItemData& item, int32_t addLv);
  bool SwallowPlantLevelUp(BattleItemData& item, int32_t swallowNum);
  struct Part {
    int32_t itemID, mergeLv;
  };
  void RandomKeepHybrid(int32_t hybridPlantID, int32_t fromGridIdx, Part first, Part second);
  void CreateNewItemInAwaitingArea(int32_t itemId, int32_t mergeLv, int32_t fromGridIdx);
  void OnGPSkillMergeRandomPlantLevelUp(int32_t itemID, int32_t mergeLv);
  bool CheckABPlantMerge(const PlantEntity& plant, const BattleItemData& item) const;

  // The thing that is being moved: an item that waits, or a plant, which has become an item.
  struct Move {
    Ref<BattleItemData> item;
    PlantEntity* plant = nullptr;
    uint32_t uid = 0;  // 0 for a plant
    int32_t gridIdx = 0;
  };
  enum class MergeRule { None, Swallow, SameKind, Pair, Hybrid };
  // The plant with which it merges or changes places.
  struct Partner {
    PlantEntity* plant = nullptr;
    int32_t hybridPlantID = 0;  // the hybrid that the two can make
    MergeRule rule = MergeRule::None;
  };
  bool MovePlantOnlyGrid(uint32_t uid, uint32_t plantActorID, int32_t gridIdx);
  bool SwapPlants(PlantEntity& plant, int32_t gridIdx, PlantEntity& other, const OrderedList<int32_t>& plantCells);
  bool FindPartner(const Move& move, const OrderedList<int32_t>& cells, Partner& partner) const;
  MergeRule RuleOf(const BattleItemData& item, const Partner& partner) const;
  bool MergeOnBoard(const Move& move, const Partner& partner, const OrderedList<int32_t>& cells);
  Ref<BattleItemData> Merge(BattleItemData& item, const Partner& partner);
  bool PlaceOnBoard(const Move& move);
  void MoveToOldPlace(PlantEntity& plant, int32_t gridIdx);
  void PlantBackToAwaiting(PlantEntity& plant);
  void CreateOccupyResultPlant(const Cells& cells);
  PlantEntity* CreatePlantOnGird(const BattleItemData& item, int32_t gridIdx);
  bool CheckCanMoveItem(const GridGraphData& shape, int32_t gridIdx, Cells& cells) const;
  bool CheckExcanChangePos(BattleItemData& item, int32_t gridIdx) const;
  void CheckNegativeGridsState(const OrderedList<int32_t>& cells, int32_t targetGridIdx);
  int32_t FindGridForPiece(const GridGraphData& shape, int32_t startGridIdx) const;
  int32_t FindGridForPlant(const GridGraphData& shape) const;

  BattlePlayer& m_owner;
  uint32_t m_bagItemUidCnt = 0;
  int32_t m_refreshRequiredGold = 0;
  int32_t m_freeRefreshCnt = 0;
  OrderedList<Ref<BattleItemData>> m_awaiting;
  OrderedList<GPSkillAddItemData> m_gpSkillAddItemList;
  FlatMap<int32_t, int32_t> m_changPlantRefreshLv;
};

}  // namespace BattleCore
