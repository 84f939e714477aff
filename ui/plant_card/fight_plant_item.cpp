/*
 * Fills the slots of a plant line-up and decides what a tap on each does. Show and Edit both begin
 * with Fill, which lays out the grid, brings the list to kSlots slots and gives each its plant
 * through RefreshInfo. Only then do they set taps and locks, because RefreshInfo switches the lock
 * and the add button by the player's own data. Show leads to a plant's details; Edit hands the
 * taps to its caller and closes the slots beyond a limit.
 */
#include "ui/plant_card/fight_plant_item.h"

#include "config/rows/plant.h"
#include "engine/ui/containers.h"
#include "game/event/ICommUI.h"
#include "game/event/IPlantUI.h"
#include "game/event/embattle_page_type.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/model/show_figure.h"
#include "ui/plant_item/star_row.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

// --- a slot

void FightPlantItem::RefreshInfo(uint32_t slotId, int32_t plantId, const Ref<PlantDataMgr>& dataMgr) {
  m_curSlotId = slotId;
  m_plan = dataMgr->CurFightPlan();
  // Slots open in order from 1: with UnlockSlotCnt at 5, slots 1 to 5 are open and slot 6 is
  // locked.
  m_isCurUnlock = dataMgr->UnlockSlotCnt >= static_cast<int32_t>(slotId);
  m_curPlantData = dataMgr->GetPlantData(plantId);
  ShowLock();
  UISpriteHelper::SetSprite(m_imgBtm, m_isCurUnlock ? "plant_yc_yy" : "main_img_tu_lock");
  if (!m_isCurUnlock) return;
  m_goInPlan->SetActive(IsValid());
  SetAddActive(!IsValid());
  if (IsValid()) ShowPlant();
}

void FightPlantItem::ShowLock() {
  constexpr int32_t kByLevel = 2;
  auto slot = PlantTables().GetPlantSlotCfg(static_cast<int32_t>(m_curSlotId));
  // The tip is written only for a slot that opens by level. For other types its text stays as it
  // is.
  if (slot && slot->UnlockType == kByLevel) m_textLockTip->SetText(G::R(21001051, slot->UnlockParam));
  m_goUnlockState->SetActive(m_isCurUnlock);
  SetLockActive(!m_isCurUnlock);
}

void FightPlantItem::ShowPlant() {
  const PlantData& plant = *m_curPlantData;
  if (!plant.PlantCfg) return;
  ShowFigure(*this, m_actorModel, m_tfModel,
             {.Model = static_cast<uint32_t>(plant.GetModelID()), .Scale = plant.PlantCfg->Scale});
  m_imgShape->SetActive(!plant.PlantCfg->BoxShape.empty());
  UISpriteHelper::SetSprite(m_imgShape, plant.PlantCfg->BoxShape);
  m_textLv->SetText(G::R(21001155, plant.PlantLevel));
  UISpriteHelper::SetSprite(m_imgLevelBg, UICommonCfg::GetFightPlantItemLevelBGQualityImgName(plant.PlantQuality));
  std::string element = UICommonCfg::GetSkillMagicTypeImgName(static_cast<int32_t>(plant.PlantCfg->MagicType));
  // A type without a picture gives an empty name, and the whole mark is hidden.
  m_goAttrDisplay->SetActive(!element.empty());
  UISpriteHelper::SetSprite(m_imgAttr, element);
  ShowStars(*this, m_starItemList, m_tfStarNode, static_cast<uint32_t>(plant.PlantStar));
}

int32_t FightPlantItem::GetPlantID() const { return m_curPlantData ? m_curPlantData->PlantID : 0; }
uint32_t FightPlantItem::GetFightVal() const { return m_curPlantData ? m_curPlantData->FightVal : 0; }
void FightPlantItem::SetImgBtnClickActive(bool canTap) { m_go->GetOrAdd<UIButton>().Interactable = canTap; }

void FightPlantItem::OnClickAddBtn() {
  // In the line-up window itself the button does nothing, so the window isn't asked to open again
  // over itself.
  if (UISys::Mgr().GetUIWindowByType("EmbattleUI")) return;
  GameEvent::Get<ICommUI>().ShowEmbattleUI(static_cast<net::FIGHT_PLAN_TYPE>(m_plan), EmbattlePageType::Plant, {});
}

// --- all slots

void PlantFightItemWeight::Fill(const Ref<PlantDataMgr>& plants, const Param& param) {
  Grid& grid = *m_go->Get<Grid>();
  grid.Cell = param.CellSize;
  grid.Gap = param.CellSpace;
  AdjustIconNum(m_slots, kSlots, m_go, m_itemFightPlant);
  List<int32_t> ids = plants->GetFightPlanDataIdList();
  for (int32_t i = 0; i < kSlots; ++i) {
    // The list can be shorter than the slots: three ids fill slots 1 to 3, and slots 4 to 8 get 0,
    // which means no plant. The index counts from 0, the slot id passed on from 1.
    int32_t plant = i < ids.Count() ? ids[static_cast<size_t>(i)] : 0;
    m_slots[static_cast<size_t>(i)]->RefreshInfo(static_cast<uint32_t>(i) + 1, plant, plants);
  }
}

void PlantFightItemWeight::Show(const Ref<PlantDataMgr>& plants, const Param& param, bool bindClickAction) {
  if (!plants) return;
  Fill(plants, param);
  // Without data for the present plan the slots are filled all the same, but their taps are left
  // unbound.
  if (!plants->GetCurFightPlanData()) return;
  for (Handle<FightPlantItem> slot : m_slots) {
    if (bindClickAction) {
      slot->SetImgBtnClickActive(true);
      slot->BindClickEvent(FightPlantItem::Click::Fn(this, [](Handle<FightPlantItem> tapped) {
        // The slot is asked when it is tapped, not when it is bound, so the plant is the one it
        // holds by then.
        if (tapped->IsValid()) GameEvent::Get<IPlantUI>().OnShowNormalDetailUI(tapped->GetPlantData());
      }));
    }
    // An open slot without a plant gives up its own tap and leaves it to the add button. Slots
    // that are taken or locked keep theirs.
    bool isFree = !slot->IsValid() && !slot->IsSeatLock();
    if (isFree) slot->SetImgBtnClickActive(false);
  }
}

const PlantFightItemWeight::Slots& PlantFightItemWeight::Edit(const Ref<PlantDataMgr>& plants,
                                                              const FightPlantItem::Click& clickAction,
                                                              int32_t fightCnt, bool canClickAdd,
                                                              const Param& param) {
  // Without data the slots come back as the last call left them, which is an empty list before the
  // first.
  if (!plants) return m_slots;
  Fill(plants, param);
  for (Handle<FightPlantItem> slot : m_slots) {
    slot->SetAddCanClick(canClickAdd);
    slot->SetImgBtnClickActive(true);
    slot->BindClickEvent(clickAction);
    // GetSlotId() counts from 0, so a fightCnt of 5 keeps 0 to 4 usable and closes 5 to 7. The
    // default of 8 closes none.
    if (slot->GetSlotId() < fightCnt) continue;
    // These look locked even if the player has opened them, and so the tip with the unlock
    // condition is hidden.
    slot->SetLockActive(true);
    slot->SetLockDescActive(false);
    slot->SetAddActive(false);
    slot->SetImgBtnClickActive(false);
  }
  return m_slots;
}
