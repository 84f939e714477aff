#include <algorithm>

#include "features/plants/line_up/line_up_pages.h"
#include "game/event/IPetUI.h"
#include "game/player/pets/pet_data_mgr.h"
#include "game/player/pets/pet_net_mgr.h"
#include "game/text/tips.h"
#include "proto/pet.h"
#include "ui/window/show_grid.h"

void EmbattlePetPage::BindMemberProperty() {
  AdjustIconNum(m_slots, kSlots, m_tfPetFightContent, m_itemFightPet);
  m_list = CreateWidget<UILoopListViewWidget<PetCardGroup>>(m_scrollPet->GetNode());
}
void EmbattlePetPage::RegisterEvent() { AddUIEvent<&EmbattlePetPage::Reload>(IPetUI_Event::UpdateFightPetData); }

void EmbattlePetPage::RefreshUI(uint32_t fightPlan) {
  m_plan = fightPlan;
  const bool isTower = Rules.Element != 0;
  PetDataMgr& pets = PetDataMgr::Instance();
  pets.ChangeFightPlan(m_plan);
  const std::array<uint32_t, kSlots> places = Saved();
  for (size_t slot = 0; slot < kSlots; ++slot) {
    Put(slot, places[slot]);
    m_slots[slot]->BindClickEvent<&EmbattlePetPage::OnTapSlot>(this);
  }
  auto fill = [this, isTower](PetCardItem& card, const Ref<PetData>& pet) {
    card.Init(pet, m_plan, true);
    card.ShowName(!isTower);
    card.RefreshRedPoint(isTower);
    card.SetSelectActive(std::find(m_pets.begin(), m_pets.end(), pet->PetId) != m_pets.end());
    card.BindClickEvent<&EmbattlePetPage::OnTapPet>(this);
  };
  PetDataMgr::Pets all = pets.GetActivePetDataList();
  if (isTower) {
    std::erase_if(all, [&](const auto& pet) { return static_cast<int32_t>(pet->PetMagicType) != Rules.Element; });
  }
  ShowGrid(*m_list, std::move(all), 4, fill);
}

std::array<uint32_t, EmbattlePetPage::kSlots> EmbattlePetPage::Saved() const {
  PetDataMgr& pets = PetDataMgr::Instance();
  const PetDataMgr::Pets saved = pets.GetCurFightPlanPetDataList(m_plan);
  std::array<uint32_t, kSlots> places{};
  for (size_t i = 0; i < std::min(saved.size(), kSlots); ++i) {
    // In towers a free place may stand before one that is taken, so each pet keeps its slot.
    const size_t slot = Rules.Element != 0 ? pets.GetPetSlotId(m_plan, saved[i]->PetId) - 1 : i;
    if (slot < kSlots) places[slot] = saved[i]->PetId;
  }
  return places;
}

void EmbattlePetPage::Put(size_t slot, uint32_t petId) {
  m_pets[slot] = petId;
  m_slots[slot]->Init(petId, static_cast<int32_t>(slot) + 1, false);
}

void EmbattlePetPage::OnTapPet(Handle<PetCardItem> card) {
  constexpr int32_t kFull = 21150062;
  auto there = std::find(m_pets.begin(), m_pets.end(), card->CurPetID());
  bool isIn = there != m_pets.end();
  auto slot = static_cast<size_t>(there - m_pets.begin());
  for (size_t i = 0; !isIn && i < kSlots && slot == kSlots; ++i) {
    // In towers a pet may take a place that isn't unlocked yet.
    if (m_pets[i] == 0 && (Rules.Element != 0 || m_slots[i]->IsUnLock())) slot = i;
  }
  if (slot == kSlots) {
    PlaySound(kNoSound);
    return ShowTip(kFull);
  }
  PlaySound(isIn ? kTakeSound : kPutSound);
  Put(slot, isIn ? 0 : card->CurPetID());
  m_list->LoopRectView->RefreshAllShownItem();
  if (Rules.SavesAtOnce) Save(false);
}

void EmbattlePetPage::OnTapSlot(Handle<FightPetItem> slot) {
  if (!slot->IsValid()) return;
  PlaySound(kTakeSound);
  Put(static_cast<size_t>(std::find(m_slots.begin(), m_slots.end(), slot) - m_slots.begin()), 0);
  m_list->LoopRectView->RefreshAllShownItem();
  if (Rules.SavesAtOnce) Save(false);
}

void EmbattlePetPage::OnClickSavePlantGroupBtn() {
  const auto plants = Other<EmbattlePlantPage>();
  if (!plants || !plants->HasChanges()) return Save(true);
  plants->Save(true);  // and the pets with them, or nothing: he reads why
}
bool EmbattlePetPage::SaveChanges(const Delegate<void()>& then) {
  if (!HasChanges()) return false;
  Save(true, then);
  return true;
}
void EmbattlePetPage::Save(bool tellsPlayer, const Delegate<void()>& then) const {
  PetDataMgr::LineUp entries;
  for (size_t slot = 0; slot < kSlots; ++slot) {
    if (m_pets[slot] == 0) continue;
    auto entry = MakeRef<net::CSPetBattleEntry>();
    entry->SlotID = static_cast<uint8_t>(slot + 1);
    entry->PetID = m_pets[slot];
    entries.push_back(entry);
  }
  PetNetMgr::Instance().PetFightReq(m_plan, entries, tellsPlayer, then);
}
