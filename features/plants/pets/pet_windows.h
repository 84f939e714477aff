// The windows of pets. Others open PetMainUI by its name, and PetFosterMainUI with a pet's id.
#pragma once

#include <optional>

#include "features/plants/pets/pets_ui.h"
#include "game/player/pets/pet_data.h"
#include "ui/attr/attr_row.h"
#include "ui/growth/growth_price.h"
#include "ui/growth/growth_window.h"
#include "ui/model/ui_actor_widget.h"
#include "ui/plant_card/fight_pet_item.h"
#include "ui/plant_card/pet_card_item.h"
#include "ui/plant_item/plant_attr_type_tabs.h"
#include "ui/plant_item/plant_cells.h"
#include "ui/plant_item/skill_item.h"
#include "ui/plant_item/star_item.h"
#include "ui/popup/celebration.h"
#include "ui/window/browse.h"

namespace ResDef {
struct LadderPriceConfig;
}  // namespace ResDef

enum PetFosterType : int32_t { PET_UP_LV, PET_UP_STAR };

// One thing that a pet is worth, and what it will be after the next level or star.
struct PetGain {
  std::string Icon{}, Name{};
  float Now = 0;
  std::optional<float> Next{};  // none when the pet can't rise
  bool IsShare = false;         // a share of what the player has himself
};
// `ownName`: the name of the pet's own attributes, beside those that it gives to others.
List<PetGain> PetGains(PetData& pet, PetFosterType way, std::string_view ownName);

void ShowPetFigure(UIWindowBase& owner, Handle<UIActorWidget>& figure, Handle<Node> place, const PetData& pet);

// The list of all pets, and the line-up.
struct PetMainUI : Bound<PetMainUI, PetMainUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentType; }
  bool IsFullScreen() override { return true; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;

  void OnClickFightEditBtn();

 private:
  void Refresh();
  void OnClickCard(Handle<PetCardItem> card);

  Handle<UILoopListViewWidget<PetCardGroup>> m_list;
  std::vector<Handle<FightPetItem>> m_slots;
};

struct PetTop : Bound<PetTop, PetTopView, GrowthTop> {
  void BindMemberProperty() override { m_attrType = CreateWidgetByType<PlantAttrTypeItem>(m_tfAttrType); }
  void ShowPet(const PetData& pet);

 private:
  void ShowShadow(const PetData& pet);

  uint32_t m_pet = 0;
  Handle<UIActorWidget> m_model;
  Handle<PlantAttrTypeItem> m_attrType;
};

// One pet: its levels and its stars.
struct PetFosterMainUI : Bound<PetFosterMainUI, PetFosterMainUIView, GrowthWindow> {
  void RegisterEvent() override;
  void OnCreate() override;
  void OnAsked(const std::vector<int32_t>& numbers) override;  // {pet}
  void Init(const Ref<PetData>& pet);

 private:
  void SetPet(const Ref<PetData>& pet);
  void Refresh() override;
  void Browse(bool back) override;
  void OnLvUp(uint32_t petId);

  Ref<PetData> m_pet;
  ::Browse<Ref<PetData>> m_pets;
  Handle<PetTop> m_top;
};

// Both ways to grow look alike, so they share a page.
struct PetGrowthPage : Bound<PetGrowthPage, PetGrowthPageView, ChildPageBase> {
  void BindMemberProperty() override { m_activeCost = CreateWidget<PlantUpLvCostItem>(m_itemActiveCost); }
  void OnPageShowed(int32_t, int32_t way) override;
  void RefreshCurrentChildPage() override;

  void OnClickUpBtn();
  void OnClickToStarBtn();
  void OnClickActiveBtn();
  void OnClickResetBtn();
  void OnClickHelpBtn();

 private:
  void ShowStep();
  void ShowSkills();
  void ShowAttrs();
  void ShowBottom();
  bool IsHighest() const { return m_way == PET_UP_LV ? m_pet->CheckIsMaxLv() : m_pet->CheckIsMaxStar(); }
  List<Price> Costs() const;  // of the next level or star

  Ref<PetData> m_pet;
  PetFosterType m_way = PET_UP_LV;
  Handle<PlantUpLvCostItem> m_activeCost;
  std::vector<Handle<PlantUpLvCostItem>> m_costs;
  std::vector<Handle<SkillItem>> m_skills;
  std::vector<Handle<AttrRow>> m_attrs;
  std::vector<Handle<StarItem>> m_curStars;
  std::vector<Handle<StarItem>> m_nextStars;
};

struct ResetPetLevelUI : Bound<ResetPetLevelUI, ResetPetLevelUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override;
  void OnCreate() override { m_cost = CreateWidget<PlantUpLvCostItem>(m_itemCost); }
  void Init(const Ref<PetData>& pet);
  void OnClickResetBtn();

 private:
  void OnPets();
  void ShowPrice();
  void ShowRewards();

  Ref<PetData> m_pet;
  Handle<PlantUpLvCostItem> m_cost;
  Ptr<const ResDef::LadderPriceConfig> m_price;
  bool m_isFree = false;
  std::vector<Handle<RewardItem>> m_rewards;
};

struct PetActiveUI : Bound<PetActiveUI, PetActiveUIView, Celebration<PetActiveUI>> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  bool PopsIn() override { return false; }
  void Init(uint32_t petID);

 private:
  Handle<UIActorWidget> m_model;
};

struct PetUpStarSucceedUI : Bound<PetUpStarSucceedUI, PetUpStarSucceedUIView, Celebration<PetUpStarSucceedUI>> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  bool PopsIn() override { return false; }
  // Whether or not the server has told the pet's new star yet.
  void Init(uint32_t petId, uint32_t oldStar);

 private:
  void ShowAttrs(PetData& pet);
  void ShowSkill(const PetData& pet);

  Handle<UIActorWidget> m_model;
  std::vector<Handle<StarItem>> m_oldStars;
  std::vector<Handle<StarItem>> m_newStars;
  std::vector<Handle<AttrRow>> m_attrs;
};
