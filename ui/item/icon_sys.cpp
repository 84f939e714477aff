/*
 * Decides which marks an icon type stands for and hands them the item they belong to. SetIconType
 * clears the icon first, AddIconComponent adds to what is there, and both end in AddComponent. New
 * marks mostly stay undrawn until RefreshComponent, so that ids and numbers can be set before.
 */
#include "ui/item/icon_sys.h"

#include "ui/item/reward_item.h"

void IconSys::SetIconType(IconType type, Handle<Node> trans, Ref<BootyBaseShowData> data) {
  // The marks stay, and keep their item id until RefreshComponent is given the new data.
  if (type == m_type) {
    m_baseData = std::move(data);
    return;
  }
  // Has to come first, as it resets both the type and the data set below.
  RemoveComponent();
  m_baseData = std::move(data);
  m_type = type;
  AddComponent(type, trans);
}

void IconSys::AddIconComponent(IconType type, Handle<Node> trans) { AddComponent(type, trans); }

template <class T>
Handle<T> IconSys::Add(IconType type, Handle<Node> trans) {
  Handle<T> mark = m_componentList.Add<T>(*this, ToInt(type), trans);
  if (mark && m_baseData) mark->m_itemID = m_baseData->ItemId;
  return mark;
}

void IconSys::AddComponent(IconType type, Handle<Node> trans) {
  switch (type) {
    case IconType::FirstPass: Add<IconFirstPassComponent>(type, trans); break;
    case IconType::Unique: Add<IconUniqueComponent>(type, trans); break;
    // Two marks under their own types. GetIconComponent(FuWen) finds neither, so numbers must be
    // set by FuWenIcon and Unique.
    case IconType::FuWen:
      Add<IconFuWenIconComponent>(IconType::FuWenIcon, trans);
      Add<IconUniqueComponent>(IconType::Unique, trans);
      break;
    case IconType::FuWenIcon: Add<IconFuWenIconComponent>(type, trans); break;
    // Its text is the same for any item, so it can be drawn at once.
    case IconType::BigReward: Add<IconBigRewardComponent>(type, trans)->Refresh(); break;
    case IconType::CurrentPeriod: {
      Handle<IconImgCommonComponent> mark = Add<IconImgCommonComponent>(type, trans);
      mark->SetSprite("zd_tag_bq", true);
      mark->SetScale(0.7f);
      break;
    }
    case IconType::FarmSeed: Add<IconFarmSeedIconComponent>(type, trans); break;
    case IconType::LandLvUp: Add<IconFarmLandLvUpComponent>(type, trans); break;
    case IconType::Typeless:
    case IconType::AllType: break;
  }
  m_componentList.Each([](IconWidget& mark) { mark.InitState(); });
}

void IconSys::RemoveComponent() {
  m_type = IconType::Typeless;
  m_baseData = nullptr;
  m_componentList.RemoveAll();
}

// idx goes from 0 to 2 and isn't checked. The number shows at the next Refresh; without such a
// mark nothing happens.
void IconSys::SetIntParamForCmpt(IconType type, int32_t idx, int32_t val) {
  if (Handle<IconWidget> mark = GetIconComponent(type)) std::span(mark->m_intParam)[idx] = val;
}

void IconSys::RefreshComponent() {
  m_componentList.Each([](IconWidget& mark) { mark.Refresh(); });
}

// Without data the marks keep their ids. With refreshCom false only the ids change, which leaves
// time to set numbers before drawing.
void IconSys::RefreshComponent(const Ref<BootyBaseShowData>& data, bool refreshCom) {
  m_componentList.Each([&](IconWidget& mark) {
    if (data) mark.m_itemID = data->ItemId;
    if (refreshCom) mark.Refresh();
  });
}
