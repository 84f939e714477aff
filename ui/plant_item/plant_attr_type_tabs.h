// Tabs that filter a list by element: all of them, and one for each.
//
//   m_tabs = CreateWidgetByType<PlantAttrTypeTabWidget>(m_tfAttrTab);
//   m_tabs->Init(PlantAttrTypeTabWidget::Chosen::Of<&PlantPage::OnClickAttrTab>(this));
//
// They hand over the attack attribute of the element (UICommonCfg::GetSkillMagicTypeByAttrType); None: all.
#pragma once

#include "config/rows/attribute.h"
#include "ui/plant_item/plant_parts_ui.h"
#include "ui/window/ui_event_item.h"

struct PlantAttrTypeItem : Bound<PlantAttrTypeItem, PlantAttrTypeItemView, UIEventItem<PlantAttrTypeItem>> {
  using Attr = ResDef::ActorAttrDataType;
  // None stands for all elements.
  void RefreshAttrType(Ptr<const ResDef::AttrDataConfig> row, bool isShowBg);
  void ShowElement(int32_t magicType);
  void OnClickItem(bool isOnClick) { m_goClick->SetActive(isOnClick); }
  Attr CurAttrType() const { return m_curAttrType; }

 private:
  Attr m_curAttrType{};
};

struct PlantAttrTypeTabWidget
    : Bound<PlantAttrTypeTabWidget, PlantAttrTypeTabWidgetView, UIEventItem<PlantAttrTypeTabWidget>> {
  using Attr = ResDef::ActorAttrDataType;
  using Chosen = Delegate<void(Attr)>;
  void BindMemberProperty() override;

  void Init(Chosen act);  // it is called at once with the present tab
  void Init(Attr shown);  // only shows that one; taps do nothing
  void SwithTargetType(Attr type, bool triggerClick);

 private:
  void OnTabItemClick(Handle<PlantAttrTypeItem> item);
  void Select(Attr type);

  std::vector<Handle<PlantAttrTypeItem>> m_attrTypeList;
  Chosen m_clickAct;
  Attr m_curSelectType{};
  bool m_isInit = true;  // the next tap counts even if it changes nothing
};
