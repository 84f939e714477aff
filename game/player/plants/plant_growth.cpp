// Whether plants can grow, and how strong they are. Until they can be grown, none can, and all attributes are 0.
#include "game/player/plants/plant_data_mgr.h"

bool PlantData::IsCanUpLv() const { return false; }
bool PlantData::IsCanUpLv5() const { return false; }
bool PlantData::IsCanUpStar() const { return false; }

void PlantData::RefreshAttrData() { m_attrDataDirty = false; }
float PlantData::GetAttrValue(int32_t type) {
  if (m_attrDataDirty) RefreshAttrData();
  return m_curAttrData.GetAttr(type);
}
float PlantData::GetNextLvAttrValue(int32_t type) {
  if (m_attrDataDirty) RefreshAttrData();
  return m_nextLvAttrData.GetAttr(type);
}
float PlantData::GetNextStarAttrValue(int32_t type) {
  if (m_attrDataDirty) RefreshAttrData();
  return m_nextStarAttrData.GetAttr(type);
}
GameActorAttrData PlantData::GetNoInheritanceAttrData() { return {}; }

bool PlantDataMgr::IsShowPlantUpLvRedPoint(int32_t type) const {
  const Plants& plants = GetPlanDataList(type);
  return std::any_of(plants.begin(), plants.end(),
                     [](auto& plant) { return plant->IsActive && plant->IsCanUpLv(); });
}
bool PlantDataMgr::IsShowPlantUpStarRedPoint() const {
  const Plants& plants = GetPlanDataList(1);
  return std::any_of(plants.begin(), plants.end(),
                     [](auto& plant) { return plant->IsActive && plant->IsCanUpStar(); });
}

void PlantDataMgr::UpdatePlantAttrData() {
  if (!m_isFilled) return;
  for (const auto& [id, plant] : m_dicPlantData) plant->UpdateAttrData();
}
List<ExtraGlobalAttrData> PlantDataMgr::GetPlantExtraGlobalAttrList(uint32_t, uint32_t) {
  m_plantExtraAttrDataDirty = false;
  return m_plantExtraGlobalAttrDatas;
}
