// A pet as a card: its picture, level and stars, whether it fights, and a button that wakes it.
//
//   card->Init(pet, plan, true);
#pragma once

#include "ui/plant_card/card_picture.h"
#include "ui/plant_card/plant_card_ui.h"
#include "ui/plant_item/star_item.h"
#include "ui/window/show_grid.h"

struct PetData;

struct PetCardItem : Bound<PetCardItem, PetCardItemView, UIEventItem<PetCardItem>> {
  // `planType`: FIGHT_PLAN_TYPE, for the mark that it fights there. A pet that nobody knows changes nothing.
  void Init(uint32_t petID, uint32_t planType = 1, bool showFightTips = false);
  void Init(const Ref<PetData>& data, uint32_t planType = 1, bool showFightTips = false);

  const Ref<PetData>& CurPetData() const { return m_petData; }
  uint32_t CurPetID() const;  // 0 without one

  void SetLockActive(bool isLocked);  // a locked one has no stars
  void SetStarNodeActive(bool isShown) { m_tfStarNode->SetActive(isShown); }
  void SetCanActiveBtnActive(bool isShown) { m_btnCanActive->SetActive(isShown); }
  void SetSelectActive(bool isShown) { m_goSelect->SetActive(isShown); }
  void SetIsFightActive(bool isShown) { m_goIsFight->SetActive(isShown); }
  void SetShowMaskCheck(bool isShown) { m_goIsInPlan->SetActive(isShown); }  // stands in the plan already
  void ShowName(bool isShown) { m_textName->SetActive(isShown); }
  void RefreshRedPoint(bool isActive);  // it can be woken or raised

  void SetDetailsBtnActive(bool isShown) { m_btnDetails->SetActive(isShown); }
  Delegate<void()> OnDetails;
  void OnClickDetailsBtn() { OnDetails(); }
  void OnClickCanActiveBtn();

 private:
  void RefreshUI();

  Ref<PetData> m_petData;
  std::vector<Handle<StarItem>> m_starItemList;
  Handle<UISpineWidget> m_model;
  Handle<UIEffectGo> m_canActive1;
  Handle<UIEffectGo> m_canActive2;
};

struct PetCardGroup : GridRow<PetCardGroup, PetCardItem, &PetCardGroupView::m_itemPet> {};

// In a battle's tips: without stars, its name in the colour of its quality.
struct BattlePetCardItem : PetCardItem {
  void Init(uint32_t petID);
};
