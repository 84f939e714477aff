#include "features/challenges/grid_line_up/plant_board.h"

#include <cmath>

#include "battle/board/grid_graph_data.h"
#include "config/rows/handbook.h"
#include "config/rows/level.h"
#include "config/rows/plant.h"
#include "config/rows/plant_display.h"
#include "engine/motion/tween.h"
#include "engine/ui/camera.h"
#include "game/plant_shape/plant_shape.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/tables/tu_jian_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/model/show_figure.h"
#include "ui/style/ui_common_cfg.h"

// How many cells a plant is wide and high. One that has no shape takes none, but stands on one.
static Vec2 SizeOf(int32_t plantId) {
  const auto shape = GetPlantShape(plantId);
  return shape ? Vec2{static_cast<float>(shape->W), static_cast<float>(shape->H)} : Vec2{1, 1};
}

void PvpEbPlantMoveItem::RefreshData(int32_t plantId, bool isNeedModel) {
  PlantId = plantId;
  const auto book = TuJianTables().GetHybridPlantTuJianCfg(plantId);
  m_imgLv->SetActive(static_cast<bool>(book));
  if (book) {
    UISpriteHelper::SetSprite(m_imgLv, UICommonCfg::GetComposeLvImg(book->HybridLv));
    m_textLv->SetText(std::to_string(book->HybridLv));
  }
  m_imgPlant->SetActive(!isNeedModel);
  m_tfModelNode->SetActive(isNeedModel);
  const auto look = PlantTables().GetPlantViewConfig(plantId);
  if (look && !isNeedModel) UISpriteHelper::SetSprite(m_imgPlant, look->ViewInfo[0].MergeIcon);
  const auto plant = PlantTables().GetPlantConfig(plantId);
  if (!isNeedModel || !plant) return;
  ShowFigure(*this, m_actorModel, m_tfModelNode,
             {.Model = static_cast<uint32_t>(plant->ModelID),
              .Scale = look ? look->PvpEbModelScale : 0,
              .At = look ? Vec2{look->PvpEbModelPos.X, look->PvpEbModelPos.Y} : Vec2{}});
}

void PvpEbMapGridItem::UpdatGridPlacedState(State state) {
  constexpr uint8_t kShaded = 128, kPlain = 255;
  m_goOkGrid->SetActive(state == CanPlaced);
  m_goNoGrid->SetActive(state == UnPlacable);
  const uint8_t light = state == CanPlaced ? kShaded : kPlain;
  m_imgGridItem->Tint = {light, light, light, kPlain};
}

void PlantBoard::ShowMap(uint32_t mapId, const std::function<bool(int32_t cell)>& isLocked) {
  const auto map = LevelTables().GetMapCfg(mapId);
  if (!map) return;
  m_columns = map->BattleZoneInfos[0].GridXY.X;
  m_rows = map->BattleZoneInfos[0].GridXY.Y;
  AdjustIconNum(m_cells, m_columns * m_rows, m_tfCells, m_itemCell);
  for (int32_t i = 0; i < CellCount(); ++i) {
    PvpEbMapGridItem& cell = *m_cells[static_cast<size_t>(i)];
    cell.m_go->GetRect()->Anchored = Corner(i);
    cell.IsLock = isLocked && isLocked(i);
    cell.m_imgGridItem->SetActive(!cell.IsLock);
  }
}

void PlantBoard::ForEachCell(int32_t plantId, int32_t cell,
                             const std::function<void(PvpEbMapGridItem*)>& act) const {
  const auto shape = GetPlantShape(plantId);
  for (int32_t y = 0; shape && y < shape->H; ++y) {
    for (int32_t x = 0; x < shape->W; ++x) {
      if (!shape->CheckIsFill(x, y)) continue;
      const int32_t column = cell % m_columns + x, row = cell / m_columns + y;
      const bool isThere = column < m_columns && row < m_rows;
      act(isThere ? m_cells[static_cast<size_t>(column + row * m_columns)].Get() : nullptr);
    }
  }
}

int32_t PlantBoard::CellFor(int32_t plantId, Vec2 screen) const {
  const Vec2 fromCorner = ScreenToLocal(*m_tfCells, screen) + m_tfCells->GetRect()->Pivot * m_tfCells->Size();
  const Vec2 at = fromCorner - (SizeOf(plantId) - Vec2{1, 1}) * CellSize() * 0.5f;
  const auto column = static_cast<int32_t>(std::floor(at.x / CellSize().x));
  const auto row = static_cast<int32_t>(std::floor(at.y / CellSize().y));
  const bool isThere = column >= 0 && column < m_columns && row >= 0 && row < m_rows;
  return isThere ? column + row * m_columns : -1;
}

static bool IsOpen(const PvpEbMapGridItem* cell) { return cell && !cell->IsLock && cell->LinkPlantId == 0; }

bool PlantBoard::IsFree(int32_t cell) const {
  return IsThere(cell) && !m_plants.Contains(cell) && IsOpen(m_cells[static_cast<size_t>(cell)].Get());
}
bool PlantBoard::HasRoom(int32_t plantId, int32_t cell) const {
  if (!GetPlantShape(plantId)) return IsFree(cell);
  bool hasRoom = IsThere(cell) && !m_plants.Contains(cell);
  if (hasRoom)
    ForEachCell(plantId, cell, [&](const PvpEbMapGridItem* covered) { hasRoom = hasRoom && IsOpen(covered); });
  return hasRoom;
}

void PlantBoard::Preview(int32_t plantId, int32_t cell) {
  if (std::exchange(m_previewed, cell) == cell) return;
  for (Handle<PvpEbMapGridItem> each : m_cells) each->UpdatGridPlacedState(PvpEbMapGridItem::Base);
  if (cell < 0) return;
  const auto state = HasRoom(plantId, cell) ? PvpEbMapGridItem::CanPlaced : PvpEbMapGridItem::UnPlacable;
  ForEachCell(plantId, cell, [=](PvpEbMapGridItem* covered) {
    if (IsOpen(covered)) covered->UpdatGridPlacedState(state);
  });
}

Handle<PvpEbPlantMoveItem> PlantBoard::Place(int32_t plantId, int32_t cell) {
  constexpr float kGrows = 0.1f;
  if (!IsThere(cell)) return nullptr;
  Remove(cell);
  Handle<PvpEbPlantMoveItem> plant = CreateWidgetByPrefab<PvpEbPlantMoveItem>(m_itemPlant, m_tfPlants);
  const Vec2 size = SizeOf(plantId) * CellSize();
  plant->m_go->GetRect()->SizeDelta = size;
  plant->m_go->GetRect()->Anchored = Corner(cell) + size * 0.5f;
  plant->RefreshData(plantId, true);
  plant->m_go->Scale = {};
  Tween::Scale(plant->m_go.Get(), {1, 1, 1}, kGrows).Unscaled().Start();
  ForEachCell(plantId, cell, [=](PvpEbMapGridItem* covered) {
    if (covered) covered->LinkPlantId = plantId;
  });
  m_plants[cell] = plant;
  return plant;
}
void PlantBoard::Remove(int32_t cell) {
  const Handle<PvpEbPlantMoveItem> plant = m_plants.Get(cell);
  if (!plant) return;
  ForEachCell(plant->PlantId, cell, [](PvpEbMapGridItem* covered) {
    if (covered) covered->LinkPlantId = 0;
  });
  plant->Destroy();
  m_plants.Remove(cell);
}
