/*
 * Shows a slot for a pet as locked, free or taken, and answers a tap by the same state. Init
 * stores the slot's row and the pet, then RefreshUI works out the lock, switches the nodes and
 * lets ShowPet draw the pet if there is one.
 */
#include "ui/plant_card/fight_pet_item.h"

#include "base/number.h"
#include "config/rows/pet.h"
#include "game/player/current_player.h"
#include "game/player/pets/pet_data_mgr.h"
#include "game/tables/pet_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/model/show_figure.h"
#include "ui/plant_item/star_row.h"
#include "ui/window/open_window.h"
#include "ui/window/ui_sys.h"

using enum ResDef::PetSlotActiveType;

void FightPetItem::Init(uint32_t petID, int32_t slotId, bool isBindEvent) {
  Init(PetDataMgr::Instance().GetPetData(petID), slotId, isBindEvent);
}
void FightPetItem::Init(const Ref<PetData>& data, int32_t slotId, bool isBindEvent) {
  m_petSlotCfg = PetTables().GetPetSlotCfg(static_cast<uint32_t>(slotId));
  m_petData = data;
  RefreshUI(isBindEvent);
}
uint32_t FightPetItem::CurPetID() const { return m_petData ? m_petData->PetId : 0; }
// Asks PetDataMgr at each call and doesn't read m_isUnlocked, which is as old as the last
// RefreshUI.
bool FightPetItem::IsUnLock() const { return m_petSlotCfg && PetDataMgr::CheckSlotIsUnLock(m_petSlotCfg); }

void FightPetItem::RefreshUI(bool isBindEvent) {
  // Without a row the lock, its text and the binding of the tap stay as they are; the pet below is
  // still shown.
  if (m_petSlotCfg) {
    int32_t needed = m_petSlotCfg->UnlockCondition;
    if (m_petSlotCfg->UnlockType == ToInt(DEFAULT_ACTIVE)) m_isUnlocked = true;
    if (m_petSlotCfg->UnlockType == ToInt(ROLE_LEVEL_ACTIVE) && CurPlayer()) {
      // The needed level itself is enough: with 30 needed, a player at 29 finds the slot locked
      // and at 30 open.
      m_isUnlocked = static_cast<int32_t>(CurPlayer()->Level()) >= needed;
    }
    m_textLock->SetText(G::R(21150103, needed));
    m_goLocked->SetActive(!m_isUnlocked);
    m_goUnlocked->SetActive(m_isUnlocked);
    if (isBindEvent) BindClickEvent<&FightPetItem::ClickItem>(this);
  }
  m_goInPlan->SetActive(IsValid());
  m_btnAdd->SetActive(!IsValid());
  if (IsValid()) ShowPet();
}

void ShowPetPicture(Handle<Image> picture, const PetData& pet) {
  auto look = pet.GetPetShowCfg();
  // A ModelID of 0 means that there is no figure. A pet without a look row gets no picture either.
  bool isPicture = look && look->ModelID == 0;
  picture->SetActive(isPicture);
  if (isPicture) UISpriteHelper::SetSprite(picture, look->CardIcon);
}

void FightPetItem::ShowPet() {
  // Needs a pet: the caller checks IsValid() first.
  const PetData& pet = *m_petData;
  m_textName->SetText(pet.PetName);
  ShowStars(*this, m_starItems, m_tfStarNode, pet.PetStar, StarRow::Five);
  m_tfStarNode->SetActive(pet.PetStar > 0);
  ShowPetPicture(m_imgModel, pet);
  auto look = pet.GetPetShowCfg();
  if (!look) return;
  // The order is read here, so SetModelSortingOrder has to be called before Init to count for this
  // figure.
  ShowFigure(*this, m_actorModel, m_tfModel,
             {.Model = look->ModelID,
              .Scale = look->EmbattleUIScale,
              .At = {look->EmbattleUIPosXOffset, look->EmbattleUIPosYOffset},
              .Order = m_order});
}

void FightPetItem::ClickItem(Handle<FightPetItem>) {
  // The lock is asked first, so a locked slot neither runs the add action nor opens the pet's
  // window.
  if (!m_isUnlocked) {
    bool byLevel = m_petSlotCfg->UnlockType == ToInt(ROLE_LEVEL_ACTIVE);
    return UISys::Mgr().ShowErrTips(byLevel ? G::R(20741001, m_petSlotCfg->UnlockCondition) : "");
  }
  if (!IsValid()) return m_clickAddAction();
  OpenFullWindow("PetFosterMainUI", {static_cast<int32_t>(CurPetID())});
}
