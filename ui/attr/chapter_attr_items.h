// How a chapter changes what the player's attacks do: some elements hurt more there, others less.
#pragma once

#include "base/dict.h"
#include "config/rows/attribute.h"
#include "ui/attr/attr_ui.h"
#include "ui/window/ui_event_item.h"

namespace ResDef {
struct ChapterPreviewConfig;
}

// One line. The value is a part: 0.15 reads +15%.
struct ChapterAttributeItem
    : Bound<ChapterAttributeItem, ChapterAttributeItemView, UIEventItem<ChapterAttributeItem>> {
  using AttrType = ResDef::ActorAttrDataType;
  void InitData(float attrValue, AttrType attrType, std::string_view iconNames);
  void InitSimpleData(AttrType attrType, float attrValue);
  static std::string GetAttrDescName(AttrType attrType);

 private:
  void ShowIcon(std::string_view name);
};

// All of a chapter, the strongest change first. False when it changes none.
bool ShowChapterAttributes(UIWindowBase& window, std::vector<Handle<ChapterAttributeItem>>& items,
                           int32_t chapterId, Handle<Node> place, Handle<Node> itemTemplate);

struct CommonAttrRateItem : Bound<CommonAttrRateItem, CommonAttrRateItemView, UIEventItem<CommonAttrRateItem>> {
  // Without `attrCfg` the row stands for all other elements.
  void RefreshItem(Ptr<const ResDef::AttrDataConfig> attrCfg, float attrVal, bool showBg);
};

// All elements that a chapter changes. Boss chapters have one of their own against all others.
struct ChapterLimitAttrRateWidget
    : Bound<ChapterLimitAttrRateWidget, ChapterLimitAttrRateWidgetView, UIWindowWidget> {
  using AttrType = ResDef::ActorAttrDataType;
  void RefreshCurChapterAttrImpact(int32_t chapterId, bool showBg);
  void InitChapterAttrImpactData(int32_t chapterId);
  bool IsValid() const { return !m_curChpDerateValList.Empty(); }

  static float GetPreviewAttrVal(AttrType type, const ResDef::ChapterPreviewConfig& cfg);
  // Of the element that stands for all others.
  static float GetOtherOneAttrVal(AttrType type, const ResDef::ChapterPreviewConfig& cfg);

 private:
  std::vector<Handle<CommonAttrRateItem>> m_cpAttrItemList;
  Dict<AttrType, float> m_curChpDerateValList;
};
