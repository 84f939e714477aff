#include "ui/attr/attr_items.h"

#include "base/format.h"
#include "core/math/qex_math.h"
#include "engine/ui/arrange.h"
#include "ui/look/ui_sprite_helper.h"

void CommonAttrItem::UpdateItem(std::string_view name, std::string_view val, std::string_view iconName,
                                bool showAdd, std::string_view prefix) {
  m_textAttrName->SetText(std::string(prefix) + std::string(name));
  m_textAttrVal->SetText((showAdd ? "+" : "") + std::string(val));
  UISpriteHelper::SetSprite(m_imgAttrIcon, iconName);
}

void CommonAttrItem::UpdateItem(const std::optional<AttrDisplayInfo>& attrDisplayInfo, bool showAdd,
                                std::string_view prefix) {
  Show(attrDisplayInfo.has_value());
  if (!attrDisplayInfo) return;
  UpdateItem(attrDisplayInfo->attrName, attrDisplayInfo->strVal, attrDisplayInfo->iconName, showAdd, prefix);
}

void CommonAttrItem::UpdateItem(std::string_view name, const ResDef::ResAttrImpactData& data) {
  UpdateItem(data);
  m_textAttrName->SetText(name);
}

void CommonCompareAttrItem::BindMemberProperty() {
  m_attrLeft = CreateWidget<CommonAttrItem>(m_itemAttrLeft);
  m_attrRight = CreateWidget<CommonAttrItem>(m_itemAttrRight);
}

void CommonCompareAttrItem::InitItem(const std::optional<AttrDisplayInfo>& left,
                                     const std::optional<AttrDisplayInfo>& right, bool isShowAdd) {
  m_attrLeft->UpdateItem(left, isShowAdd);
  m_attrRight->UpdateItem(right, isShowAdd);
  m_goToNext->SetActive(right.has_value());
  PlaceNow(*m_go);
}

void UITipsAttrsItem::Refresh() {
  std::string name = AttrHelper::GetAttrNameByDataType(m_dataType);
  Show(!name.empty());
  m_textType->SetText(name);
  m_textValue->SetText(AttrHelper::GetAttrValString(m_dataType, m_baseValue, m_addType, AttrHelper::kWhole));
}

void UITipsAttrsItem::Refresh(const ResDef::ResAttrImpactData& impact, float rate, bool showAsChange,
                              std::string_view prefixText, std::string_view suffixText) {
  bool changes = impact.DataType != 0 && impact.Value != 0;
  std::string name =
      changes ? AttrHelper::GetAttrNameByDataType(static_cast<ActorAttrDataType>(impact.DataType)) : "";
  Show(!name.empty());
  m_textType->SetText(std::string(prefixText) + name);
  std::string value = Format("{0:0}", QexMath::NormalizeFloat(impact.Value * rate)) + std::string(suffixText);
  m_textValue->SetText((showAsChange ? "+" : "") + value);
}
