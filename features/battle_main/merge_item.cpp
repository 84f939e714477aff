#include "features/battle_main/merge_item.h"

#include "config/rows/plant_display.h"
#include "engine/motion/tween.h"
#include "game/tables/plant_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/window/ui_sys.h"

using namespace BattleCore;

namespace {
// Each merge level has its picture.
std::string GetPlantMergeIcon(int32_t plantId, int32_t mergeLv) {
  const auto view = PlantConfigMgr::Instance().GetPlantViewConfig(plantId);
  const bool exists = view && mergeLv >= 1 && mergeLv <= view->ViewInfo.Count();
  return exists ? view->ViewInfo[mergeLv - 1].MergeIcon : "";
}
}  // namespace

void BattleMergeUIItem::SetData(const Ref<BattleItemData>& data) {
  m_cacheData = data;
  m_imgIcon->SetActive(IsPlant());
  m_imgMergeLv->SetActive(IsPlant() && !data->IsUniversal());
  m_textMergeLv->SetText(std::to_string(data->MergeLv));
  const std::string icon = IsPlant() ? GetPlantMergeIcon(data->ItemID, data->MergeLv) : "";
  if (!icon.empty()) UISpriteHelper::SetSprite(m_imgIcon, icon);
  ShowShape();
}

Vec3 BattleMergeUIItem::CellPosition(int32_t x, int32_t y) const {
  const GridGraphData& shape = m_cacheData->GraphData();
  const auto place = [](int32_t cell, int32_t count) {
    return (static_cast<float>(cell) + 0.5f - static_cast<float>(count) / 2) * kCellSize;
  };
  return {place(x, shape.W), place(y, shape.H)};
}

// Pieces show which cells they open; plants only need the room.
void BattleMergeUIItem::ShowShape() {
  const GridGraphData& shape = m_cacheData->GraphData();
  m_go->GetRect()->SizeDelta = {static_cast<float>(shape.W) * kCellSize, static_cast<float>(shape.H) * kCellSize};
  size_t shown = 0;
  for (int32_t y = 0; y < shape.H && !IsPlant(); ++y) {
    for (int32_t x = 0; x < shape.W; ++x) {
      if (!shape.CheckIsFill(x, y)) continue;
      if (shown == m_gridImgList.size()) m_gridImgList.push_back(m_imgGrid->GetNode()->Clone(m_goGridNode.Get()));
      m_gridImgList[shown]->SetActive(true);
      m_gridImgList[shown++]->SetPosition(CellPosition(x, y));
    }
  }
  for (; shown < m_gridImgList.size(); ++shown) m_gridImgList[shown]->SetActive(false);
}

Vec3 BattleMergeUIItem::GetWorldCenterPoint() const {
  return UISys::Instance().ConvertFromUISpace(m_go->World().Point(CellPosition(0, 0)));
}

void BattleMergeUIItem::LeanTweenToLocPos(float x, float y) {
  constexpr float kSeconds = 0.3f;
  Tween::Cancel(m_go.Get());
  Tween::MoveLocal(m_go.Get(), {x, y}, kSeconds).Start();
}
