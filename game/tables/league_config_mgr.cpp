/*
 * Serves the tables of the league: parameters, levels, positions and flags, donations and tasks,
 * research skills, the discount store and the boss. Rows come straight from the dictionaries of
 * one private struct, and numeric parameters read as 0 when their row is missing. Only the
 * research skills are regrouped: the first question by type sorts all skills into trees by
 * SkillType and SkillLine, and the four methods that ask by type read from those. The trees are
 * not built again, so they show the skills as the table held them at that moment.
 */
#include "game/tables/league_config_mgr.h"

#include "config/rows/league.h"
#include "config/rows/ranking.h"
#include "config/tables/res_dictionary.h"
#include "game/text/text_config_mgr.h"
#include "proto/league.h"

using namespace ResDef;

namespace {
// The skills of one SkillType, with totals taken while they are gathered. Skills and Lines hold
// the same rows, both in table order.
struct SkillTree {
  RowList<LeagueSkillBaseConfig> Skills;
  Dict<uint32_t, RowList<LeagueSkillBaseConfig>> Lines;
  uint32_t MaxRow = 0, TotalLevel = 0;
};
}  // namespace

struct LeagueConfigMgr::Tables {
  ResDictionaryList<uint32_t, LeagueParamConfig> Params{&LeagueParamConfig::FuncID};
  ResDictionary<int32_t, LeagueGradeConfig> Levels{&LeagueGradeConfig::Grade};
  ResDictionary<int32_t, LeagueSystemConfig> Systems{&LeagueSystemConfig::ID};
  ResDictionary<int32_t, LeaguePrivilegeConfig> Positions{&LeaguePrivilegeConfig::CareerID};
  ResDictionaryList<uint32_t, LeagueNpcSay> MemberLines{&LeagueNpcSay::MessageID};
  ResDictionary2<int32_t, int32_t, LeagueFlagConfig> Flags{&LeagueFlagConfig::FlagType, &LeagueFlagConfig::FlagID};

  ResDictionary<uint32_t, LeagueBuildConfig> Donations{&LeagueBuildConfig::BuildID};
  ResDictionary<uint32_t, LeagueBuildRewardConfig> DonationBoxes{&LeagueBuildRewardConfig::Progress};
  ResDictionary<uint32_t, LeagueTaskConfig> Tasks{&LeagueTaskConfig::TaskID};
  ResDictionary<int32_t, LeagueTaskRewardConfig> TaskBoxes{&LeagueTaskRewardConfig::Liveness};

  ResDictionary<uint32_t, LeagueSkillBaseConfig> Skills{&LeagueSkillBaseConfig::SkillID};
  ResDictionary2<uint32_t, uint32_t, LeagueSkillUpLevelConfig> SkillLevels{&LeagueSkillUpLevelConfig::SkillID,
                                                                           &LeagueSkillUpLevelConfig::SkillLevel};
  // Unset means not yet built, which differs from built but empty; a table without skills is
  // therefore not walked again at each question.
  std::optional<Dict<uint32_t, SkillTree>> Trees;  // by LeagueSkillType, made with the first question
  const SkillTree& Tree(uint32_t type);

  ResDictionary<uint32_t, LeagueDiscountStoreConfig> Discounts{&LeagueDiscountStoreConfig::DiscountGiftID};
  ResDictionary<uint32_t, LeagueDiscountStoreParamConfig> DiscountParams{&LeagueDiscountStoreParamConfig::FuncID};
  ResDictionaryList<uint32_t, LeagueSayConfig> SellerLines{&LeagueSayConfig::SayTextID};

  ResDictionary<int32_t, LeagueBossFuncConfig> BossParams{&LeagueBossFuncConfig::FuncID};
  ResDictionary<uint32_t, LeagueBossBoxConfig> BossBoxes{&LeagueBossBoxConfig::BoxID};
  ResDictionary<uint32_t, LeagueBossConfig> Bosses{&LeagueBossConfig::ChapterID};
  ResDictionaryList<int32_t, LeagueRankBootyCfg> RankRewards{&LeagueRankBootyCfg::RankID};
};

