#include "ui/plant_item/plant_item_style1.h"

#include "base/format.h"
#include "base/number.h"
#include "config/rows/fashion.h"
#include "config/rows/plant.h"
#include "config/rows/plant_display.h"
#include "game/tables/battle_config_managers.h"
#include "game/tables/fashion_config_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/open_window.h"

namespace {
constexpr int32_t kSkinOfNormalPlant = ToInt(ResDef::FashionType::PlantFashionType);

// The plant's picture in the handbook. Above its last merge level it looks as at the first.
std::string BookIcon(const ResDef::PlantViewConfig& view, int32_t mergeLv) {
  bool isLevel = mergeLv >= 1 && mergeLv <= view.ViewInfo.Count();
  std::string icon = isLevel ? view.ViewInfo[static_cast<size_t>(mergeLv) - 1].BookIcon : "";
  return icon.empty() ? view.ViewInfo[0].BookIcon : icon;
}
}  // namespace

void PlantItemStyle1::BindMemberProperty() { BindClickEvent<&PlantItemStyle1::OnClickSelf>(this); }

void PlantItemStyle1::ShowMarks(int32_t magicType, std::string_view shape) {
  std::string element = UICommonCfg::GetSkillMagicTypeImgName(magicType);
  m_goAttr->SetActive(!element.empty());
  UISpriteHelper::SetSprite(m_imgAttr, element);
  m_imgShape->SetActive(!shape.empty());
  UISpriteHelper::SetSprite(m_imgShape, shape);
  UISpriteHelper::SetSprite(m_imgLv, UICommonCfg::GetComposeLvImg(m_mergeLv));
  m_textLv->SetText(Format("{0}", m_mergeLv));
}

void PlantItemStyle1::InitItem(int32_t plantID, int32_t lv, bool showTip, uint32_t fashionId) {
  m_plantID = plantID;
  m_mergeLv = lv;
  m_needShowTip = showTip;
  m_fashionID = fashionId;
  auto plant = PlantTables().GetPlantConfig(plantID);
  if (!plant) return;
  auto quality = static_cast<int32_t>(plant->Quality);
  UISpriteHelper::SetSprite(m_imgQuality, IsNormal(*plant) ? UICommonCfg::GetPlantQualityImgNameE(quality, true)
                                                           : UICommonCfg::GetPlantQualityImgNameM(quality, true));
  m_imgFrame->SetActive(IsHybrid(*plant));
  ShowMarks(static_cast<int32_t>(plant->MagicType), plant->BoxShape);
  m_textName->SetText(plant->Name);

  std::string icon;
  if (fashionId != 0) {
    icon = FashionTables().GetPlantFashionBookIcon(static_cast<int32_t>(fashionId), lv);
  }
  auto view = PlantTables().GetPlantViewConfig(plantID);
  if (icon.empty() && view) icon = BookIcon(*view, lv);
  UISpriteHelper::SetSprite(m_imgPlantIcon, icon);
}

void PlantItemStyle1::InitPlantFashionItem(int32_t plantID, int32_t fashionID, int32_t lv, bool showTip) {
  m_plantID = plantID;
  m_mergeLv = lv;
  m_needShowTip = showTip;
  m_fashionID = static_cast<uint32_t>(fashionID);
  auto skin = FashionTables().GetFashionConfig(m_fashionID);
  if (!skin) return;
  bool isOfNormal = skin->FashionType == kSkinOfNormalPlant;
  UISpriteHelper::SetSprite(m_imgQuality, isOfNormal ? UICommonCfg::GetPlantQualityImgNameE(skin->Quality, true)
                                                     : UICommonCfg::GetPlantQualityImgNameM(skin->Quality, true));
  m_imgFrame->SetActive(isOfNormal);
  auto plant = PlantTables().GetPlantConfig(plantID);
  ShowMarks(static_cast<int32_t>(skin->MagicType), plant ? plant->BoxShape : "");
  UISpriteHelper::SetSprite(m_imgPlantIcon, FashionTables().GetPlantFashionBookIcon(fashionID, lv));
  m_textName->SetText(skin->Name);
}

void PlantItemStyle1::SetPlantIconGray(bool isGray) {
  m_imgPlantIcon->Tint = isGray ? Color{0, 0, 0, 204} : Color{255, 255, 255, 255};
}

void PlantItemStyle1::OnClickSelf(Handle<PlantItemStyle1>) {
  if (m_needShowTip) ShowPlantTip(m_plantID, m_mergeLv, m_fashionID);
}

void ShowPlantTip(int32_t plantId, int32_t mergeLv, uint32_t fashionId) {
  constexpr int32_t kNoPet = 0;
  OpenWindow("PlantTipUI", {plantId, kNoPet, mergeLv, static_cast<int32_t>(fashionId)});
}

std::string PlantUIHelper::SunFlowerDesc(const ResDef::PlantConfig& row, int32_t mergeLv) {
  const auto level = BattlePlantCfgMgr::Instance().GetBattleSpPlantMergeCfg(row.PlantID, mergeLv);
  std::string text;
  if (level) TryFormat(text, row.Desc, std::array<FormatArg, 2>{level->mergeLv, level->FuncParam});
  return text;
}

std::string PlantUIHelper::GetPlantTagStr(const ResDef::PlantConfig& row) {
  constexpr int32_t kBetween = 21001193;
  std::string all;
  for (const ResDef::PlantAttrPowerTag& tag : row.TitleTag) {
    if (tag.tagName.empty()) continue;
    if (!all.empty()) all += G::R(kBetween);
    all += tag.tagName;
  }
  return all;
}

std::string PlantUIHelper::GetTitleTags(std::span<const ResDef::PlantAttrPowerTag> tags) {
  constexpr int32_t kAndOne = 21001168;
  std::string all;
  for (const ResDef::PlantAttrPowerTag& tag : tags) {
    if (!tag.tagName.empty()) all += all.empty() ? tag.tagName : G::R(kAndOne, tag.tagName);
  }
  return all;
}
