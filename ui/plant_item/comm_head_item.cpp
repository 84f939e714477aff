/*
 * Draws a head icon with its frame for a player, a plant or a pet. The refresh methods look up
 * config rows, set icon and frame, and switch the level, stars, element and shape on or off to
 * suit. Plant and pet refreshes remember their subject and clear the other kind's, so that a tap
 * passes the right ID to the stored action. An unknown plant or pet clears both and empties the
 * head.
 */
#include "ui/plant_item/comm_head_item.h"

#include "base/format.h"
#include "config/rows/fashion.h"
#include "config/rows/pet.h"
#include "config/rows/plant.h"
#include "config/rows/plant_display.h"
#include "config/rows/title.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/skins/player_fashion_data.h"
#include "game/tables/fashion_config_mgr.h"
#include "game/tables/head_config_mgr.h"
#include "game/tables/pet_config_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "proto/battle_player.h"
#include "proto/chapter_result.h"
#include "proto/role.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"

namespace {
// The head that a player has chosen, or the plain one of his sex.
Ptr<const ResDef::HeadConfig> ChosenHead(const net::CSRoleBaseShowData& role) {
  HeadConfigMgr& heads = HeadTables();
  // Head and HeadSex make the key, while Sex is the player's own. If no row comes back, head 0 of
  // that sex is used, and callers must still expect none.
  auto chosen = heads.GetWornHeadCfg(HeadConfigMgr::HeadKey(role.Head, role.HeadSex), role.Sex);
  return chosen ? chosen : heads.GetHeadCfg(role.Sex, 0);
}
}  // namespace

void CommHeadItem::BindMemberProperty() { BindClickEvent<&CommHeadItem::OnClickItem>(this); }

void CommHeadItem::SetClickAction(ClickId action) {
  // An empty action is ignored here, whereas RefreshPlantSimpleData and ShowPlant replace the old
  // action even with an empty one.
  if (action) m_clickAction = std::move(action);
}
void CommHeadItem::OnClickItem(Handle<CommHeadItem>) {
  // A pet ID other than 0 goes first. With neither pet nor plant the tap does nothing.
  if (m_curPetID != 0) return m_clickAction(m_curPetID);
  if (m_curPlantCfg) m_clickAction(static_cast<uint32_t>(m_curPlantCfg->PlantID));
}

// --- its parts

void CommHeadItem::SetIcon(std::string_view name) { UISpriteHelper::SetSprite(m_imgIcon, name); }
void CommHeadItem::SetQuality(int32_t quality) {
  UISpriteHelper::SetSprite(m_imgQlty, UICommonCfg::GetPlantQualityImgName(quality, false));
  UISpriteHelper::SetSprite(m_imgKuang, UICommonCfg::GetPlantQualityFrameImgName(quality, false));
}
// Lists use their heads again: who is unknown mustn't look like the one before him.
void CommHeadItem::ShowNobody() {
  m_imgIcon->SetSprite("");
  SetQuality(0);
  SetAllDecorateActive(false);
}
void CommHeadItem::SetLevelStr(uint32_t level, bool isActive) {
  SetLvActive(isActive);
  m_textLv->SetText(Format("{0}", level));
}
void CommHeadItem::AdjustStarIconName(uint32_t starCnt) {
  auto row = PlantTables().GetStarQualityCfg(starCnt);
  if (!row) return;
  SetStarNodeActive(true);
  // The star count picks the row, but the helper decides how many icons stand for it. The list is
  // brought to that number, and each icon gets the same row.
  uint32_t shown = ActorHelper::GetPlantStarViewCount(starCnt, row);
  AdjustIconNum(m_starItemList, static_cast<int32_t>(shown), m_tfStarNode);
  for (Handle<StarItem> star : m_starItemList) star->UpdateItem(row);
}
void CommHeadItem::SetAttrTypeIcon(std::string_view name, bool isActive) {
  SetAttrTypeActive(isActive);
  UISpriteHelper::SetSprite(m_imgAttr, name);
}
void CommHeadItem::SetShapeType(std::string_view name, bool isActive) {
  SetShapeActive(isActive);
  UISpriteHelper::SetSprite(m_imgShape, name);
}
void CommHeadItem::SetAllDecorateActive(bool active) {
  SetLvActive(active);
  SetStarNodeActive(active);
  SetAttrTypeActive(active);
  SetShapeActive(active);
  SetOnSelectActive(active);
}

// --- players

void CommHeadItem::ShowHead(Ptr<const ResDef::HeadConfig> head, uint32_t fashionId) {
  // The decorations go off even if there is no head to show.
  SetAllDecorateActive(false);
  if (!head) return;
  SetIcon(head->Icon);
  auto fashion = FashionTables().GetFashionConfig(fashionId);
  if (fashion) SetQuality(fashion->Quality);
}

void CommHeadItem::RefreshPlayerData(uint8_t sex, uint32_t fashionId) {
  HeadConfigMgr& heads = HeadTables();
  auto head = heads.GetHeadCfg(sex, fashionId);
  // A skin without a head of its own gets the plain one of that sex, yet the frame still takes its
  // quality from `fashionId`.
  ShowHead(head ? head : heads.GetHeadCfg(sex, 0), fashionId);
}

