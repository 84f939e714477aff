// What worn gear gives as a set, beside what each piece gives.
#pragma once

#include <span>

#include "config/rows/attribute.h"
#include "features/role/attributes/attributes_ui.h"
#include "ui/attr/attr_row.h"
#include "ui/attr/text_row.h"
#include "ui/tabs/child_page_base.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/window/ui_window.h"

using AttrImpact = ResDef::ResAttrImpactData;

// A row without a value for an unknown attribute, and for one that is 0.
AttrRowData RowOf(const AttrImpact& attr, bool hasPlus);

struct SuitStep {
  std::string Icon{}, Title{};
  std::span<const AttrImpact> Gives{};
  std::string Number{};  // written on the icon
};

struct SuitStepBlock : Bound<SuitStepBlock, SuitStepBlockView, UIWindowWidget> {
  void ShowStep(const SuitStep& step);

 private:
  std::vector<Handle<AttrRow>> m_rows;
};

struct SuitSteps : Bound<SuitSteps, SuitStepsView, UIWindowWidget> {
  void BindMemberProperty() override;
  // Texts: what is missing now, that nothing comes next, and how to get on.
  void SetTexts(int32_t condition, int32_t highest, int32_t tip);
  // Without attributes the texts say what is missing, or that nothing higher follows.
  void ShowSteps(const SuitStep& now, const SuitStep& next);

 private:
  Handle<SuitStepBlock> m_cur, m_next;
};

enum AttrDetailShowType : int32_t { None, EquipQaSuit, StoneAdd, ShowAll };

struct EquipQualitySuitUI : Bound<EquipQualitySuitUI, EquipQualitySuitUIView, ChildPageBase> {
  void OnCreate() override;
};
struct GemAddAttrDetailPage : Bound<GemAddAttrDetailPage, GemAddAttrDetailPageView, ChildPageBase> {
  void OnCreate() override;

 private:
  std::vector<Handle<TextRow>> m_attrs, m_buffs;
};

// Others open it by its name, with one of the types.
struct AddAttrDetailMainUI : Bound<AddAttrDetailMainUI, AddAttrDetailMainUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void OnAsked(const std::vector<int32_t>& numbers) override;
  void Init(AttrDetailShowType type);

 private:
  Ref<SwitchPageMgr> m_pages;
};

struct EquipJuexingSuitUI : Bound<EquipJuexingSuitUI, EquipJuexingSuitUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void OnCreate() override;
};
