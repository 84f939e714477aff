// The host of the marks on the icon of an item: the base of RewardItem.
#pragma once

#include "base/number.h"
#include "ui/item/booty_base_show_data.h"
#include "ui/item/icon_widget.h"
#include "ui/window/ui_loop_list.h"

struct RewardItem;

class IconSys : public UILoopItemWidget<RewardItem> {
 public:
  enum class IconType : int32_t {
    Typeless,
    FirstPass,
    Unique,
    FuWen,
    FuWenIcon,
    BigReward,
    CurrentPeriod,
    FarmSeed,
    LandLvUp,
    AllType
  };

  void OnDestroy() override { RemoveComponent(); }

  // Shows this mark in place of all others. Where it is shown already, only what it belongs to changes.
  void SetIconType(IconType type, Handle<Node> trans, Ref<BootyBaseShowData> data);
  // Shows this mark beside those that are there.
  void AddIconComponent(IconType type, Handle<Node> trans);
  void RemoveIconComponent(IconType type) { m_componentList.Remove(ToInt(type)); }
  void RemoveComponentByType(IconType type) { RemoveIconComponent(type); }
  void SetIntParamForCmpt(IconType type, int32_t idx, int32_t val);
  void RefreshComponent();
  void RefreshComponent(const Ref<BootyBaseShowData>& data, bool refreshCom);
  Handle<IconWidget> GetIconComponent(IconType type) const { return m_componentList.Find(ToInt(type)); }

 private:
  template <class T>
  Handle<T> Add(IconType type, Handle<Node> trans);
  void AddComponent(IconType type, Handle<Node> trans);
  void RemoveComponent();

  Ref<BootyBaseShowData> m_baseData;
  IconType m_type = IconType::Typeless;
  IconComponents m_componentList;
};
