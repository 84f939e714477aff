/*
 * Draws one item of the merge board from its battle data. SetData stores the data and sizes the
 * node to the item's shape at the scale of the field; the other methods read that data, so it has
 * to come first. Rest then shrinks the node onto a place in the tray, and Lift brings it back to
 * full size for dragging. CellPosition is shared by the pictures of cells and by the point with
 * which the board is probed, so both agree on where a cell lies.
 */
#include "features/merge_board/merge_item.h"

#include "battle/level/battle_level_logic.h"
#include "client/battle/core/battle_core_sys.h"
#include "client/effect/merge_moment.h"
#include "config/rows/plant_display.h"
#include "engine/motion/tween.h"
#include "game/tables/plant_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/window/ui_sys.h"

using namespace BattleCore;

namespace {
constexpr float kPixelsOfUnit = 100;  // of the world

float CellSize() {
  const BattleLevelLogic* level = BattleCoreSys::Instance().Logic();
  // Cells of 1.5 units become 150 pixels. Without a level, a cell counts as one unit.
  return level ? level->GetMapInfo().GetGridSize().x.AsFloat() * kPixelsOfUnit : kPixelsOfUnit;
}

// Each merge level has its picture.
std::string GetPlantMergeIcon(int32_t plantId, int32_t mergeLv) {
  const auto view = PlantConfigMgr::Instance().GetPlantViewConfig(plantId);
  // Merge levels start at 1 and the list at 0: level 3 reads entry 2, and a level beyond the list
  // gives an empty name.
  const bool exists = view && mergeLv >= 1 && mergeLv <= view->ViewInfo.Count();
  return exists ? view->ViewInfo[mergeLv - 1].MergeIcon : "";
}
}  // namespace

void BattleMergeUIItem::SetData(const Ref<BattleItemData>& data) {
  m_cacheData = data;
  m_imgIcon->SetActive(IsPlant());
  m_imgMergeLv->SetActive(IsPlant() && !data->IsUniversal());
  m_textMergeLv->SetText(std::to_string(data->MergeLv));
  m_imgMergeLv->SetSprite(Format("level_{0}", data->MergeLv));
  m_goMergeMark->SetActive(false);
  const std::string icon = IsPlant() ? GetPlantMergeIcon(data->ItemID, data->MergeLv) : "";
  if (!icon.empty()) UISpriteHelper::SetSprite(m_imgIcon, icon);
  ShowShape();
}

Vec3 BattleMergeUIItem::CellPosition(int32_t x, int32_t y) const {
  const GridGraphData& shape = m_cacheData->GraphData();
  const auto place = [size = CellSize()](int32_t cell, int32_t count) {
    // Centres the shape on the node's origin. With cells of 100 and a width of 3, cells 0, 1 and 2
    // lie at -100, 0 and 100; with a width of 2 they lie at -50 and 50.
    return (static_cast<float>(cell) + 0.5f - static_cast<float>(count) / 2) * size;
  };
  return {place(x, shape.W), place(y, shape.H)};
}

// Pieces show which cells they open; plants only need the room.
void BattleMergeUIItem::ShowShape() {
  const GridGraphData& shape = m_cacheData->GraphData();
  m_go->GetRect()->SizeDelta = Vec2{static_cast<float>(shape.W), static_cast<float>(shape.H)} * CellSize();
  size_t shown = 0;
  for (int32_t y = 0; y < shape.H && !IsPlant(); ++y) {
    for (int32_t x = 0; x < shape.W; ++x) {
      if (!shape.CheckIsFill(x, y)) continue;
      // Pictures are cloned just when the list runs short and are reused by later shapes, as items
      // come from a pool.
      if (shown == m_gridImgList.size()) m_gridImgList.push_back(m_imgGrid->GetNode()->Clone(m_goGridNode.Get()));
      m_gridImgList[shown]->SetActive(true);
      m_gridImgList[shown++]->SetPosition(CellPosition(x, y));
    }
  }
  // Hides what a larger shape left behind. For a plant the loop above doesn't run, so this hides
  // the whole list.
  for (; shown < m_gridImgList.size(); ++shown) m_gridImgList[shown]->SetActive(false);
}

Vec3 BattleMergeUIItem::GetWorldCenterPoint() const {
  return UISys::Instance().ConvertFromUISpace(m_go->World().Point(CellPosition(0, 0)));
}

void BattleMergeUIItem::Rest(float x, float size) {
  constexpr float kSeconds = 0.2f;
  const Vec2 whole = m_go->Size();
  // The longer side decides, so the shape fits and keeps its proportions: 300 by 100 on a place of
  // 60 is scaled by 0.2.
  const float scale = size / std::max(whole.x, whole.y);
  Tween::Cancel(m_go.Get());
  Tween::MoveLocal(m_go.Get(), {x, 0}, kSeconds).Curve(Ease::OutCubic).Start();
  Tween::Scale(m_go.Get(), {scale, scale, 1}, kSeconds).Curve(Ease::OutCubic).Start();
}

void BattleMergeUIItem::Lift() {
  // A tween still running from Rest would go on shrinking and moving the item under the finger.
  Tween::Cancel(m_go.Get());
  m_go->Scale = {1, 1, 1};
}

void BattleMergeUIItem::ShowMergeSuccEffect() {
  MergeMoment{m_imgIcon->GetNode(), m_imgMergeLv->GetNode(), m_tfLight, kPixelsOfUnit}.Play();
}
