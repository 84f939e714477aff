// The weapons that plants have of their own: the page that lists them (a tab of the plant page), a small one
// beside its plant, and the windows in which they grow.
//
//   m_weapon->Update(plant->PlantID);        hidden when the plant has none
#pragma once

#include "features/plants/weapons/weapons_ui.h"
#include "game/player/plant_weapons/plant_exc_weapon_data_mgr.h"
#include "ui/attr/attr_row.h"
#include "ui/growth/growth_price.h"
#include "ui/growth/growth_window.h"
#include "ui/item/booty_helper.h"
#include "ui/item/gm_grant.h"
#include "ui/item/item_tip.h"
#include "ui/item_source/item_ways.h"
#include "ui/model/show_figure.h"
#include "ui/model/ui_spine_widget.h"
#include "ui/plant_item/plant_cells.h"
#include "ui/plant_item/skill_item.h"
#include "ui/plant_item/star_item.h"
#include "ui/popup/celebration.h"
#include "ui/window/browse.h"
#include "ui/window/show_grid.h"

namespace ResDef {
struct PlantExclusiveConfig;
struct PlantExclusiveStarConfig;
}  // namespace ResDef

using PlantWeapon = Ref<PlantExcWeaponEntry>;
PlantExcWeaponDataMgr& PlantWeapons();  // of the player
enum PlantExcWeaponFosterType : int32_t { EXC_WEAPON_UP_LV, EXC_WEAPON_UP_STAR };

// What the weapon gives now, and after the next level or star. A weapon that isn't woken gives nothing yet.
List<AttrRowData> WeaponGains(const PlantExcWeaponEntry& weapon, PlantExcWeaponFosterType way);

// Shows the weapon's figure, or its picture when it has none. Both stand on the same node.
void ShowWeaponLook(UIWindowBase& owner, const ResDef::PlantExclusiveConfig& row, Handle<Image> picture,
                    Handle<UIActorWidget>& figure);

// --- all weapons

struct ExcWeaponMainItem : Bound<ExcWeaponMainItem, ExcWeaponMainItemView, UIEventItem<ExcWeaponMainItem>> {
  void RefreshItem(const PlantWeapon& weapon);
  void OnClickPlantBtn();

 private:
  void OnClick(Handle<ExcWeaponMainItem>);

  PlantWeapon m_weapon;
  Handle<UISpineWidget> m_model;
  std::vector<Handle<StarItem>> m_stars;
};

struct ExcWeaponMainItemGroup
    : GridRow<ExcWeaponMainItemGroup, ExcWeaponMainItem, &ExcWeaponMainItemGroupView::m_itemWeapon> {};

struct ExcWeaponPage : Bound<ExcWeaponPage, ExcWeaponPageView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnPageShowed(int32_t, int32_t) override { Refresh(); }
  void OnClickAttrBtn();
  void OnClickCollectBtn();

 private:
  void Refresh();

  Handle<UILoopListViewWidget<ExcWeaponMainItemGroup>> m_list;
};

struct PlantPageExcTipItem
    : Bound<PlantPageExcTipItem, PlantPageExcTipItemView, UIEventItem<PlantPageExcTipItem>> {
  void Update(int32_t plantId);

 private:
  void OnClick(Handle<PlantPageExcTipItem>);
  PlantWeapon m_weapon;
  std::vector<Handle<StarItem>> m_stars;
};

// --- one weapon

struct WeaponTop : Bound<WeaponTop, WeaponTopView, GrowthTop> {
  void ShowWeapon(const PlantExcWeaponEntry& weapon);
  void OnClickPlantBtn();

 private:
  int32_t m_plant = 0;
  Handle<UIActorWidget> m_figure;
};

struct PlantExcWeaponFosterUI : Bound<PlantExcWeaponFosterUI, PlantExcWeaponFosterUIView, GrowthWindow> {
  void RegisterEvent() override;
  void OnCreate() override;
  void InitUI(int32_t plantId);

 private:
  void SetWeapon(const PlantWeapon& weapon);
  void Refresh() override;
  void Browse(bool back) override;
  void OnUpLevel();

  PlantWeapon m_weapon;
  ::Browse<PlantWeapon> m_weapons;
  Handle<WeaponTop> m_top;
};

struct WeaponStarRow : Bound<WeaponStarRow, WeaponStarRowView, UIWindowWidget> {
  using UIWindowBase::Show;
  void Show(const ResDef::PlantExclusiveStarConfig& star, bool isReached);

 private:
  std::vector<Handle<StarItem>> m_stars;
};

