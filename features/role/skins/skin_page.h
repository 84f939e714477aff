// All skins of one kind as cards, and what the selected one gives, costs and can do. Clothes and guns differ in
// the skill and in their rules.
#pragma once

#include "config/rows/fashion.h"
#include "features/role/skins/skin_page_ui.h"
#include "game/player/skins/player_fashion_data.h"
#include "ui/attr/attr_row.h"
#include "ui/plant_item/plant_attr_type_tabs.h"
#include "ui/plant_item/plant_cells.h"
#include "ui/skin_item/fashion_card_item.h"
#include "ui/skin_item/skin_skills.h"
#include "ui/tabs/child_page_base.h"
#include "ui/video_button/video_btn_item.h"
#include "ui/window/show_grid.h"

struct SkinPageNodeItemGroup
    : GridRow<SkinPageNodeItemGroup, FashionCardItem, &SkinPageNodeItemGroupView::m_itemCard> {};

struct SkinPage : Bound<SkinPage, SkinPageView, ChildPageBase> {
  using Skin = PlayerFashionData::Skin;
  using FashionType = ResDef::FashionType;

  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnPageShowed(int32_t, int32_t) override { RefreshCurrentChildPage(); }
  void RefreshCurrentChildPage() override;

  void OnClickRuleBtn();
  void OnClickAttrInfoBtn();
  void OnClickYuanFenBtn();
  void OnClickLeftBtn() { Step(-1); }
  void OnClickRightBtn() { Step(1); }
  void OnClickWearBtn();
  void OnClickUnWearBtn();
  void OnClickActiveBtn();
  void OnClickStarUpBtn();

 protected:
  struct Kind {
    FashionType Type;
    int32_t RuleTitle, Rule, Owned;  // texts
    int32_t Sums;                    // texts of the window that adds up all skins
  };
  virtual Kind TheirKind() const = 0;
  virtual void ShowSkill(const Skin& skin) = 0;

 private:
  bool IsDefaultGun() const;
  void ShowCards();
  void Select(const Skin& skin) const;  // tells all parts of the window that show the selected skin
  void OnSelect(FashionType type, Ref<FashionInfo> skin);
  void OnClickCard(Handle<FashionCardItem> card);
  int32_t Place() const;  // the selected skin's place among the cards; -1: it isn't there
  Skin Neighbour(int32_t step) const;
  void Step(int32_t step);

  void ShowSelected();
  void ShowAttributes();
  void ShowButtons();
  void ShowCost();
  void ShowVideo();
  void ShowBonds();
  void OnBag();

  Skin m_selected;
  PlayerFashionData::Skins m_skins;  // in the order of their cards
  Handle<UILoopListViewWidget<SkinPageNodeItemGroup>> m_list;
  Handle<PlantAttrTypeItem> m_element;
  Handle<FashionStarNode> m_stars;
  Handle<PlantUpLvCostItem> m_cost;
  Handle<VideoBtnItem> m_video;
  std::vector<Handle<AttrRow>> m_attrs;
};

struct FashionSkinPageSkillWidget
    : Bound<FashionSkinPageSkillWidget, FashionSkinPageSkillWidgetView, UIEventItem<FashionSkinPageSkillWidget>> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void InitWidget(const SkinPage::Skin& skin);  // hidden when the skin has no skill

 private:
  void RefreshSkillState();
  void OnClick(Handle<FashionSkinPageSkillWidget>) { View(0, 0); }
  void View(int32_t, int32_t);

  SkinPage::Skin m_skin;
  Handle<SkillItem> m_skill;
  Handle<PlantAttrTypeItem> m_element;
};

struct FashionSkinPage : Bound<FashionSkinPage, FashionSkinPageView, SkinPage> {
 private:
  Kind TheirKind() const override { return {FashionType::ClothFashionType, 20440005, 20440006, 20290037, 1}; }
  void ShowSkill(const Skin& skin) override;
  Handle<FashionSkinPageSkillWidget> m_skill;
};

struct WeaponSkinPage : Bound<WeaponSkinPage, WeaponSkinPageView, SkinPage> {
 private:
  Kind TheirKind() const override { return {FashionType::GunFashionType, 20440001, 20440002, 20290038, 0}; }
  void ShowSkill(const Skin& skin) override;
  Handle<WeaponSkinPageSkillWidget> m_skill;
};