LeagueConfigMgr::LeagueConfigMgr() : m_tables(std::make_unique<Tables>()) {}
LeagueConfigMgr::~LeagueConfigMgr() = default;

float LeagueConfigMgr::GetFuncParam(LeagueParamType id) {
  // An id may have several rows; the last one in its list counts.
  const auto& rows = m_tables->Params.Rows(static_cast<uint32_t>(id));
  return rows.empty() ? 0 : rows.back()->Param;
}

Ptr<const LeagueGradeConfig> LeagueConfigMgr::GetLeagueGradeConfig(int32_t grade) {
  return m_tables->Levels.TryGetValue(grade);
}
const RowList<LeagueGradeConfig>& LeagueConfigMgr::GetAllConfig() { return m_tables->Levels.RawList(); }
Ptr<const LeagueSystemConfig> LeagueConfigMgr::GetLeagueSystemConfig(int32_t funcType) {
  return m_tables->Systems.TryGetValue(funcType);
}
Ptr<const LeaguePrivilegeConfig> LeagueConfigMgr::GetLeaguePrivilegeConfig(int32_t pos) {
  return m_tables->Positions.TryGetValue(pos);
}
// A position other than these four has an empty name.
std::string LeagueConfigMgr::GetPosName(net::LEAGUE_POS pos) {
  using enum net::LEAGUE_POS;
  switch (pos) {
    case LEAGUE_POS_LEADER: return G::R(21150005);
    case LEAGUE_POS_VICE_LEADER: return G::R(21150004);
    case LEAGUE_POS_ZHANGLAO: return G::R(21150006);
    case LEAGUE_POS_NORMAL: return G::R(21150003);
    default: return {};
  }
}
const RowList<LeagueNpcSay>& LeagueConfigMgr::GetLeagueNpcSayList(uint32_t sayId) {
  return m_tables->MemberLines.Rows(sayId);
}
const RowList<LeagueFlagConfig>& LeagueConfigMgr::GetLeagueFlagCfgList() { return m_tables->Flags.RawList(); }
Ptr<const LeagueFlagConfig> LeagueConfigMgr::GetLeagueFlagConfig(int32_t flagType, int32_t flagId) {
  return m_tables->Flags.TryGetValue(flagType, flagId);
}

const RowList<LeagueBuildConfig>& LeagueConfigMgr::GetAllDonateCfgs() { return m_tables->Donations.RawList(); }
Ptr<const LeagueBuildConfig> LeagueConfigMgr::GetDonateCfgs(uint32_t donateID) {
  // Id 0 is answered without asking the table, so it isn't treated as a missing row.
  return donateID == 0 ? nullptr : m_tables->Donations.TryGetValue(donateID);
}
const RowList<LeagueBuildRewardConfig>& LeagueConfigMgr::GetAllDonateRewardCfgs() {
  return m_tables->DonationBoxes.RawList();
}
const RowList<LeagueTaskConfig>& LeagueConfigMgr::GetLeagueTaskConfigs() { return m_tables->Tasks.RawList(); }
const RowList<LeagueTaskRewardConfig>& LeagueConfigMgr::GetLeagueTaskRewardConfigs() {
  return m_tables->TaskBoxes.RawList();
}

// --- research