// Both ways to grow look alike, so they share a page.
struct WeaponGrowthPage : Bound<WeaponGrowthPage, WeaponGrowthPageView, ChildPageBase> {
  void OnPageShowed(int32_t, int32_t way) override;
  void RefreshCurrentChildPage() override;

  void OnClickUpBtn() { Raise(1); }
  void OnClickUp5Btn() { Raise(5); }
  void OnClickActiveBtn();

 private:
  List<Price> Costs() const;  // of the next level or star
  bool IsHighest() const { return m_way == EXC_WEAPON_UP_LV ? m_weapon->IsMaxLv() : m_weapon->IsMaxStar(); }
  void ShowStep();
  void ShowSkills();
  void ShowAttrs();
  void ShowBottom();
  void Raise(uint32_t levels);

  PlantWeapon m_weapon;
  PlantExcWeaponFosterType m_way = EXC_WEAPON_UP_LV;
  std::vector<Handle<PlantUpLvCostItem>> m_costs;
  std::vector<Handle<SkillItem>> m_skills;
  std::vector<Handle<AttrRow>> m_attrs;
  std::vector<Handle<WeaponStarRow>> m_starRows;
  std::vector<Handle<StarItem>> m_curStars;
  std::vector<Handle<StarItem>> m_nextStars;
};

// --- windows beside the weapons

struct PlantExcWeaponUnlockUI
    : Bound<PlantExcWeaponUnlockUI, PlantExcWeaponUnlockUIView, Celebration<PlantExcWeaponUnlockUI>> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  // Called with the weapon as it was before it was woken, or got its star.
  void RefreshInfo(const PlantExcWeaponEntry& weapon);

 private:
  void ShowSkill(const PlantExcWeaponEntry& weapon, int32_t star);

  Handle<UIActorWidget> m_figure;
  std::vector<Handle<StarItem>> m_oldStars;
  std::vector<Handle<StarItem>> m_newStars;
  std::vector<Handle<AttrRow>> m_attrs;
};

// The window closes by itself after some seconds.
struct PlantExcActiveSucceedUI : Bound<PlantExcActiveSucceedUI, PlantExcActiveSucceedUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  UIWindowType GetWindowType() override { return UIWindowType::WindowTop; }
  void OnAsked(const std::vector<int32_t>& numbers) override;

 private:
  void Init(int32_t exclusiveId);
  void CountDown();

  int32_t m_timerSecond = 0;
  Handle<GameTimer> m_gameTimer;
  Handle<UIActorWidget> m_actorModel;
};

struct PlantExcWeaponUpStarSuccessUI
    : Bound<PlantExcWeaponUpStarSuccessUI, PlantExcWeaponUpStarSuccessUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  UIWindowType GetWindowType() override { return UIWindowType::WindowTop; }
};

// A step of the collection, by levels or by stars.
struct CollectStep {
  std::string Name{};
  int32_t Step = 0, Need = 0;
  std::string Attrs{};
  bool IsByStars = false;
};
struct PlantExcCollectItem
    : Bound<PlantExcCollectItem, PlantExcCollectItemView, UILoopItemWidget<PlantExcCollectItem>> {
  void ShowStep(const CollectStep& step);
  void OnClickTakeBtn();
  void OnClickLockedBtn();

 private:
  bool m_isByStars = false;
};
struct PlantExcCollectPage : Bound<PlantExcCollectPage, PlantExcCollectPageView, ChildPageBase> {
  void BindMemberProperty() override;
  void OnPageShowed(int32_t, int32_t tab) override;
  void RefreshCurrentChildPage() override;

 private:
  Handle<UILoopListViewWidget<PlantExcCollectItem>> m_list;
  bool m_isByStars = false;
};
struct PlantExcCollectMainUI : Bound<PlantExcCollectMainUI, PlantExcCollectMainUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override;
  void OnCreate() override;

 private:
  void Refresh();
  void OnSwitchPage(int32_t, int32_t) { ShowTotal(); }
  void ShowTotal();

  Ref<SwitchPageMgr> m_pages;
};

struct PlantExcItemTipsUI : Bound<PlantExcItemTipsUI, PlantExcItemTipsUIView, UIWindow>, ShowsItem {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  UIWindowType GetWindowType() override { return UIWindowType::WindowMaxTop; }
  void BindMemberProperty() override;
  void ShowItem(const ItemTipAsk& ask) override;

 private:
  Handle<ItemWays> m_ways;
  Handle<GmGrant> m_grant;
  Handle<UIActorWidget> m_figure;
  std::vector<Handle<StarItem>> m_stars;
  std::vector<Handle<SkillItem>> m_skills;
};
