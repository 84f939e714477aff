// The square icon of a player or a plant, with its level, stars and marks. A tap hands over its id.
//
//   m_head->RefreshPlayerData(*role);
//   m_head->RefreshPlantData(plantId, 3);        with three stars
#pragma once

#include "config/rows/plant.h"
#include "ui/plant_item/star_item.h"

namespace ResDef {
struct HeadConfig;
}
namespace net {
struct CSBattlePlantEntry;
struct CSFinChapterPetEntry;
struct CSFinChapterPlantData;
struct CSRoleBaseShowData;
struct CSShowFightPlantEntry;
}  // namespace net

struct CommHeadItem : Bound<CommHeadItem, CommHeadItemView, UIEventItem<CommHeadItem>> {
  using ClickId = Delegate<void(uint32_t)>;
  void BindMemberProperty() override;

  void RefreshPlayerData(const net::CSRoleBaseShowData& showData);
  void RefreshPlayerData(uint8_t sex, uint32_t fashionId);

  // False for a plant that only newer tables know: its place stays empty. So does that of a pet.
  bool RefreshPlantData(int32_t plantID);
  void RefreshPlantData(int32_t plantID, uint32_t starCnt);
  void RefreshPlantSimpleData(int32_t plantID, ClickId action = {});  // its picture and quality alone
  void RefreshPlantData(const net::CSBattlePlantEntry& entry, ClickId action = {});
  void RefreshPlantData(const net::CSFinChapterPlantData& data, ClickId action = {});
  void RefreshPlantData(const net::CSShowFightPlantEntry& entry, ClickId action = {});
  void ClearPlantData();

  void RefreshPetData(uint32_t petID, uint32_t level, uint32_t starCnt, ClickId action = {});
  void RefreshPetData(const net::CSFinChapterPetEntry& petEntry, ClickId action = {});

  void SetIcon(std::string_view name);
  void SetQuality(int32_t quality);
  void SetLevelStr(uint32_t level, bool isActive);
  void EnlargeLevel() { m_textLv->Size = 38; }  // for heads that are drawn at half their size
  void AdjustStarIconName(uint32_t starCnt);
  void SetAttrTypeIcon(std::string_view name, bool isActive);
  void SetShapeType(std::string_view name, bool isActive);
  void SetAllDecorateActive(bool active);
  void SetRedPointActive(bool active) { m_tfRedPoint->SetActive(active); }
  void SetOnSelectActive(bool active) { m_goSelect->SetActive(active); }
  void SetShapeActive(bool active) { m_imgShape->SetActive(active); }
  void SetStarNodeActive(bool active) { m_tfStarNode->SetActive(active); }
  void SetLvActive(bool active) { m_goLv->SetActive(active); }
  void SetAttrTypeActive(bool active) { m_goAttrDisplay->SetActive(active); }
  void SetShadowMaskActive(bool active) { m_goShadowMask->SetActive(active); }
  void SetStarNodeScale(float scale) { m_tfStarNode->Scale = {scale, scale, scale}; }
  // An empty action leaves the earlier one.
  void SetClickAction(ClickId action);

  uint64_t RoleID = 0;
  int32_t CurPlantID() const { return m_curPlantCfg ? m_curPlantCfg->PlantID : 0; }
  uint32_t CurPetID() const { return m_curPetID; }

 private:
  void ShowHead(Ptr<const ResDef::HeadConfig> head, uint32_t fashionId);
  void ShowNobody();
  void ShowPlant(uint32_t plantID, uint32_t level, uint32_t stars, ClickId action);
  void OnClickItem(Handle<CommHeadItem>);

  Ptr<const ResDef::PlantConfig> m_curPlantCfg;  // of the plant that is shown
  uint32_t m_curPetID = 0;                       // or the pet
  std::vector<Handle<StarItem>> m_starItemList;
  ClickId m_clickAction;
};
