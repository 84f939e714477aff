// One skill: what it gives now and next, what it needs, and the way to what is missing.
#include <cmath>

#include "config/rows/attribute.h"
#include "config/rows/build.h"
#include "config/rows/league.h"
#include "config/rows/player_level.h"
#include "features/league/tech/tech_windows.h"
#include "game/event/ILeagueUI.h"
#include "game/event/game_event.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/league/league_data_mgr.h"
#include "game/league/league_net_mgr.h"
#include "game/tables/attr_data_config_mgr.h"
#include "game/tables/league_config_mgr.h"
#include "game/tables/skill_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/league.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/window/place_beside.h"

using ResDef::LeagueSkillBaseConfig;
using ResDef::LeagueSkillUpLevelConfig;

static Ptr<const ResDef::BuildConfig> BuildOf(const LeagueSkillUpLevelConfig& level) {
  return level.BattleBuildId != 0 ? SkillConfigMgr::Instance().GetBuildConfig(level.BattleBuildId) : nullptr;
}

void LeagueSkillLvUpTipsUI::RegisterEvent() {
  using L = ILeagueUI_Event;
  AddUIEvent<&LeagueSkillLvUpTipsUI::RefreshEntry>(L::LeagueUpdateSkill);
  AddUIEvent<&LeagueSkillLvUpTipsUI::RefreshEntry>(L::OnLeagueRoleDataUpdate);
}
void LeagueSkillLvUpTipsUI::Init(const LeagueSkillBaseConfig& skill) {
  m_skillCfg = &skill;
  m_textSkillName->SetText(skill.SkillName);
  UISpriteHelper::SetSprite(m_imgIcon, skill.SkillIcon);
  RefreshEntry();
}
void LeagueSkillLvUpTipsUI::PlaceAt(const Node& tapped) { PlaceBeside(*m_go, *m_rectBg, tapped); }

void LeagueSkillLvUpTipsUI::RefreshEntry() {
  const uint32_t level = LeagueData().GetSkillLevel(m_skillCfg->SkillType, m_skillCfg->SkillID);
  m_now = LeagueTables().GetLeagueSkillUpLevelConfig(m_skillCfg->SkillID, level);
  m_next = LeagueTables().GetLeagueSkillUpLevelConfig(m_skillCfg->SkillID, level + 1);
  m_goLevel->SetActive(level > 0);
  m_textLevel->SetText(std::to_string(level));
  m_textLevelUp->SetText(G::R(level > 0 ? texts::kLevelUp : 21210119));
  RefreshCost();
  RefreshBtn();
  m_textSkillDes->SetText(Description());
}

List<Price> LeagueSkillLvUpTipsUI::Costs() const {
  return Prices(m_next->UpLevelCostItemID, m_next->UpLevelCostItemNum, m_next->UpLevelCostMoneyType,
                m_next->UpLevelCostMoneyCnt);
}
void LeagueSkillLvUpTipsUI::RefreshCost() {
  if (m_next) ShowAll(m_costs, Costs(), m_tfCost, m_itemCost);
}
void LeagueSkillLvUpTipsUI::RefreshBtn() {
  const bool isLow = !IsLeagueLevelEnough();
  const bool isMissing = isLow || MissingSkill();
  const bool isLast = !m_next && !isMissing;
  m_btnLevelUp->SetActive(!isMissing && !isLast);
  m_tfCost->SetActive(!isMissing && !isLast);
  m_goGo->SetActive(isMissing);
  m_goLvMax->SetActive(isLast);
  if (isMissing)
    m_textGo->SetText(isLow ? G::R(21210124, m_next->NeedLeagueLevel) : G::R(21210125, m_next->NeedPreSkillLevel));
}

bool LeagueSkillLvUpTipsUI::IsLeagueLevelEnough() const {
  if (!m_next || m_next->NeedLeagueLevel == 0) return true;
  const auto& league = LeagueData().LeagueBaseData();
  return league && league->Level >= static_cast<int32_t>(m_next->NeedLeagueLevel);
}
Ptr<const LeagueSkillBaseConfig> LeagueSkillLvUpTipsUI::MissingSkill() const {
  if (!m_next) return nullptr;
  for (uint32_t id : m_skillCfg->PreSkillIdList) {
    const auto before = LeagueTables().GetLeagueSkillBaseConfig(id);
    const uint32_t level = LeagueData().GetSkillLevel(m_skillCfg->SkillType, id);
    if (before && (level == 0 || level < m_next->NeedPreSkillLevel)) return before;
  }
  return nullptr;
}

// --- what it gives

std::string LeagueSkillLvUpTipsUI::DescriptionOf(const LeagueSkillUpLevelConfig& level) const {
  if (const auto build = BuildOf(level)) return build->Desc;
  const auto& attr = level.Attr[0];
  const auto row = AttrDataConfigMgr::Instance().GetAttrDataConfigByAttrID(attr.DataType);
  if (!row) return "";
  const std::string whose = GetPropertyDesc(level.ElementType);
  return m_skillCfg->ProperShowType != 0 ? G::R(21210123, whose, row->AttrShowName, AsPercent(attr.Value))
                                         : G::R(21210122, whose, row->AttrShowName, std::floor(attr.Value));
}
// The skill's text, with the value of the next level behind the present one.
std::string LeagueSkillLvUpTipsUI::Description() const {
  if (!m_now) return m_next ? DescriptionOf(*m_next) : "";
  const std::string now = DescriptionOf(*m_now);
  if (!m_next) return now;
  const bool isShare = m_skillCfg->ProperShowType != 0;
  const int32_t text = isShare ? 21210121 : 21210120;
  if (m_now->BattleBuildId != 0) {
    const auto next = BuildOf(*m_next);
    return next ? now + G::R(text, next->DescVal) : now;
  }
  const auto& attr = m_next->Attr[0];
  if (attr.DataType == 0) return now;
  return now + (isShare ? G::R(text, AsPercent(attr.Value)) : G::R(text, std::floor(attr.Value)));
}

// --- raising it

void LeagueSkillLvUpTipsUI::OnClickLevelUpBtn() {
  if (!m_next) return;
  if (!IsLeagueLevelEnough()) return ShowTip(21210117, m_next->NeedLeagueLevel);
  if (MissingSkill()) return ShowTip(21210118);
  if (CanPay(Costs())) LeagueNetMgr::Instance().LeagueSkillLvUpReq(m_skillCfg->SkillID);
}
// Leads to where the league's level grows, or to the skill that has to be raised first.
void LeagueSkillLvUpTipsUI::OnClickGoBtn() {
  if (!IsLeagueLevelEnough()) {
    const float jump = LeagueTables().GetFuncParam(ResDef::LeagueParamType::LEAGUE_JUMP_LEVEL_UP);
    Close();
    UIJumpMgr::Instance().JumpUI(static_cast<uint32_t>(jump));
  } else if (const auto missing = MissingSkill()) {
    Init(*missing);
    GameEvent::Get<ILeagueUI>().LeagueGoPreSkill();
  } else {
    Close();
  }
}
