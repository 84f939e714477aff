// What can be put into a line-up on a board, a page for each kind.
#pragma once

#include "features/battle/hud/ao_shu_skill_item.h"
#include "features/challenges/grid_line_up/grid_embattle_widget.h"
#include "ui/plant_card/pet_card_item.h"
#include "ui/plant_card/plant_card_item.h"
#include "ui/spell_item/ao_shu_item.h"
#include "ui/tabs/child_page_base.h"
#include "ui/window/show_grid.h"

namespace ResDef {
enum class ActorAttrDataType : int32_t;
}

// Whether `a` comes before `b`: by quality, strength and level.
bool IsBetterHybrid(const PlantData& a, const PlantData& b);

struct GridEmbattlePlantItem : Bound<GridEmbattlePlantItem, GridEmbattlePlantItemView, UIWindowWidget> {
  void BindMemberProperty() override { CardItem = CreateWidget<PlantCardItem>(m_itemPlant); }
  void OnClickMaskBtn();  // the mask covers plants that may not join

  Handle<PlantCardItem> CardItem;
};
struct EbPlantItemGroup : GridRow<EbPlantItemGroup, GridEmbattlePlantItem, &EbPlantItemGroupView::m_itemPlant> {};

struct PvpEbHybPlantPage : Bound<PvpEbHybPlantPage, PvpEbHybPlantPageView, ChildPageBase> {
  void RegisterEvent() override;
  void OnInitData() override;
  void OnPageShowed(int32_t, int32_t) override {
    m_owner->FreeMoveItem();
    m_takenOff = 0;  // a card that is hidden doesn't hear that its finger has left
  }

  void OnClickSavePlanBtn() { m_owner->FightPlanData()->EmbattlePlanSaveReq(); }
  void OnClickDownAllBtn() { m_owner->OnDownAllInPlanHybPlant(); }
  void OnClickEmbattleAllBtn() { m_owner->OnOneClickEmbattleHybPlant(); }

 private:
  void RefreshGridFightPlan(BattleFightPlanType type);
  void RefreshPvpInPlanPlantInfo();
  void RefreshHybridPlantList();
  void ShowCard(GridEmbattlePlantItem& item, const Ref<PlantData>& plant);
  void OnClickAttrTab(ResDef::ActorAttrDataType type);
  void OnStopScrolling(bool isStopped) { m_scroll->Vertical = !isStopped; }
  void OnPressCurPlantItem(Handle<PlantCardItem> card, bool isPressed);
  void OnLongPressEndCallBack(Handle<PlantCardItem> card);

  Handle<GridEmbattleWidget> m_owner;
  Handle<ScrollView> m_scroll;
  Handle<UILoopListViewWidget<EbPlantItemGroup>> m_list;
  int32_t m_curMagicType = 0;  // the element of the listed plants; 0: all
  int32_t m_takenOff = 0;      // the plant that the last press has taken off the board
  int32_t m_takenFrom = 0;     // and its cell there
};

// Spells and pets: a tap puts one into the first free slot, or takes it out again.
struct GridSlotPage : ChildPageBase {
  using Slots = BattleFightPlanData::Slots;
  void RegisterEvent() override;
  void OnInitData() override;

 protected:
  BattleFightPlanData& Plan() const { return *m_owner->FightPlanData(); }
  void Toggle(const BattleFightPlanData::Slot& slot, uint32_t id, Slots& slots, int32_t noSlotText);
  static void ShowCount(Handle<Text> text, const Slots& slots, int32_t most);
  virtual void RefreshUI() = 0;

  Handle<GridEmbattleWidget> m_owner;

 private:
  void RefreshGridFightPlan(BattleFightPlanType type);
};

struct PvpEbAoShuPage : Bound<PvpEbAoShuPage, PvpEbAoShuPageView, GridSlotPage> {
  void BindMemberProperty() override;
  void OnPageShowed(int32_t, int32_t) override { RefreshUI(); }
  void OnClickSavePlanBtn();
  void OnClickDownAllBtn();

 private:
  void RefreshUI() override;
  void OnEmbattleAoshuInSlot(Handle<AoShuItemWidget> item);
  Handle<UILoopListViewWidget<AoShuItemGroup>> m_list;
};

struct PvpEbPetPage : Bound<PvpEbPetPage, PvpEbPetPageView, GridSlotPage> {
  void BindMemberProperty() override;
  void OnClickSavePlanBtn();
  void OnClickDownAllBtn();

 private:
  void RefreshUI() override;
  void OnPetCardItemClick(Handle<PetCardItem> card);
  Handle<UILoopListViewWidget<PetCardGroup>> m_list;
};

// A place for a spell, above the board.
struct PvpEbAoShuSlot : Bound<PvpEbAoShuSlot, PvpEbAoShuSlotView, UIWindowWidget> {
  void BindMemberProperty() override;
  void Init(Ptr<const ResDef::XianFaSlotConfig> slotCfg, const Ref<BattleFightPlanData>& plan);
  void RefreshUI();

 private:
  void OnAoshuSkillItemClick(Handle<AoShuSkillItem> item);
  Ref<BattleFightPlanData> m_plan;
  Ptr<const ResDef::XianFaSlotConfig> m_slot;
  Handle<AoShuSkillItem> m_item;
  Handle<UIEffectGo> m_effect;
  uint32_t m_spell = 0;  // the spell that is shown
};
