// The boards of all players as they are seen, and what a drag over the own one would do. Nothing here changes the
// battle.
#pragma once

#include <map>
#include <memory>
#include <vector>

#include "client/battle/board/map_grid_item.h"
#include "client/battle/board/map_grid_item_visual.h"
#include "core/singleton/logic_sys.h"

namespace BattleCore {
class BattleItemData;
class BattlePlayer;
class MapInfo;
class PlantEntity;
struct GridGraphData;
}  // namespace BattleCore

// Cells that a piece would open: its whole shape from one cell on, or single cells.
struct UnlockGridCmdParam {
  int32_t TargetUnlockIdx = -1;
  std::vector<int8_t> UnlockIndexList{};

  bool IsClipType() const { return !UnlockIndexList.empty(); }
  bool CheckValid() const { return IsClipType() || TargetUnlockIdx >= 0; }
};

class MapGridItemMgr : public BaseLogicSys<MapGridItemMgr> {
 public:
  bool OnInit() override;

  // CreateLevelMapGrid is called when a level begins, DestroyAll when the battle is left for good. Between two
  // stages the old cells stay until the new ones are made.
  void CreateLevelMapGrid();
  void DestroyAll();

  // Call it before a stage is left for the next one: keeps the cells' effects, for states that are there again.
  void MakeFakeDisplay();
  Handle<EffectObject> RecoverEffObj(const BattleCore::MapGridEntity& state, const std::string& path);  // or null
  void FreeAllFakeDisplay();

  // A cell of the player who is logged in; null when there is no such cell.
  MapGridItem* GetSelfGridItem(int32_t idx) const;
  MapGridItem* CellOf(const BattleCore::MapGridEntity& state) const;
  bool CheckSelfGridIsUnlock(int32_t idx) const;
  bool CheckSelfHasState(int32_t idx) const;
  bool CheckHasNegativeState(int32_t idx) const;  // whether the cell is frozen
  // The living plant on an own cell; null when there is none. A large plant stands on several cells.
  BattleCore::PlantEntity* GetPlantEntityInSelfGrid(int32_t idx) const;
  std::vector<MapGridItem*> GetGridsOfPlant(uint64_t roleId, uint32_t plantActorId) const;
  void SetEditorGridMode(bool isOn);

  // While an item is dragged: colour the cells that it would cover, and mark plants that it would help or make a
  // hybrid with. `center`: where the middle of its first cell is seen in the world.
  void CheckCollisionAndChgColorWithGrid(BattleCore::BattleItemData& plant, Vec3 center);
  void CheckCollisionAndChgColorWithLockGrid(BattleCore::BattleItemData& piece, Vec3 center);
  // Removes all these colours and marks.
  void RestoreAllGridPlacedState();
  // Marks the plants of the own board that would merge with the dragged item; null removes the marks.
  void MarkMergePartners(const BattleCore::BattleItemData* dragged);
  // What a drop would do now: the cell where a plant would stand (-1: none), the cells that a piece would open.
  int32_t GetWillMoveIdx() const { return m_haveInvalidGrid ? -1 : m_willMoveIdx; }
  UnlockGridCmdParam GetWillUnlockParam() const {
    return m_haveInvalidGrid ? UnlockGridCmdParam() : m_unlockParam;
  }

 private:
  using Items = std::vector<std::unique_ptr<MapGridItem>>;  // by cell; null where no player ever gets one

  void RegisterViews(BattleCore::EntityVisualFactory& factory);
  BattleCore::IEntityVisual* CreateState(BattleCore::EntityTypeDefine, BattleCore::Entity& entity);
  void FreeState(BattleCore::EntityTypeDefine, BattleCore::IEntityVisual* state);
  Items CreateItems(const BattleCore::MapInfo& map, const BattleCore::BattlePlayer& player, bool isMirrored);
  void FrameZones(const BattleCore::MapInfo& map, bool isMirrored);
  void OnMapGridChg(uint64_t roleId);
  void OnTriggerItemActEff(uint32_t actorId);
  void OnPutMapGrid(uint64_t roleId);
  const Items* ItemsOf(uint64_t roleId) const;
  const Items* SelfItems() const;

  // Collects the cells under the shape. False when `fits` refuses one of them.
  template <class F>
  bool Cover(const BattleCore::GridGraphData& shape, Vec3 center, F fits);
  void ColourCovered();
  void CheckPlant(BattleCore::BattleItemData& plant, Vec3 center);
  void MarkHybrid(const BattleCore::BattleItemData& plant);
  void MarkHelped(const BattleCore::BattleItemData& plant);
  using Mark = std::pair<uint32_t, uint32_t>;  // an actor, and the effect that marks it
  using Marks = std::vector<Mark>;
  void TakeCellsBack();
  void SwitchMarks();  // from the marks of the last frame to the new ones

  std::map<uint64_t, Items> m_allPlayerItemCtrl;  // by role id
  Handle<Node> m_gridRoot;
  std::vector<MapGridItemVisual*> m_itemVisuals;
  using CellOfPlayer = std::pair<uint64_t, int32_t>;  // his role id, and the cell
  std::map<CellOfPlayer, std::vector<MapGridItemVisual::Shown>> m_fakeDisplayList;

  // For the running drag:
  std::vector<int32_t> m_tmpOperIdx, m_tmpRoundOperIdx;  // cells that are coloured, and lit
  Marks m_marks, m_marksBefore;
  bool m_haveInvalidGrid = true;
  int32_t m_willMoveIdx = -1;
  UnlockGridCmdParam m_unlockParam;
};

inline MapGridItemMgr& BattleBoard() { return MapGridItemMgr::Instance(); }
