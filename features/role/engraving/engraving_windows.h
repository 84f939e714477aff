// The windows of engravings: what each gives and costs, and which plants stand in its slots.
#pragma once

#include "features/role/engraving/engraving_ui.h"
#include "game/engraving/ke_yin_data_mgr.h"
#include "game/tables/ke_yin_config_mgr.h"
#include "ui/attr/attr_row.h"
#include "ui/effect/ui_effect_go.h"
#include "ui/plant_item/plant_cells.h"

struct ElementEngraveSkillItem
    : Bound<ElementEngraveSkillItem, ElementEngraveSkillItemView, UIEventItem<ElementEngraveSkillItem>> {
  void Init(const KeYinDataMgr::Entry& entry, bool isSelected);
  int32_t EngraveID = 0;
};

struct ElementEngravePlantItem
    : Bound<ElementEngravePlantItem, ElementEngravePlantItemView, UIEventItem<ElementEngravePlantItem>> {
  void BindMemberProperty() override;
  void Init(const KeYinDataMgr::Slot& slot, bool canTakePlant);  // none: the slot is locked

  KeYinDataMgr::Slot Slot;
  int32_t SecondsLeft() const;

 private:
  void OnTapHead(uint32_t) { MainClickAction()(this); }
  Handle<CommHeadItem> m_head;
};

struct ElementEngraveAdvancedAttrItem
    : Bound<ElementEngraveAdvancedAttrItem, ElementEngraveAdvancedAttrItemView, UIWindowWidget> {
  void Init(const ResDef::ElementEngraveLevelConfig& level, int32_t now);
};

struct ElementEngraveUI : Bound<ElementEngraveUI, ElementEngraveUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NoneType; }
  bool IsFullScreen() override { return true; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override {
    SetFit(m_rectContainer, true);
    RefreshUI();
  }
  void OnClickHelpBtn();
  void OnClickUpLevelBtn();

 private:
  using Impacts = std::span<const ResDef::ResAttrImpactData>;
  using Rows = std::vector<Handle<AttrRow>>;

  void RefreshUI();
  void ShowLevel();
  void ShowAttributes(Rows& rows, Handle<Node> place, Impacts now, Impacts next);
  void ShowCosts();
  void ShowSlots();

  void OnSelect(Handle<ElementEngraveSkillItem> item);
  void OnSlot(Handle<ElementEngravePlantItem> item);
  void AskToEndWaiting(const ElementEngravePlantItem& item);
  void AskToTakeOut(const KeYinDataMgr::Slot& slot);
  void Celebrate();

  int32_t m_id = 0;              // the selected engraving
  KeYinDataMgr::Entry m_entry;   // none: the server hasn't told of any
  KeYinConfigMgr::Level m_now;   // none: the tables don't know the level
  KeYinConfigMgr::Level m_next;  // none: this is the last level

  std::vector<Handle<ElementEngraveSkillItem>> m_engravings;
  std::vector<Handle<ElementEngravePlantItem>> m_plants;
  std::vector<Handle<ElementEngraveAdvancedAttrItem>> m_advanced;
  std::vector<Handle<PlantUpLvCostItem>> m_costs;
  Rows m_roleAttrs;
  Rows m_plantAttrs;
  Handle<UIEffectGo> m_burst;
  std::vector<Handle<UIEffectGo>> m_sparks;
};

struct SelectElementEngravePlantUI
    : Bound<SelectElementEngravePlantUI, SelectElementEngravePlantUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void Init(int32_t slotId, const KeYinDataMgr::Entry& entry);
  void OnClickSureBtn();

 private:
  void ShowPlants();
  void OnClickPlantItem(uint32_t plant);

  KeYinDataMgr::Entry m_entry;
  int32_t m_slotId = 0;
  int32_t m_selectPlantId = 0;  // 0: none yet
  Handle<UILoopListViewWidget<SmallPlantItemGroup>> m_list;
};
