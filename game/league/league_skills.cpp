// Research: the skills of the player and of his league, and how they strengthen his plants.
#include <algorithm>

#include "config/rows/league.h"
#include "config/rows/player_level.h"
#include "game/event/ILeagueUI.h"
#include "game/event/game_event.h"
#include "game/league/league_data_mgr.h"
#include "game/net/entries.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/league_config_mgr.h"
#include "proto/league.h"
#include "proto/league_member.h"

using net::LEAGUE_POS;

// Cast once here, because skill types are passed and stored as plain numbers in the tables and in
// Levels.
static constexpr auto kOwn = static_cast<uint32_t>(ResDef::LeagueSkillType::LEAGUE_SKILL_TYPE_PERSONAL);
static constexpr auto kOfLeague = static_cast<uint32_t>(ResDef::LeagueSkillType::LEAGUE_SKILL_TYPE_LEAGUE);

const LeagueDataMgr::SkillLevels& LeagueDataMgr::Levels(uint32_t skillType) const {
  // Static, since a reference to it is returned and must outlive the call. An unknown type thus
  // gives an empty dictionary instead of an error.
  static const SkillLevels kNone;
  return skillType == kOwn ? m_ownSkills : skillType == kOfLeague ? m_leagueSkills : kNone;
}

void LeagueDataMgr::NotifyLeagueSkillData(const Ref<net::CSNotifyLeagueSkillData>& notify) {
  TakeLeagueSkills(notify->LeagueSkillData);
}
// Takes the full list: skills that are missing from it lose their level. The plants are updated
// before the event, so windows find levels and attributes in agreement.
void LeagueDataMgr::TakeLeagueSkills(const Ref<net::LeagueSkillData>& skills) {
  m_leagueSkills.Clear();
  for (const auto& skill : Entries(skills->LeagueSkillList, skills->LeagueSkillCnt))
    m_leagueSkills[skill->SkillID] = skill->SkillLevel;
  OnSkillsChange();
  GameEvent::Get<ILeagueUI>().LeagueUpdateSkill();
}
void LeagueDataMgr::OnSkillsChange() {
  // Must come before the plants are updated, or an update that asks for the bonuses would get the
  // old rows.
  m_areBonusesOld = true;
  if (CurPlayer()) CurPlayer()->PlantDataMgr->UpdatePlantAttrData();
}

// Built on demand and kept until the skills change. The next rebuild empties and refills the same
// list, so callers shouldn't hold the reference across a change.
const RowList<ResDef::LeagueSkillUpLevelConfig>& LeagueDataMgr::GetLeagueSkillPlantGlobalAttr() {
  constexpr uint32_t kPlants = 1;
  if (!m_areBonusesOld) return m_plantBonuses;
  m_plantBonuses.clear();
  for (const SkillLevels* skills : {&m_ownSkills, &m_leagueSkills}) {
    for (const auto& [id, level] : *skills) {
      // A skill counts with the row of its present level alone; the rows of lower levels aren't
      // added. At level 3 the row of 3 has to hold the full bonus.
      const auto row = LeagueTables().GetLeagueSkillUpLevelConfig(id, level);
      if (row && row->TargetType == kPlants) m_plantBonuses.push_back(row);
    }
  }
  m_areBonusesOld = false;
  return m_plantBonuses;
}

// --- the next level

static bool CanPay(const ResDef::LeagueSkillUpLevelConfig& level) {
  return ActorHelper::HasItems(level.UpLevelCostItemID, level.UpLevelCostItemNum) &&
         ActorHelper::HasMoney(level.UpLevelCostMoneyType, level.UpLevelCostMoneyCnt);
}
bool LeagueDataMgr::CheckSkillCanLvUp(uint32_t skillId) const {
  const auto skill = LeagueTables().GetLeagueSkillBaseConfig(skillId);
  if (!skill) return false;
  const LEAGUE_POS pos = GetOwnPos();  // unknown until the members are told
  // A smaller number is a higher rank, so this stops those below the vice leader. The player's own
  // skills need no rank.
  if (skill->SkillType == kOfLeague && pos > LEAGUE_POS::LEAGUE_POS_VICE_LEADER) return false;

  const SkillLevels& known = Levels(skill->SkillType);
  // At level 4 the row of level 5 is looked up, which holds the cost and the demands of that step.
  // With a LevelLimit of 4 there is no next level and the answer is false.
  const uint32_t next = known.Get(skillId) + 1;
  const auto level =
      next > skill->LevelLimit ? nullptr : LeagueTables().GetLeagueSkillUpLevelConfig(skillId, next);
  if (!level) return false;
  // A NeedLeagueLevel of 0 demands nothing. Otherwise missing base data counts as a level too low.
  if (level->NeedLeagueLevel != 0 && (!m_base || m_base->Level < static_cast<int64_t>(level->NeedLeagueLevel)))
    return false;
  // Earlier skills are looked up among those of the same type. An id of 0 or one without a row is
  // passed over. The others must have been researched, even if NeedPreSkillLevel is 0, and have
  // reached that level.
  return CanPay(*level) && std::ranges::all_of(skill->PreSkillIdList, [&](uint32_t before) {
           return before == 0 || !LeagueTables().GetLeagueSkillBaseConfig(before) ||
                  (known.Contains(before) && known.Get(before) >= level->NeedPreSkillLevel);
         });
}
bool LeagueDataMgr::CheckSkillsCanLvUpByType(uint32_t skillType) const {
  return std::ranges::any_of(LeagueTables().GetLeagueSkillBaseCfgListByType(skillType),
                             [this](const auto& skill) { return CheckSkillCanLvUp(skill->SkillID); });
}
