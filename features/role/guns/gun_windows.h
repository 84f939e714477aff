// The player's guns: a window with pages, and what opens from the page on which he masters them.
#pragma once

#include "features/role/guns/guns_ui.h"
#include "features/role/skins/good_news.h"
#include "features/role/skins/skin_window.h"
#include "ui/attr/attr_row.h"
#include "ui/attr/text_row.h"
#include "ui/plant_item/plant_cells.h"
#include "ui/plant_item/skill_item.h"

class UIActorWidget;
namespace ResDef {
struct GunLevelConfig;
struct GunSkillConfig;
}  // namespace ResDef

enum class WeaponPageType : int32_t { None, Mastery, Skin, Skill, Max };

struct WeaponUI : Bound<WeaponUI, WeaponUIView, SkinWindow> {
  void RegisterEvent() override;

 private:
  FashionType Type() const override { return FashionType::GunFashionType; }
  void AddTabs() override;
  void ShowSkin(uint32_t skin) override;
  void RefreshRedPoint() override;
  void OnUpGunLevelSucc();

  Handle<UIActorWidget> m_weaponModel;
  Handle<UIEffectGo> m_effUp;
  Handle<UIEffectGo> m_effDown;
};

// --- mastery

// A level that unlocks a skill, and that skill as it is now.
struct WeaponMasterySkillItem
    : Bound<WeaponMasterySkillItem, WeaponMasterySkillItemView, UILoopItemWidget<WeaponMasterySkillItem>> {
  using Row = Ptr<const ResDef::GunLevelConfig>;
  void BindMemberProperty() override { m_skill = CreateWidget<SkillItem>(m_itemSkill); }
  void Refresh(const Row& row);
  void OnClickUpLvBtn();

 private:
  Row m_row;
  Handle<SkillItem> m_skill;
};

struct WeaponMasteryPage : Bound<WeaponMasteryPage, WeaponMasteryPageView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnClickTipBtn();
  void OnClickAttrBtn();
  void OnClickUpLvBtn();
  void OnClickBreakBtn() { OnClickUpLvBtn(); }

 private:
  void UpdateGunData();
  void Refresh();
  void RefreshLevel();
  void RefreshCosts();

  Handle<UILoopListViewWidget<WeaponMasterySkillItem>> m_skills;
  std::vector<Handle<PlantUpLvCostItem>> m_costs;
  std::vector<Handle<AttrRow>> m_attrs;
  int32_t m_level = 0;  // the level that the player has seen
};

struct WeaponMasteryUpSkillUI : Bound<WeaponMasteryUpSkillUI, WeaponMasteryUpSkillUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void Init(int32_t skillId, int32_t skillLv);
  void OnClickUpBtn();

 private:
  void UpdateGunData();
  void RefreshEff();

  Ptr<const ResDef::GunSkillConfig> m_row;  // the row of the shown level
  Handle<SkillItem> m_skill;
  Handle<PlantUpLvCostItem> m_cost;
  std::array<Handle<UIEffectGo>, 5> m_effects;
};

struct WeaponMasteryBreakSuccUI
    : Bound<WeaponMasteryBreakSuccUI, WeaponMasteryBreakSuccUIView, GoodNews<WeaponMasteryBreakSuccUI>> {
  void OnCreate() override;
  void Init(int32_t oldLv, int32_t newLv);

 private:
  Handle<UIActorWidget> m_weaponModel;
};

struct WeaponMasteryPropertyUI : Bound<WeaponMasteryPropertyUI, WeaponMasteryPropertyUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void OnCreate() override;

 private:
  std::vector<Handle<AttrRow>> m_baseList;
  std::vector<Handle<TextRow>> m_specialList;
};
