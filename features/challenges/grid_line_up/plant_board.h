// A board in a window: the cells of a map, and the hybrid plants that stand there, each over the cells of its
// shape. Cells count from the lower left corner, row by row; a plant stands at the cell of its own lower left
// corner.
#pragma once

#include <functional>

#include "base/dict.h"
#include "features/challenges/grid_line_up/grid_line_up_ui.h"
#include "ui/model/ui_actor_widget.h"
#include "ui/window/ui_event_item.h"

// A plant on the board as it lives there, or its picture while it is dragged.
struct PvpEbPlantMoveItem : Bound<PvpEbPlantMoveItem, PvpEbPlantMoveItemView, UIEventItem<PvpEbPlantMoveItem>> {
  void RefreshData(int32_t plantId, bool isNeedModel);
  int32_t PlantId = 0;

 private:
  Handle<UIActorWidget> m_actorModel;
};

struct PvpEbMapGridItem : Bound<PvpEbMapGridItem, PvpEbMapGridItemView, UIWindowWidget> {
  enum State { Base, CanPlaced, UnPlacable };
  void UpdatGridPlacedState(State state);

  bool IsLock = false;
  int32_t LinkPlantId = 0;  // the plant that covers the cell; 0: none
};

struct PlantBoard : Bound<PlantBoard, PlantBoardView, UIWindowWidget> {
  // Shows the first zone of that map; without one there are no cells.
  void ShowMap(uint32_t mapId, const std::function<bool(int32_t cell)>& isLocked = {});
  int32_t CellCount() const { return static_cast<int32_t>(m_cells.size()); }

  // The cell at which this plant would stand with its middle at that place of the screen. -1: beyond the board.
  int32_t CellFor(int32_t plantId, Vec2 screen) const;
  bool IsThere(int32_t cell) const { return cell >= 0 && cell < CellCount(); }
  bool HasRoom(int32_t plantId, int32_t cell) const;
  // Colours the cells that the plant would cover there. -1: none any more.
  void Preview(int32_t plantId, int32_t cell);

  const Dict<int32_t, Handle<PvpEbPlantMoveItem>>& Plants() const { return m_plants; }  // by their cell
  // Places the plant, whatever stands there already. None without such a cell.
  Handle<PvpEbPlantMoveItem> Place(int32_t plantId, int32_t cell);
  void Remove(int32_t cell);

 private:
  bool IsFree(int32_t cell) const;
  Vec2 CellSize() const { return m_itemCell->Size(); }
  Vec2 Corner(int32_t cell) const {
    return Vec2{static_cast<float>(cell % m_columns), static_cast<float>(cell / m_columns)} * CellSize();
  }
  void ForEachCell(int32_t plantId, int32_t cell, const std::function<void(PvpEbMapGridItem*)>& act) const;

  int32_t m_columns = 0, m_rows = 0;
  std::vector<Handle<PvpEbMapGridItem>> m_cells;
  Dict<int32_t, Handle<PvpEbPlantMoveItem>> m_plants;
  int32_t m_previewed = -1;
};
