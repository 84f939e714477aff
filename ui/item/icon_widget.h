// Small marks on icons, such as "first victory" or "big prize". Each is a widget of its own layout below a node of
// the icon; there is one of a type at most.
#pragma once

#include <string>

#include "base/dict.h"
#include "ui/item/icons_ui.h"
#include "ui/window/ui_window_widget.h"

class IconWidget : public UIWindowWidget {
 public:
  virtual void Refresh() {}
  virtual void InitState();  // fills the node that it stands on
  void SetVisible(bool state) { m_go->SetActive(state); }
  void SetScale(float value) { m_go->Scale = {value, value, value}; }

  int32_t m_itemID = 0;    // on icons of items
  uint32_t m_buildID = 0;  // on icons of skills
  int32_t m_intParam[3] = {};
};

// The marks of one icon by their type. They go with the icon.
class IconComponents {
 public:
  Handle<IconWidget> Find(int32_t type) const { return m_all.Get(type); }
  // The mark of that type: the one that is there already, or a new one on the node.
  template <class T>
  Handle<T> Add(UIWindowBase& icon, int32_t type, Handle<Node> trans) {
    Handle<IconWidget>& mark = m_all[type];
    if (!mark) mark = icon.CreateWidgetByType<T>(trans);
    return static_cast<T*>(mark.Get());
  }
  void Remove(int32_t type);
  void RemoveAll();
  template <class F>
  void Each(const F& call) const {
    for (auto& [type, mark] : m_all) {
      if (mark) call(*mark);
    }
  }

 private:
  Dict<int32_t, Handle<IconWidget>> m_all;
};

struct IconFirstPassComponent : Bound<IconFirstPassComponent, IconFirstPassComponentView, IconWidget> {};
// Of a rune that can be worn once only, or that is the core of a set (first number 2).
struct IconUniqueComponent : Bound<IconUniqueComponent, IconUniqueComponentView, IconWidget> {
  void Refresh() override;
};
struct IconFuWenIconComponent : Bound<IconFuWenIconComponent, IconFuWenIconComponentView, IconWidget> {
  void Refresh() override;  // with its level unless the first number is 0
};
struct IconBigRewardComponent : Bound<IconBigRewardComponent, IconBigRewardComponentView, IconWidget> {
  void Refresh() override;
};
struct IconImgCommonComponent : Bound<IconImgCommonComponent, IconImgCommonComponentView, IconWidget> {
  void SetSprite(std::string_view name, bool bSetNativeSize);
};
struct IconFarmSeedIconComponent : Bound<IconFarmSeedIconComponent, IconFarmSeedIconComponentView, IconWidget> {
  void Refresh() override;
};
struct IconFarmLandLvUpComponent : Bound<IconFarmLandLvUpComponent, IconFarmLandLvUpComponentView, IconWidget> {};

struct SkillIconPassiveComponent : Bound<SkillIconPassiveComponent, SkillIconPassiveComponentView, IconWidget> {};
struct SkillIconHomeComponent : Bound<SkillIconHomeComponent, SkillIconHomeComponentView, IconWidget> {
  void OnCreate() override;
};
struct SkillIconHybridComponent : Bound<SkillIconHybridComponent, SkillIconHybridComponentView, IconWidget> {};
struct SkillIconSkillProComponent : Bound<SkillIconSkillProComponent, SkillIconSkillProComponentView, IconWidget> {
};
