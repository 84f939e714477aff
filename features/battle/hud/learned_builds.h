// The builds that a player fights with, for those who show them by their owners: the hero, plants and pets, or
// everybody.
#pragma once

#include <span>
#include <vector>

#include "battle/actor/actor_types.h"
#include "config/rows/build.h"
#include "features/battle/hud/battle_hud_ui.h"
#include "features/battle/hud/stat_data.h"
#include "ui/plant_item/skill_item.h"

struct BattlePauseSkillData {
  Ptr<const ResDef::BuildConfig> Config;
  float DescValue = 0;  // the sum of all builds in the group
  int32_t Num = 0;      // how many builds the group has; 0: it has no group
};

// The builds of the clothes, those learned in this battle, and passive ones of plants. `offered` come first.
std::vector<BattlePauseSkillData> LearnedBuilds(const BattleUIStatData& stats,
                                                std::span<const uint32_t> offered = {});

// In whose row a build is shown: that of the plant with this id, that of the hero, or in none.
struct BuildOwner {
  uint32_t plant = 0;
  bool isHero = false;
};
BuildOwner OwnerOf(const BattlePauseSkillData& build);

struct BattlePauseSkillItem : Bound<BattlePauseSkillItem, BattlePauseSkillItemView, UIWindowWidget> {
  void BindMemberProperty() override { m_skillItem = CreateWidget<SkillItem>(m_itemSkill); }
  void Init(const BattlePauseSkillData& build);

 private:
  Handle<SkillItem> m_skillItem;
};

// The hero, a plant or a pet with what he has learned.
struct BattlePauseSkillActorItem
    : Bound<BattlePauseSkillActorItem, BattlePauseSkillActorItemView, UIWindowWidget> {
  void BindMemberProperty() override;
  void InitGamePlayer(uint64_t roleId);
  void Init(const BattleActorData& data);
  void ShowSkills(std::span<const BattlePauseSkillData> builds);
  uint32_t ID = 0;  // of the plant or pet

 private:
  Handle<CommHeadItem> m_commHeadItem;
  std::vector<Handle<BattlePauseSkillItem>> m_skills;
};
