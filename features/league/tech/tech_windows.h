// Research: pages with trees of skills, and the small window in which one is raised.
#pragma once

#include "config/tables/row_list.h"
#include "features/league/tech/league_tech_ui.h"
#include "ui/attr/attr_row.h"
#include "ui/growth/growth_price.h"
#include "ui/tabs/child_page_base.h"

namespace ResDef {
struct LeagueSkillBaseConfig;
struct LeagueSkillUpLevelConfig;
}  // namespace ResDef

enum LeagueSkillKind : uint32_t { kOwnSkills = 1, kLeagueSkills = 2 };  // LeagueSkillType

// "Fire plants' " before the name of an attribute. For other numbers it names the player, or nobody.
std::string GetPropertyDesc(uint32_t element);
std::string AsPercent(float share);  // 0.125: 12.5

struct LeagueTechSkillItem : Bound<LeagueTechSkillItem, LeagueTechSkillItemView, UIWindowWidget> {
  void RegisterEvent() override;
  // `place`: which of the five places in its line.
  void Init(const ResDef::LeagueSkillBaseConfig& skill, int32_t place);
  void OnClickIconBgBtn();

 private:
  void ShowBars();
  void RefreshRedPoint();

  Ptr<const ResDef::LeagueSkillBaseConfig> m_skillCfg;
  int32_t m_place = 0;
};

struct LeagueTechSkillItemGroup : Bound<LeagueTechSkillItemGroup, LeagueTechSkillItemGroupView, UIWindowWidget> {
  void BindMemberProperty() override;
  void SetData(const RowList<ResDef::LeagueSkillBaseConfig>& skills);

 private:
  std::vector<Handle<LeagueTechSkillItem>> m_items;
};

struct LeagueTechPage : Bound<LeagueTechPage, LeagueTechPageView, ChildPageBase> {
  explicit LeagueTechPage(LeagueSkillKind kind) : m_kind(kind) {}
  void RegisterEvent() override;
  void OnCreate() override;
  void OnDestroy() override;

 private:
  void Refresh();
  void RefreshPropertyUI();
  void LocatePreSkill();

  const LeagueSkillKind m_kind;
  std::vector<Handle<LeagueTechSkillItemGroup>> m_lines;  // the last line of the tree comes first
  std::vector<Handle<AttrRow>> m_attributes;
};
struct LeaguePrivateSkillPage : LeagueTechPage {
  LeaguePrivateSkillPage() : LeagueTechPage(kOwnSkills) {}
};
struct LeaguePublicSkillPage : LeagueTechPage {
  LeaguePublicSkillPage() : LeagueTechPage(kLeagueSkills) {}
};

struct LeagueSkillLvUpTipsUI : Bound<LeagueSkillLvUpTipsUI, LeagueSkillLvUpTipsUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentHaveClose; }
  void RegisterEvent() override;
  void Init(const ResDef::LeagueSkillBaseConfig& skill);
  void PlaceAt(const Node& tapped);

  void OnClickLevelUpBtn();
  void OnClickGoBtn();

 private:
  using Level = Ptr<const ResDef::LeagueSkillUpLevelConfig>;

  void RefreshEntry();
  void RefreshCost();
  void RefreshBtn();
  std::string Description() const;
  std::string DescriptionOf(const ResDef::LeagueSkillUpLevelConfig& level) const;
  List<Price> Costs() const;
  bool IsLeagueLevelEnough() const;
  // The first skill that has to be raised before this one; none: all are high enough.
  Ptr<const ResDef::LeagueSkillBaseConfig> MissingSkill() const;

  Ptr<const ResDef::LeagueSkillBaseConfig> m_skillCfg;
  Level m_now, m_next;  // next: none at the highest level
  std::vector<Handle<PlantUpLvCostItem>> m_costs;
};