// The player himself is seen in what he wears, others with the head that they chose.
void CommHeadItem::RefreshPlayerData(const net::CSRoleBaseShowData& showData) {
  constexpr auto kCloth = ResDef::FashionType::ClothFashionType;
  RoleID = showData.RoleID;
  HeadConfigMgr& heads = HeadTables();
  if (ActorHelper::IsSelfRoleId(RoleID)) {
    uint32_t cloth = CurPlayer()->FashionData->GetWearingFashionIdByFashionType(kCloth);
    // Asks for the same two heads that the overload will try, so the overload finds one. If both
    // are missing, the player is drawn like the others, by the chosen head.
    if (heads.GetHeadCfg(showData.Sex, cloth) || heads.GetHeadCfg(showData.Sex, 0)) {
      return RefreshPlayerData(showData.Sex, cloth);
    }
  }
  auto head = ChosenHead(showData);
  ShowHead(head, head ? head->FashionID : 0);
}

// --- plants

bool CommHeadItem::RefreshPlantData(int32_t plantID) {
  auto plant = PlantTables().GetPlantConfig(plantID);
  // Stored even when it is null, so that a tap on an unknown plant has nothing to report. The
  // returned bool tells callers whether to go on with level and stars.
  m_curPlantCfg = plant;
  m_curPetID = 0;
  if (!plant) {
    ShowNobody();
    return false;
  }
  SetIcon(plant->HeadIcon);
  SetQuality(static_cast<int32_t>(plant->Quality));
  std::string element = UICommonCfg::GetSkillMagicTypeImgName(static_cast<int32_t>(plant->MagicType));
  SetAttrTypeIcon(element, !element.empty());
  SetShapeType(plant->BoxShape, !plant->BoxShape.empty());
  return true;
}

void CommHeadItem::RefreshPlantData(int32_t plantID, uint32_t starCnt) {
  if (RefreshPlantData(plantID)) AdjustStarIconName(starCnt);
}

void CommHeadItem::RefreshPlantSimpleData(int32_t plantID, ClickId action) {
  m_clickAction = std::move(action);
  // Switched off afterwards, as RefreshPlantData may turn the element and the shape on. For an
  // unknown plant ShowNobody has done it already.
  if (RefreshPlantData(plantID)) SetAllDecorateActive(false);
}

void CommHeadItem::ShowPlant(uint32_t plantID, uint32_t level, uint32_t stars, ClickId action) {
  m_clickAction = std::move(action);
  if (!RefreshPlantData(static_cast<int32_t>(plantID))) return;
  SetLevelStr(level, true);
  AdjustStarIconName(stars);
}
void CommHeadItem::RefreshPlantData(const net::CSBattlePlantEntry& entry, ClickId action) {
  ShowPlant(entry.PlantId, entry.Lv, entry.StarLv, std::move(action));
}
void CommHeadItem::RefreshPlantData(const net::CSFinChapterPlantData& data, ClickId action) {
  ShowPlant(static_cast<uint32_t>(data.PlantID), static_cast<uint32_t>(data.PlantLv),
            static_cast<uint32_t>(data.PlantStar), std::move(action));
}
void CommHeadItem::RefreshPlantData(const net::CSShowFightPlantEntry& entry, ClickId action) {
  ShowPlant(entry.PlantID, entry.Lv, entry.StarLv, std::move(action));
}

void CommHeadItem::ClearPlantData() {
  m_curPlantCfg = nullptr;
  AdjustIconNum(m_starItemList, 0, m_tfStarNode);
}

// --- pets

void CommHeadItem::RefreshPetData(uint32_t petID, uint32_t level, uint32_t starCnt, ClickId action) {
  auto pet = PetTables().GetPetBaseCfg(petID);
  auto look = PetTables().GetPetShowCfg(petID);
  // Has to come before AdjustStarIconName, since it empties the star list.
  ClearPlantData();
  // Both rows are needed: quality and element come from one, the icon from the other. If either is
  // missing the ID becomes 0 and the head shows nobody. The old action is kept then, but a tap has
  // no ID to call it with.
  m_curPetID = pet && look ? petID : 0;
  if (m_curPetID == 0) return ShowNobody();
  m_clickAction = std::move(action);
  SetIcon(look->PetHeadIcon);
  SetQuality(pet->Quality);
  std::string element = UICommonCfg::GetSkillMagicTypeImgName(static_cast<int32_t>(pet->MagicType));
  SetAttrTypeIcon(element, !element.empty());
  SetShapeActive(false);
  SetLevelStr(level, true);
  AdjustStarIconName(starCnt);
}
void CommHeadItem::RefreshPetData(const net::CSFinChapterPetEntry& petEntry, ClickId action) {
  RefreshPetData(static_cast<uint32_t>(petEntry.PetID), static_cast<uint32_t>(petEntry.PetLv),
                 static_cast<uint32_t>(petEntry.PetStar), std::move(action));
}