const SkillTree& LeagueConfigMgr::Tables::Tree(uint32_t type) {
  if (!Trees) {
    Trees.emplace();
    for (Ptr<const LeagueSkillBaseConfig> skill : Skills.RawList()) {
      SkillTree& tree = (*Trees)[skill->SkillType];
      tree.Skills.push_back(skill);
      tree.Lines[skill->SkillLine].push_back(skill);
      // The highest SkillLine, not the number of lines, so gaps count too.
      tree.MaxRow = std::max(tree.MaxRow, skill->SkillLine);
      tree.TotalLevel += skill->LevelLimit;
    }
  }
  // Callers get a reference, so the empty tree for an unknown type has to outlive the call.
  static const SkillTree kNone;
  // Find is used since indexing, as in the loop above, would add an entry for an unknown type.
  const SkillTree* tree = Trees->Find(type);
  return tree ? *tree : kNone;
}
Ptr<const LeagueSkillBaseConfig> LeagueConfigMgr::GetLeagueSkillBaseConfig(uint32_t skillID) {
  return skillID == 0 ? nullptr : m_tables->Skills.TryGetValue(skillID);  // lists of skills end with zeros
}
const LeagueConfigMgr::Skills& LeagueConfigMgr::GetLeagueSkillBaseCfgListByType(uint32_t type) {
  return m_tables->Tree(type).Skills;
}
const LeagueConfigMgr::Skills& LeagueConfigMgr::GetLeagueSkillCfgListByTypeAndRow(uint32_t type, uint32_t line) {
  static const Skills kNone;
  const Skills* skills = m_tables->Tree(type).Lines.Find(line);
  return skills ? *skills : kNone;
}
uint32_t LeagueConfigMgr::GetMaxRow(uint32_t type) { return m_tables->Tree(type).MaxRow; }
uint32_t LeagueConfigMgr::GetTotalLevel(uint32_t type) { return m_tables->Tree(type).TotalLevel; }
Ptr<const LeagueSkillUpLevelConfig> LeagueConfigMgr::GetLeagueSkillUpLevelConfig(uint32_t skillID,
                                                                                 uint32_t level) {
  // The one look-up of this class that passes kSilent: a level without a row may be asked for
  // without a line in the log.
  return m_tables->SkillLevels.TryGetValue(skillID, level, kSilent);
}

// --- the discount store and the boss

Ptr<const LeagueDiscountStoreConfig> LeagueConfigMgr::GetLeagueDiscountStoreConfig(uint32_t discountGiftId) {
  return m_tables->Discounts.TryGetValue(discountGiftId);
}
float LeagueConfigMgr::GetLeagueDiscountStoreParamConfig(LeagueDiscountStoreParamType type) {
  const auto row = m_tables->DiscountParams.TryGetValue(static_cast<uint32_t>(type));
  return row ? row->Param : 0;
}
const RowList<LeagueSayConfig>& LeagueConfigMgr::GetLeagueSayConfigList(uint32_t sayId) {
  return m_tables->SellerLines.Rows(sayId);
}

int32_t LeagueConfigMgr::GetLeagueBossFuncValue(LeagueBossFuncIdDef id) {
  const auto row = m_tables->BossParams.TryGetValue(static_cast<int32_t>(id));
  // 0 stands both for a missing row and for a stored 0.
  return row ? row->FuncParam : 0;
}
const RowList<LeagueBossBoxConfig>& LeagueConfigMgr::GetLeagueBossBoxConfig() {
  return m_tables->BossBoxes.RawList();
}
Ptr<const LeagueBossConfig> LeagueConfigMgr::GetLeagueBossConfig(uint32_t chapterID) {
  return m_tables->Bosses.TryGetValue(chapterID);
}
// MaxRank is the better end of a band and so the smaller number. A band with MaxRank 4 and MinRank
// 10 holds ranks 4 to 10, both included. If bands overlap, the first in the list wins, and a rank
// outside them all gets none.
Ptr<const LeagueRankBootyCfg> LeagueConfigMgr::GetRankRewardDataByRankWithLimit(int32_t rankID, int32_t rankPos) {
  for (Ptr<const LeagueRankBootyCfg> band : m_tables->RankRewards.Rows(rankID)) {
    if (band->MaxRank <= rankPos && rankPos <= band->MinRank) return band;
  }
  return nullptr;
}
