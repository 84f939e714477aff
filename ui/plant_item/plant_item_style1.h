// A plant as it looks at one of its merge levels, also in a skin. A tap tells about it.
#pragma once

#include "ui/plant_item/plant_parts_ui.h"
#include "ui/window/ui_event_item.h"

namespace ResDef {
struct PlantAttrPowerTag;
struct PlantConfig;
}  // namespace ResDef

struct PlantItemStyle1 : Bound<PlantItemStyle1, PlantItemStyle1View, UIEventItem<PlantItemStyle1>> {
  void BindMemberProperty() override;

  // An unknown plant or skin changes nothing.
  void InitItem(int32_t plantID, int32_t lv, bool showTip, uint32_t fashionId = 0);
  void InitPlantFashionItem(int32_t plantID, int32_t fashionID, int32_t lv, bool showTip);

  void SetNameShow(bool isShown) { m_textName->SetActive(isShown); }
  void SetActiveImgLv(bool isShown) { m_imgLv->SetActive(isShown); }
  void SetPlantIconGray(bool isGray);  // its outline alone

 private:
  void ShowMarks(int32_t magicType, std::string_view shape);
  void OnClickSelf(Handle<PlantItemStyle1>);

  int32_t m_plantID = 0;
  int32_t m_mergeLv = 0;
  bool m_needShowTip = false;
  uint32_t m_fashionID = 0;
};

// The window that tells about a plant at a merge level.
void ShowPlantTip(int32_t plantId, int32_t mergeLv, uint32_t fashionId = 0);

struct PlantUIHelper {
  // What a plant is good at, as one text; empty without any.
  static std::string GetPlantTagStr(const ResDef::PlantConfig& row);
  // What a plant or pet is good at, as windows write it in which it grows or is won.
  static std::string GetTitleTags(std::span<const ResDef::PlantAttrPowerTag> tags);
  // What a plant without skills does at that merge level; empty for others.
  static std::string SunFlowerDesc(const ResDef::PlantConfig& row, int32_t mergeLv);
};
