// The page on which skins are put into slots: only there they lend the player their skills. Clothes and guns each
// have plans of their own, of which one is used. The window names the kind as share parameter 0.
#pragma once

#include "config/rows/fashion.h"
#include "features/role/skins/skill_plans_ui.h"
#include "game/player/skins/player_fashion_data.h"
#include "ui/plant_item/plant_attr_type_tabs.h"
#include "ui/plant_item/skill_item.h"
#include "ui/tabs/child_page_base.h"
#include "ui/window/ui_loop_list.h"

// A slot of a plan.
struct SkinSlot {
  ResDef::FashionType Type{};
  uint32_t Plan = 0;
  int32_t Id = 0;  // 0: there is no slot
};

struct SkillSubSlotItem : Bound<SkillSubSlotItem, SkillSubSlotItemView, UIWindowWidget> {};

struct SkillSlotItem : Bound<SkillSlotItem, SkillSlotItemView, UIWindowWidget> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void SetValue(const SkinSlot& slot, bool isSelectable);
  void SetSelectState(int32_t slotID) { m_goSelect->SetActive(slotID == m_slot.Id); }
  void OnClickClickBtn() { OnPick(m_slot.Id); }
  int32_t MagicType() const { return m_magicType; }  // the element of the skins in it; 0: it is empty

  Delegate<void(int32_t)> OnPick;

 private:
  void ShowSkin(const FashionInfo& skin);
  void OnEquipped(uint32_t fashionID, int32_t slotID);

  SkinSlot m_slot;
  bool m_isSelectable = false;
  int32_t m_magicType = 0;
  Handle<SkillItem> m_skill;
  std::vector<Handle<SkillSubSlotItem>> m_places;
  Handle<UIEffectGo> m_effect;
};

struct SkillSlotToggleItem
    : Bound<SkillSlotToggleItem, SkillSlotToggleItemView, UIEventItem<SkillSlotToggleItem>> {
  void InitItem(uint32_t planID, bool isUsed);
  uint32_t PlanID = 0;
};

// --- all slots

struct SkillSlotDetailItem : Bound<SkillSlotDetailItem, SkillSlotDetailItemView, UIWindowWidget> {
  void InitItem(const ResDef::FashionSlotConfig& place, const SkinSlot& slot, int32_t magicType);

 private:
  Handle<SkillItem> m_skill;
};

struct SlotOverviewItem : Bound<SlotOverviewItem, SlotOverviewItemView, UIEventItem<SlotOverviewItem>> {
  void InitItem(const SkinSlot& slot);

 private:
  void Select(int32_t) const;
  void OnClick(Handle<SlotOverviewItem>) { Select(0); }

  SkinSlot m_slot;
  Handle<SkillSlotItem> m_icon;
  std::vector<Handle<SkillSlotDetailItem>> m_details;
};

struct SlotOverviewSkillWidget : Bound<SlotOverviewSkillWidget, SlotOverviewSkillWidgetView, UIWindowWidget> {
  void InitWidget(ResDef::FashionType type, uint32_t planID);

 private:
  std::vector<Handle<SlotOverviewItem>> m_slots;
};

// --- one slot

struct SlotChooseSkillItem
    : Bound<SlotChooseSkillItem, SlotChooseSkillItemView, UILoopItemWidget<SlotChooseSkillItem>> {
  void BindMemberProperty() override;
  void InitItem(const Ref<FashionInfo>& skin, const SkinSlot& slot);
  void OnClickWearBtn();
  void OnClickUnwearBtn();

 private:
  Ref<FashionInfo> m_skin;
  SkinSlot m_slot;
  Handle<SkillItem> m_skill;
  Handle<PlantAttrTypeItem> m_element;
};

struct SlotChooseSkillWidget : Bound<SlotChooseSkillWidget, SlotChooseSkillWidgetView, UIWindowWidget> {
  void BindMemberProperty() override;
  void InitWidget(const SkinSlot& slot);
  void OnClickCloseSelectRootBtn();

 private:
  Handle<UILoopListViewWidget<SlotChooseSkillItem>> m_skills;
  std::vector<Handle<SkillSubSlotItem>> m_places;
};

// --- the page

struct FashionSkillPage : Bound<FashionSkillPage, FashionSkillPageView, ChildPageBase> {
  using FashionType = ResDef::FashionType;

  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnPageShowed(int32_t, int32_t) override;
  void OnClickRuleBtn();
  void OnClickAttrInfoBtn();

 private:
  void RefreshPage();
  void ShowPlans();
  void ShowSlots();
  void ShowSelected();  // shows the chooser of the selected slot, or all slots
  void SelectSlot(int32_t slotID);
  void OnClickPlanToggle(Handle<SkillSlotToggleItem> plan);
  void OnSelectSlot(FashionType type, int32_t slotID);
  void OnPlanChange(FashionType type, uint32_t planID);
  void OnCloseChooser() { SelectSlot(0); }

  SkinSlot m_slot;  // the shown slot; without one, all of them
  std::vector<Handle<SkillSlotToggleItem>> m_plans;
  std::vector<Handle<SkillSlotItem>> m_slots;
  Handle<SlotOverviewSkillWidget> m_overview;
  Handle<SlotChooseSkillWidget> m_chooser;
};
