// The pages in which a plant grows: by levels, by stars, and hybrids. They show the plant that the window shares,
// and read its numbers anew whenever something changes.
#pragma once

#include "features/plants/growth/growth_ui.h"
#include "game/player/plants/plant_data.h"
#include "ui/growth/growth_price.h"
#include "ui/plant_item/plant_cells.h"
#include "ui/plant_item/skill_item.h"
#include "ui/plant_item/star_item.h"
#include "ui/tabs/child_page_base.h"

// What a level or star gives beside strength.
struct PlantPower {
  bool IsReached = false;
  std::string Level{};
  uint32_t Star = 0;  // the star that gives it, in place of a level
  std::string Text{};
};
struct PlantPowerRow : Bound<PlantPowerRow, PlantPowerRowView, UILoopItemWidget<PlantPowerRow>> {
  void RefreshItem(const PlantPower& power);

 private:
  std::vector<Handle<StarItem>> m_stars;
};

struct GrowthPage : ChildPageBase {
  void RegisterEvent() override;
  void OnPageShowed(int32_t, int32_t) override { Refresh(); }
  void RefreshCurrentChildPage() override { Refresh(); }

 protected:
  using PowerList = Handle<UILoopListViewWidget<PlantPowerRow>>;
  virtual void ShowPlant() = 0;  // called only for a plant with a row

  void Refresh();
  void ShowAttrs(Handle<Node> row, Item<PlantAttrValItemView> cell);
  void ShowSkills(Handle<Node> row, Item<SkillItemView> skill);
  // Scrolls to the last power that is reached, but only when that has changed.
  void ShowPowers(PowerList& list, Handle<ScrollView> place, List<PlantPower> powers);
  void ShowDetails();
  Price Chips(int32_t needed) const;  // of this plant; they don't lie in the bag

  Ref<PlantData> m_plant;

 private:
  std::vector<Handle<PlantAttrValItem>> m_attrs;
  std::vector<Handle<SkillItem>> m_skills;
  std::pair<int32_t, int32_t> m_scrolledTo;  // the plant, and how many of its powers were reached
};

struct PlantUpLvPage : Bound<PlantUpLvPage, PlantUpLvPageView, GrowthPage> {
  void OnClickUpLvBtn() { Raise(1); }
  void OnClickUpLv5Btn() { Raise(5); }
  void OnClickToStarBtn();
  void OnClickAttrBtn() { ShowDetails(); }

 private:
  void ShowPlant() override;
  void ShowLevel();
  List<Price> Costs() const;  // of the next level
  void Raise(int32_t levels);

  PowerList m_powers;
  std::vector<Handle<PlantUpLvCostItem>> m_costs;
};

struct PlantUpStarPage : Bound<PlantUpStarPage, PlantUpStarPageView, GrowthPage> {
  void OnPageShowed(int32_t, int32_t) override;
  void OnClickUpLvBtn();
  void OnClickToLvBtn();
  void OnClickAttrBtn() { ShowDetails(); }

 private:
  void ShowPlant() override;
  void ShowLevel();
  void ShowStarRows();
  void ShowCosts();
  List<Price> Costs() const;  // of the next star

  PowerList m_powers;
  std::vector<Handle<PlantUpLvCostItem>> m_costs;
  std::vector<Handle<StarItem>> m_curStars;
  std::vector<Handle<StarItem>> m_nextStars;
};

struct PlantHybridDetailMainPage : Bound<PlantHybridDetailMainPage, PlantHybridDetailMainPageView, GrowthPage> {
  void BindMemberProperty() override { m_cost = CreateWidget<PlantUpLvCostItem>(m_itemCost); }
  void OnClickUpLvBtn();
  void OnClickAttrBtn() { ShowDetails(); }

 private:
  void ShowPlant() override;
  void ShowCost();
  List<Price> Costs() const;      // of the next level; a hybrid may need nothing
  std::string WhyLocked() const;  // empty: the plant can get levels

  PowerList m_powers;
  Handle<PlantUpLvCostItem> m_cost;
};
