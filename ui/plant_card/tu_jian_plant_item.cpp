/*
 * Draws handbook plants, alone or as the three plants of a hybrid formula. InitItem stores what
 * the item stands for, finds out whether the plant is known, and then shows either the entry with
 * its reward or the name with the level still needed. Taps later read those stored fields to claim
 * the reward or to choose a tip. A formula first finds matching skins, then fills its items, and
 * adjusts names and grayness last, as InitItem resets both.
 */
#include "ui/plant_card/tu_jian_plant_item.h"

#include "base/format.h"
#include "config/rows/fashion.h"
#include "config/rows/handbook.h"
#include "config/rows/plant.h"
#include "config/rows/reward.h"
#include "game/handbook/tu_jian_data_mgr.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/booty_config_mgr.h"
#include "game/tables/common_effect_id.h"
#include "game/tables/fashion_config_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/tables/tu_jian_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/handbook.h"
#include "ui/item/booty_helper.h"
#include "ui/look/ui_sprite_helper.h"

using enum net::TuJianType;

namespace {
// None when the player doesn't own it.
Ref<PlantData> OwnPlant(int32_t plantId) {
  // The manager also has records for plants that the player lacks, so IsActive decides.
  Ref<PlantData> plant = CurPlayer() ? CurPlayer()->PlantDataMgr->GetPlantData(plantId) : nullptr;
  return plant && plant->IsActive ? plant : nullptr;
}
// From which level on the parent can become this hybrid; 0: never.
int32_t NeededLevel(int32_t parent, int32_t hybrid) {
  return PlantTables().GetUnlockHybridPlantLv(parent, hybrid);
}
}  // namespace

void TuJianPlantItem::BindMemberProperty() {
  // InitItem and the inline setters go through m_styleItem, so it has to exist before they are
  // called.
  m_styleItem = CreateWidgetByType<PlantItemStyle1>(m_tfPlant);
  CreateUIEffect(Eff_CAN_GET_DIAMOND, m_tfEffect);
}

void TuJianPlantItem::InitItem(TuJianType type, int32_t tuJianID, int32_t plantID, int32_t mergeLv,
                               TuJianScene scene, bool isHybrid, uint32_t fashionID) {
  m_tuJianType = type;
  m_tuJianID = tuJianID;
  m_plantID = plantID;
  m_scene = scene;
  m_isHybrid = isHybrid;
  // An item may be filled again, so grayness from its last use is dropped.
  m_isGray = false;
  m_btnNotReached->Interactable = m_btnClaim->Interactable = scene == TuJianScene::Normal;
  if (fashionID != 0) {
    m_styleItem->InitPlantFashionItem(plantID, static_cast<int32_t>(fashionID), mergeLv, true);
  } else {
    m_styleItem->InitItem(plantID, mergeLv, true);
  }
  // IsKnown reads the fields stored above, and ShowEntry, ShowName and the taps use its answer, so
  // the order matters.
  m_isPlantUnlock = IsKnown();
  m_btnLocked->SetActive(!m_isPlantUnlock);
  m_imgLock->SetActive(scene == TuJianScene::Normal || (isHybrid && !m_isPlantUnlock));
  m_btnClaim->SetActive(false);
  m_btnNotReached->SetActive(false);
  SetName2Show(type != TUJIAN_TYPE_PLANT);
  type == TUJIAN_TYPE_PLANT ? ShowEntry() : ShowName();
}

// A hybrid is known once it has been bred, another plant once it has been seen at any merge level.
bool TuJianPlantItem::IsKnown() const {
  const TuJianDataMgr& handbook = TuJianDataMgr::Instance();
  if (m_isHybrid) return static_cast<bool>(handbook.GetTuJianData(m_tuJianID, m_tuJianType));
  bool isInMenu = m_scene == TuJianScene::Normal;
  // In a battle the list alone isn't enough: the player must also have picked the plant.
  return handbook.GetUnlockNormalPlantIDList(isInMenu).Contains(m_plantID) &&
         (isInMenu || Features().HasPickedPlant(m_plantID));
}

void TuJianPlantItem::ShowReward() {
  // Shows the first reward of the list. A missing row or an empty list leaves count and icon as
  // they are.
  auto row = TuJianTables().GetCfgByTuJianID(m_tuJianID);
  if (!row) return;
  const auto& rewards = BootyConfigMgr::Instance().GetBootyConfigByBootyID(static_cast<uint32_t>(row->BootyID));
  if (rewards.empty()) return;
  m_textCount->SetText(Format("{0}", rewards[0]->ItemCnt));
  Ref<BootyBaseShowData> shown = BootyHelper::GetBaseShowData(*rewards[0]);
  if (shown) UISpriteHelper::SetSprite(m_imgDiamond, shown->Icon);
}

void TuJianPlantItem::ShowEntry() {
  ShowReward();
  Ref<TuJianData> entry = TuJianDataMgr::Instance().GetTuJianData(m_tuJianID, m_tuJianType);
  // Without an entry the icon is gray, and a known plant gets m_btnNotReached. An entry that is
  // complete but not yet received offers the claim; one that is incomplete or already received has
  // neither button.
  m_btnClaim->SetActive(entry && entry->IsComplete() && !entry->IsRecv());
  m_styleItem->SetPlantIconGray(!entry);
  m_btnNotReached->SetActive(m_isPlantUnlock && !entry);
}

