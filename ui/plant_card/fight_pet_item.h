// A place for a pet in a line-up: with its pet, free or still locked.
#pragma once

#include "ui/model/ui_actor_widget.h"
#include "ui/plant_card/plant_card_ui.h"
#include "ui/plant_item/star_item.h"
#include "ui/window/ui_event_item.h"

struct PetData;
namespace ResDef {
struct PetSlotConfig;
}

// A pet without a figure is seen as on its card.
void ShowPetPicture(Handle<Image> picture, const PetData& pet);

struct FightPetItem : Bound<FightPetItem, FightPetItemView, UIEventItem<FightPetItem>> {
  // `slotId` counts from 1. Without such a pet the slot is free. `isBindEvent`: a tap leads to the pet's own
  // window, or does what the add button does; else the owner binds his own.
  void Init(uint32_t petID, int32_t slotId, bool isBindEvent);
  void Init(const Ref<PetData>& data, int32_t slotId, bool isBindEvent);
  void RefreshUI(bool isBindEvent);

  const Ref<PetData>& CurPetData() const { return m_petData; }
  uint32_t CurPetID() const;  // 0: free
  bool IsValid() const { return static_cast<bool>(m_petData); }
  bool IsUnLock() const;

  // What the add button does.
  void SetClickAddAction(Delegate<void()> action) { m_clickAddAction = std::move(action); }
  void OnClickAddBtn() { m_clickAddAction(); }
  void SetModelSortingOrder(int32_t order) { m_order = order; }  // above the window's

 private:
  void ClickItem(Handle<FightPetItem>);
  void ShowPet();

  Ref<PetData> m_petData;
  Ptr<const ResDef::PetSlotConfig> m_petSlotCfg;  // none: the slot id has no row
  bool m_isUnlocked = false;
  int32_t m_order = 0;
  Delegate<void()> m_clickAddAction;
  Handle<UIActorWidget> m_actorModel;
  std::vector<Handle<StarItem>> m_starItems;
};
