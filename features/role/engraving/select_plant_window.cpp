#include <algorithm>
#include <tuple>

#include "config/rows/element.h"
#include "features/role/engraving/engraving_windows.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "proto/realm.h"
#include "ui/window/show_grid.h"

void SelectElementEngravePlantUI::BindMemberProperty() {
  m_list = CreateWidget<UILoopListViewWidget<SmallPlantItemGroup>>(m_scrollPlants->GetNode());
}
void SelectElementEngravePlantUI::Init(int32_t slotId, const KeYinDataMgr::Entry& entry) {
  m_slotId = slotId;
  m_entry = entry;
  ShowPlants();
}

// Lists the player's plants of that element, the best first. Plants that are engraved already aren't listed.
void SelectElementEngravePlantUI::ShowPlants() {
  constexpr size_t kInRow = 4;
  auto engraving = KeYinTables().GetElementEngraveCfgByEngraveID(m_entry->EngraveID);
  PlantDataMgr::Plants plants;
  if (engraving && CurPlayer()) {
    plants = CurPlayer()->PlantDataMgr->GetActivePlantDataExcludeIds(static_cast<int32_t>(engraving->MagicType),
                                                                     KeYinDataMgr::PlantsIn(m_entry));
  }
  std::ranges::stable_sort(plants, std::greater(), [](const PlantDataMgr::Plant& plant) {
    return std::tuple(plant->PlantQuality, plant->PlantStar, plant->PlantLevel);
  });
  m_goEmpty->SetActive(plants.empty());
  ShowGrid(*m_list, std::move(plants), kInRow, [this](CommHeadItem& head, const PlantDataMgr::Plant& plant) {
    head.RefreshPlantData(plant->PlantID, static_cast<uint32_t>(plant->PlantStar));
    head.SetLevelStr(static_cast<uint32_t>(plant->PlantLevel), true);
    head.SetOnSelectActive(plant->PlantID == m_selectPlantId);
    head.SetClickAction(CommHeadItem::ClickId::Of<&SelectElementEngravePlantUI::OnClickPlantItem>(this));
  });
}
void SelectElementEngravePlantUI::OnClickPlantItem(uint32_t plant) {
  const auto id = static_cast<int32_t>(plant);
  m_selectPlantId = id == m_selectPlantId ? 0 : id;
  ShowPlants();
}
void SelectElementEngravePlantUI::OnClickSureBtn() {
  if (m_selectPlantId > 0)
    KeYinNetMgr::Instance().BattleElementEngraveReq(m_slotId, m_entry->EngraveID, m_selectPlantId);
  Close();
}