void TuJianPlantItem::ShowName() {
  auto plant = PlantTables().GetPlantConfig(m_plantID);
  std::string name = plant ? plant->Name : "";
  if (m_isHybrid) {
    if (!m_isPlantUnlock) name += G::R(21001306);
  } else {
    int32_t needed = NeededLevel(m_plantID, m_tuJianID);
    Ref<PlantData> own = OwnPlant(m_plantID);
    // A parent at level 3 that needs level 5 gets "(3/5)" behind its name. A need of 0 or a plant
    // that isn't owned adds nothing.
    if (own && own->PlantLevel < needed) name += Format("({0}/{1})", own->PlantLevel, needed);
  }
  m_textName->SetText(name);
}

void TuJianPlantItem::SetGray(bool isGray, bool isUnLock) {
  // An unknown plant keeps its lock as it is. A grayed one shows the locked button too, and
  // m_isGray lets OnClickLockedBtn tell the two apart.
  if (!m_isPlantUnlock) return;
  m_isGray = isGray;
  m_btnLocked->SetActive(isGray);
  m_imgLock->SetActive(!isUnLock);
}

// --- taps

void TuJianPlantItem::OnClickClaimBtn() { TuJianNetMgr::Instance().SendRecvTuJianAward(m_tuJianID, m_tuJianType); }
void TuJianPlantItem::OnClickNotReachedBtn() { ShowTip(21001305); }

void TuJianPlantItem::OnClickLockedBtn() {
  bool isInBattle = m_scene == TuJianScene::Battle;
  if (m_isGray || (isInBattle && !m_isPlantUnlock && !m_isHybrid)) return ShowTip(21001302);
  // In a menu the player gets a tip either way; in a battle the tap stays silent if there were no
  // levels to tell.
  if (!TellNeededLevels() && !isInBattle) ShowTip(21001304);
}

// Tells a player who owns both parents of a hybrid which levels they need. False when both have them.
bool TuJianPlantItem::TellNeededLevels() const {
  if (!m_isHybrid || m_tuJianType != TUJIAN_TYPE_HYBRID_PLANT) return false;
  auto row = TuJianTables().GetHybridPlantTuJianCfg(m_tuJianID);
  if (!row) return false;
  int32_t needed1 = NeededLevel(row->RelationPlantID_1, m_tuJianID);
  int32_t needed2 = NeededLevel(row->RelationPlantID_2, m_tuJianID);
  Ref<PlantData> parent1 = OwnPlant(row->RelationPlantID_1);
  Ref<PlantData> parent2 = OwnPlant(row->RelationPlantID_2);
  if (needed1 <= 0 || needed2 <= 0 || !parent1 || !parent2) return false;
  // With needs of 5 and 8 and levels of 6 and 7 the second parent falls short, and the tip then
  // names both parents.
  if (parent1->PlantLevel >= needed1 && parent2->PlantLevel >= needed2) return false;
  ShowTip(21001303, parent1->PlantCfg->Name, needed1, parent2->PlantCfg->Name, needed2);
  return true;
}

// --- PlantHybridAddItem

void PlantHybridAddItem::BindMemberProperty() {
  m_plantItem1 = CreateWidget<TuJianPlantItem>(m_itemHybrid1);
  m_plantItem2 = CreateWidget<TuJianPlantItem>(m_itemHybrid2);
  m_plantItem3 = CreateWidget<TuJianPlantItem>(m_itemHybrid3);
}

namespace {
struct Skins {
  uint32_t Parent1 = 0, Parent2 = 0, Hybrid = 0;
};
// The skins of a hybrid and of its two parents belong together: any of the three names the others.
Skins SkinsOf(uint32_t skin) {
  if (skin == 0) return {};
  FashionConfigMgr& tables = FashionTables();
  auto id = static_cast<int32_t>(skin);
  // Tried as the hybrid's skin first, then as a parent's. In a row with hybrid 30, main 10 and
  // vice 20, skin 10 gives {20, 10, 30}: the vice skin goes to the first parent. A skin found in
  // no row is handed to all three.
  auto row = tables.GetBridPlantFashionConfigByFashionID(id);
  if (!row) row = tables.GetBridPlantFashionConfigByMainID(id);
  if (!row) row = tables.GetBridPlantFashionConfigByOtherID(id);
  if (!row) return {skin, skin, skin};
  return {static_cast<uint32_t>(row->VicePlantFashionID), static_cast<uint32_t>(row->MainPlantFashionID),
          static_cast<uint32_t>(row->FashionID)};
}
}  // namespace

void PlantHybridAddItem::InitItem(Ptr<const ResDef::HybridPlantTuJianConfig> row, bool showName, TuJianScene scene,
                                  uint32_t fashionID) {
  if (!row) return;
  Skins skins = SkinsOf(fashionID);
  auto fill = [&](TuJianPlantItem& item, int32_t plant, int32_t mergeLv, bool isHybrid, uint32_t skin) {
    // The items get the normal scene even in a battle. With the battle scene a parent that wasn't
    // picked would count as unknown, and SetGray below would do nothing.
    item.InitItem(TUJIAN_TYPE_HYBRID_PLANT, row->ID, plant, mergeLv, TuJianScene::Normal, isHybrid, skin);
    item.SetName1Show(showName);
    item.SetName2Show(showName);
    bool isMissing = scene == TuJianScene::Battle && !isHybrid && !Features().HasPickedPlant(plant);
    if (isMissing) item.SetGray(true, true);
  };
  fill(*m_plantItem1, row->RelationPlantID_1, row->MergeLv_1, false, skins.Parent1);
  fill(*m_plantItem2, row->RelationPlantID_2, row->MergeLv_2, false, skins.Parent2);
  fill(*m_plantItem3, row->ID, row->HybridLv, true, skins.Hybrid);
}
