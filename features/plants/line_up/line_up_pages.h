// The pages of the line-up. Each edits the plan that the window shows; nothing counts before it is saved.
#pragma once

#include <array>

#include "config/rows/attribute.h"
#include "config/tables/row_list.h"
#include "core/service/upcalls.h"
#include "features/plants/line_up/line_up_ui.h"
#include "features/role/transformations/transformation_cards.h"
#include "ui/plant_card/fight_pet_item.h"
#include "ui/plant_card/fight_plant_item.h"
#include "ui/plant_card/pet_card_item.h"
#include "ui/plant_item/plant_cells.h"
#include "ui/tabs/switch_page_mgr.h"

namespace ResDef {
struct PlantFightPlanConfig;
}
struct PlantAttrTypeTabWidget;

// The kinds of battles whose line-up the player may see, in their order.
RowList<ResDef::PlantFightPlanConfig> ShownPlans();

// How the line-up of a battle differs from the usual one.
struct LineUpRules {
  int32_t Element = 0;       // only plants and pets of this element may join (SkillMagicType); 0: all
  int32_t Places = 0;        // the battle takes no more plants; 0: as many as the player has places for
  bool SavesAtOnce = false;  // every change is saved at once
};

struct EmbattlePage : ChildPageBase {
  virtual void RefreshUI(uint32_t fightPlan) = 0;  // FIGHT_PLAN_TYPE
  bool Shows(uint32_t fightPlan) const { return m_plan == fightPlan; }
  LineUpRules Rules;  // set before the first refresh

 protected:
  // The page of pets beside that of plants, or the reverse: who saves one of them means both. None when he hasn't
  // opened it, or it shows another plan.
  template <class Page>
  Handle<Page> Other() const {
    const Handle<Page> other = m_curSwitchPageMgr ? m_curSwitchPageMgr->GetChildPage<Page>() : nullptr;
    return other && other->m_plan == m_plan ? other : nullptr;
  }

  uint32_t m_plan = 0;  // none before the first refresh
  static constexpr int32_t kPutSound = 203, kTakeSound = 204, kNoSound = 205;
  static void PlaySound(int32_t id) { Upcall<IUiUpcalls>().PlaySound(id); }
};

struct EmbattlePlantPage : Bound<EmbattlePlantPage, EmbattlePlantPageView, EmbattlePage> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnDestroy() override;
  void RefreshUI(uint32_t fightPlan) override;

  Delegate<void()> OnChange;  // others may fight now

  // Saves the line-up; `then` follows once the server has it. False when more plants have to join. `tellsPlayer`:
  // he also reads that it has worked.
  bool Save(bool tellsPlayer, const Delegate<void()>& then = {});
  bool HasChanges() const;       // that aren't saved
  uint32_t GetFightVal() const;  // of the plants that would fight now

  void OnClickSavePlantGroupBtn() { Save(true); }
  void OnClickOneKeyUpBtn();
  void OnClickOneKeyDownBtn();
  void OnClickSynEmbattleBtn();

 private:
  static constexpr size_t kSlots = 8;
  void Reload() { RefreshUI(m_plan); }
  std::array<int32_t, kSlots> Saved() const;
  void ShowPlants();
  void ShowMarks();
  void Put(size_t slot, int32_t plantId);
  int32_t Element() const { return Rules.Element != 0 ? Rules.Element : m_magicType; }
  int32_t Places() const;
  bool IsOpen(size_t slot) const;
  bool IsFree(size_t slot) const { return IsOpen(slot) && m_plants[slot] == 0; }
  bool CanFillByOneTap() const;
  void OnClickAttrTab(ResDef::ActorAttrDataType type);
  void OnTapPlant(uint32_t plantId);
  void OnTapSlot(Handle<FightPlantItem> slot);

  int32_t m_magicType = 0;                 // the element of the listed plants; 0: all
  std::array<int32_t, kSlots> m_plants{};  // by slot, as they will be saved; 0: free
  int32_t m_shownPlants = 0;
  Handle<PlantFightItemWeight> m_slots;
  Handle<PlantAttrTypeTabWidget> m_elements;
  Handle<UILoopListViewWidget<SmallPlantItemGroup>> m_list;
};

struct EmbattlePetPage : Bound<EmbattlePetPage, EmbattlePetPageView, EmbattlePage> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void RefreshUI(uint32_t fightPlan) override;
  void OnClickSavePlantGroupBtn();
  bool HasChanges() const { return m_pets != Saved(); }
  bool SaveChanges(const Delegate<void()>& then = {});  // false when there are none

 private:
  static constexpr size_t kSlots = 2;
  void Reload() { RefreshUI(m_plan); }
  std::array<uint32_t, kSlots> Saved() const;
  void Save(bool tellsPlayer, const Delegate<void()>& then = {}) const;
  void Put(size_t slot, uint32_t petId);
  void OnTapPet(Handle<PetCardItem> card);
  void OnTapSlot(Handle<FightPetItem> slot);

  std::array<uint32_t, kSlots> m_pets{};  // by slot, as they will be saved; 0: free
  std::vector<Handle<FightPetItem>> m_slots;
  Handle<UILoopListViewWidget<PetCardGroup>> m_list;
};

// The server doesn't keep this line-up: it is forgotten with the window.
struct EmbattleHuaShenPage : Bound<EmbattleHuaShenPage, EmbattleHuaShenPageView, EmbattlePage> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void RefreshUI(uint32_t fightPlan) override;

 private:
  void Reload() { RefreshUI(m_plan); }
  void ShowPlaces();
  void Take(uint32_t type);
  void OnClickAttrTab(ResDef::ActorAttrDataType type);
  void OnClickBianShenItem(Handle<BianShenItem> card);
  void OnClickModelItem(Handle<BianShenModelItem> place);

  uint32_t m_magicType = 0;         // the element of the listed transformations; 0: all
  size_t m_canWearCnt = 0;          // places that the player may fill
  List<uint32_t> m_curFightIDList;  // by place; 0: free
  std::vector<Handle<BianShenModelItem>> m_places;
  Handle<UILoopListViewWidget<BianShenItemGroup>> m_list;
};
