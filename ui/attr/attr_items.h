// Widgets that show attributes.
#pragma once

#include "ui/attr/attr_helper.h"
#include "ui/attr/attr_ui.h"
#include "ui/window/ui_event_item.h"

struct CommonAttrItem : Bound<CommonAttrItem, CommonAttrItemView, UIEventItem<CommonAttrItem>> {
  // `showAdd`: with a plus before the value.
  void UpdateItem(std::string_view name, std::string_view val, std::string_view iconName, bool showAdd,
                  std::string_view prefix = {});
  // Hidden without anything to show.
  void UpdateItem(const std::optional<AttrDisplayInfo>& attrDisplayInfo, bool showAdd,
                  std::string_view prefix = {});
  void UpdateItem(const ResDef::ResAttrImpactData& data, bool showAdd = true, std::string_view prefix = {}) {
    UpdateItem(AttrHelper::GetAttrDisplayInfo(data), showAdd, prefix);
  }
  // Shows the attribute under another name. An attribute that changes nothing hides the item.
  void UpdateItem(std::string_view name, const ResDef::ResAttrImpactData& data);
  void SetValTextColor(Color c) { m_textAttrVal->Tint = c; }
};

struct CommonCompareAttrItem : Bound<CommonCompareAttrItem, CommonCompareAttrItemView, UIWindowWidget> {
  void BindMemberProperty() override;
  void InitItem(const std::optional<AttrDisplayInfo>& left, const std::optional<AttrDisplayInfo>& right,
                bool isShowAdd);

 private:
  Handle<CommonAttrItem> m_attrLeft;
  Handle<CommonAttrItem> m_attrRight;
};

// A row of an equipment's tip.
struct UITipsAttrsItem : Bound<UITipsAttrsItem, UITipsAttrsItemView, UIWindowWidget> {
  void SetDataAddType(ActorAttrDataType attr, ActorAttrAddType addType) {
    m_dataType = attr;
    m_addType = addType;
  }
  void SetBaseValue(float value) { m_baseValue = value; }
  void Refresh();
  // The change times `rate`; hidden when it changes nothing.
  void Refresh(const ResDef::ResAttrImpactData& impact, float rate, bool showAsChange,
               std::string_view prefixText = {}, std::string_view suffixText = {});

 private:
  ActorAttrDataType m_dataType{};
  ActorAttrAddType m_addType{};
  float m_baseValue = 0;
};
