// The boards of all players as they are seen, and what a drag over the own one would do. Nothing here changes the
// battle.
#pragma once

#include <map>
#include <memory>
#include <vector>

#include "battle/entity/visual_factory.h"
#include "client/battle/board/map_grid_item.h"
#include "core/singleton/logic_sys.h"

namespace BattleCore {
class BattleItemData;
class BattlePlayer;
class MapInfo;
class PlantEntity;
struct GridGraphData;
}  // namespace BattleCore

// Cells that a piece would open: its whole shape at one cell, or single ones of it.
struct UnlockGridCmdParam {
  int32_t TargetUnlockIdx = -1;
  std::vector<int8_t> UnlockIndexList{};

  bool IsClipType() const { return !UnlockIndexList.empty(); }
  bool CheckValid() const { return IsClipType() || TargetUnlockIdx >= 0; }
};

class MapGridItemMgr : public BaseLogicSys<MapGridItemMgr> {
 public:
  bool OnInit() override;

  // With the level, and when it is left.
  void CreateLevelMapGrid();
  void DestroyAll();

  // Of the player who is logged in; null when there is no such cell.
  MapGridItem* GetSelfGridItem(int32_t idx) const;
  bool CheckSelfGridIsUnlock(int32_t idx) const;
  // A state such as ice lies on it; one that keeps plants away.
  bool CheckSelfHasState(int32_t idx) const;
  bool CheckHasNegativeState(int32_t idx) const;
  // The living plant on an own cell; null without one. A large plant stands on several.
  BattleCore::PlantEntity* GetPlantEntityInSelfGrid(int32_t idx) const;
  std::vector<MapGridItem*> GetGridsOfPlant(uint64_t roleId, uint32_t plantActorId) const;
  void SetEditorGridMode(bool isOn);

  // While an item is dragged: colours the cells that it would cover. `center` is where the middle of the item's
  // first cell is seen in the world.
  void CheckCollisionAndChgColorWithGrid(BattleCore::BattleItemData& plant, Vec3 center);
  void CheckCollisionAndChgColorWithLockGrid(BattleCore::BattleItemData& piece, Vec3 center);
  void RestoreAllGridPlacedState();
  // Right after it, for a plant: marks the cells and plants that its grid effects would reach. `actorId` is its
  // own when it comes from the field.
  void CheckBagItemHasFuncChgAreaColor(BattleCore::BattleItemData& plant, Vec3 center, uint32_t actorId);
  void RestoreAllRoundAreaGridState();
  // CheckCollisionAndChgColorWithGrid also marks the plant with which it would form a hybrid.
  void RestoreAllPlantHybridMergeState();
  // Marks the plants of the own board that would merge with it; null: none any more.
  void MarkMergePartners(const BattleCore::BattleItemData* dragged);
  // What a drop does then: the cell where a plant would stand, -1 for none; the cells that a piece would open.
  int32_t GetWillMoveIdx() const { return m_haveInvalidGrid ? -1 : m_willMoveIdx; }
  UnlockGridCmdParam GetWillUnlockParam() const {
    return m_haveInvalidGrid ? UnlockGridCmdParam() : m_unlockParam;
  }

 private:
  using Items = std::vector<std::unique_ptr<MapGridItem>>;
  class StateVisual;

  void RegisterViews(BattleCore::EntityVisualFactory& factory);
  BattleCore::IEntityVisual* CreateState(BattleCore::EntityTypeDefine, BattleCore::Entity& entity);
  void FreeState(BattleCore::EntityTypeDefine, BattleCore::IEntityVisual* state);
  Items CreateItems(const BattleCore::MapInfo& map, const BattleCore::BattlePlayer& player, bool isMirrored);
  void FrameZones(const BattleCore::MapInfo& map, bool isMirrored);
  void OnMapGridChg(uint64_t roleId);
  const Items* SelfItems() const;
  // The cells under a shape, and whether `fits` agrees to all of them.
  template <class F>
  bool Cover(const BattleCore::GridGraphData& shape, Vec3 center, F fits);
  void ColourCovered();

  std::map<uint64_t, Items> m_allPlayerItemCtrl;  // by role id
  Handle<Node> m_gridRoot;
  std::vector<int32_t> m_tmpOperIdx;
  bool m_haveInvalidGrid = true;
  int32_t m_willMoveIdx = -1;
  UnlockGridCmdParam m_unlockParam;
};
