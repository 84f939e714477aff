/*
 * Serves the tables of challenges, hard team battles, three-star chapters and bosses, with one
 * manager for each group and its tables hidden behind a pointer. Numbered rows are mostly found
 * through an index, but some answers depend on the order of the table: the first matching
 * challenge, the last battle parameter, the first look of a boss. Changing the order of rows can
 * therefore change results without any change of code.
 */
#include "game/tables/challenge_config_managers.h"

#include "base/number.h"
#include "config/rows/activity.h"
#include "config/rows/challenge.h"
#include "config/rows/elite_challenge.h"
#include "config/rows/function.h"
#include "config/rows/team_hell.h"
#include "config/tables/res_dictionary.h"

using namespace ResDef;

struct ChallengeConfigMgr::Tables {
  // Indexed by GroupID because the pages of a mode are asked for together; searches by other
  // columns go through First.
  ResDictionaryList<int32_t, ChallengeConfig> ByGroup{&ChallengeConfig::GroupID};
  ResDictionaryList<int32_t, ChallengeParamCfg> Params{&ChallengeParamCfg::ChapterType};
  ResDictionary<int32_t, ResChallengeParamCfg> ResLevels{&ResChallengeParamCfg::ChapterID};

  // Scans the whole table in its order and returns the first row whose given column equals the
  // value. The member pointer lets one search serve ChallengeID, ActivityType and SysOpenID, which
  // may repeat between rows.
  Cfg First(int32_t ChallengeConfig::*field, int32_t value) {
    const Cfgs& rows = ByGroup.RawList();
    const auto found = std::ranges::find_if(rows, [&](Cfg row) { return (*row).*field == value; });
    return found == rows.end() ? nullptr : *found;
  }
};
ChallengeConfigMgr::ChallengeConfigMgr() : m_tables(std::make_unique<Tables>()) {}
// Out of line, as Tables must be complete where unique_ptr deletes it; the managers below do the
// same.
ChallengeConfigMgr::~ChallengeConfigMgr() = default;
ChallengeConfigMgr::Cfg ChallengeConfigMgr::GetChallengeCfg(int32_t id) {
  return m_tables->First(&ChallengeConfig::ChallengeID, id);
}
ChallengeConfigMgr::Cfg ChallengeConfigMgr::GetCfgByActivityType(ActivityType activity) {
  return m_tables->First(&ChallengeConfig::ActivityType, ToInt(activity));
}
ChallengeConfigMgr::Cfg ChallengeConfigMgr::GetChallengeCfgBySysOpenID(FuncType function) {
  return m_tables->First(&ChallengeConfig::SysOpenID, ToInt(function));
}
ChallengeConfigMgr::Cfgs ChallengeConfigMgr::GetChallengePageShowCfgList(const List<int32_t>& functions) {
  Cfgs cards;
  for (Cfg row : m_tables->ByGroup.RawList()) {
    // A GroupID of 1 or more marks a page inside a mode, which is no card of its own. A SortingID
    // of 0 or less keeps a row off the tab even when its function is in the list.
    if (row->GroupID < 1 && row->SortingID > 0 && functions.Contains(row->SysOpenID)) cards.push_back(row);
  }
  // Cards with SortingID 3, 1, 2 are shown as 1, 2, 3; equal ones stay in the order of the table.
  std::ranges::stable_sort(cards, {}, [](Cfg row) { return row->SortingID; });
  return cards;
}
const ChallengeConfigMgr::Cfgs& ChallengeConfigMgr::GetChallengesByGroupID(int32_t groupID) {
  return m_tables->ByGroup.Rows(groupID);
}
Ptr<const ChallengeParamCfg> ChallengeConfigMgr::GetChallengeParamCfg(ChapterType type, int32_t funcId) {
  const RowList<ChallengeParamCfg>& rows = m_tables->Params.Rows(ToInt(type));
  // The chapter type alone may have several rows, so the function picks among them; the first
  // match counts.
  const auto found = std::ranges::find_if(rows, [&](const auto& row) { return row->FuncID == funcId; });
  return found == rows.end() ? nullptr : *found;
}
Ptr<const ResChallengeParamCfg> ChallengeConfigMgr::GetResChallengeParamCfg(int32_t chapterID) {
  return m_tables->ResLevels.TryGetValue(chapterID, true);
}

// --- hard team battles

struct TeamHellConfigMgr::Tables {
  ResDictionary<int32_t, TeamHellFuncConfig> Params{&TeamHellFuncConfig::FuncID};
  // A list, since a FuncID may have more than one row; GetBattleFloatParam decides which one
  // holds.
  ResDictionaryList<int32_t, TeamHellBattleFuncConfig> BattleParams{&TeamHellBattleFuncConfig::FuncID};
  ResDictionary<uint32_t, TeamHellCycleConfig> Cycles{&TeamHellCycleConfig::ChapterID};
  ResDictionary<int32_t, TeamHellBaseConfig> Layers{&TeamHellBaseConfig::ID};
  ResDictionary<int32_t, TeamHellScoreConfig> Scores{&TeamHellScoreConfig::ID};
};
TeamHellConfigMgr::TeamHellConfigMgr() : m_tables(std::make_unique<Tables>()) {}
TeamHellConfigMgr::~TeamHellConfigMgr() = default;

// A missing row and a stored 0 look the same to the caller.
int32_t TeamHellConfigMgr::GetFuncParam(TeamHellFuncIdDef id) {
  Ptr<const TeamHellFuncConfig> row = m_tables->Params.TryGetValue(ToInt(id), true);
  return row ? row->FuncParam : 0;
}
float TeamHellConfigMgr::GetBattleFloatParam(TeamHellBattleFuncIdDef id) {
  const RowList<TeamHellBattleFuncConfig>& rows = m_tables->BattleParams.Rows(ToInt(id));
  // The last row of an id overrides those before it: with 1.5 and then 2 the result is 2.
  return rows.empty() ? 0 : rows.back()->FuncParam;
}
int32_t TeamHellConfigMgr::GetBattleIntParam(TeamHellBattleFuncIdDef id) {
  // Goes through the float, so the last row counts here too, and whole numbers are exact only up
  // to 16777216.
  return ToInt32(GetBattleFloatParam(id));
}
Ptr<const TeamHellCycleConfig> TeamHellConfigMgr::GetCycleConfig(uint32_t chapterID) {
  return m_tables->Cycles.TryGetValue(chapterID, true);
}
const RowList<TeamHellBaseConfig>& TeamHellConfigMgr::GetAllBaseConfig() { return m_tables->Layers.RawList(); }
// The last row is also for all that no range holds.
float TeamHellConfigMgr::GetScoreByFightValOffset(float fightValOffset) {
  const RowList<TeamHellScoreConfig>& rows = m_tables->Scores.RawList();
  for (Ptr<const TeamHellScoreConfig> row : rows) {
    // The lower bound is outside the range and the upper one inside, so neighbours can share a
    // bound: with ranges 0 to 1 and 1 to 2, an offset of 1 takes the first. If ranges overlap, the
    // earlier row wins.
    if (row->MinFightRatio < fightValOffset && fightValOffset <= row->MaxFightRatio) return row->ScoreRatio;
  }
  return rows.empty() ? 0 : rows.back()->ScoreRatio;
}

// --- three stars

struct ThreeStarCfgMgr::Tables {
  ResDictionary<int32_t, EliteChallengeConfig> Chapters{&EliteChallengeConfig::ChapterID};
  // The key is the number of stars, not an id of the reward; callers get the whole list and choose
  // by stars themselves.
  ResDictionary<int32_t, EliteChallengeBootyCfg> Rewards{&EliteChallengeBootyCfg::CumuStar};
  ResDictionary<int32_t, EliteChallengeSaoDangBootyConfig> Sweeps{
      &EliteChallengeSaoDangBootyConfig::ChallengeStar};
};
ThreeStarCfgMgr::ThreeStarCfgMgr() : m_tables(std::make_unique<Tables>()) {}
ThreeStarCfgMgr::~ThreeStarCfgMgr() = default;

Ptr<const EliteChallengeConfig> ThreeStarCfgMgr::GetEliteChallengeConfig(int32_t chapterID) {
  return m_tables->Chapters.TryGetValue(chapterID, true);
}
const RowList<EliteChallengeConfig>& ThreeStarCfgMgr::GetEliteChallengeConfigList() {
  return m_tables->Chapters.RawList();
}
const RowList<EliteChallengeBootyCfg>& ThreeStarCfgMgr::GetEliteChallengeBootyConfigList() {
  return m_tables->Rewards.RawList();
}
const RowList<EliteChallengeSaoDangBootyConfig>& ThreeStarCfgMgr::GetAllEliteChallengeSaoDangBootyConfig() {
  return m_tables->Sweeps.RawList();
}

// --- bosses

struct WorldBossConfigMgr::Tables {
  ResDictionary<int32_t, WorldBossShowCfg> Looks{&WorldBossShowCfg::ModelID};
};
WorldBossConfigMgr::WorldBossConfigMgr() : m_tables(std::make_unique<Tables>()) {}
WorldBossConfigMgr::~WorldBossConfigMgr() = default;
Ptr<const WorldBossShowCfg> WorldBossConfigMgr::GetWorldBossShowCfg() {
  const RowList<WorldBossShowCfg>& rows = m_tables->Looks.RawList();
  // The first row stands for all bosses, whatever its ModelID; an empty table gives none.
  return rows.empty() ? nullptr : rows[0];
}

struct CrossWorldBossConfigMgr::Tables {
  ResDictionary<uint32_t, CrossWorldBossConfig> Bosses{&CrossWorldBossConfig::ChapterID};
};
CrossWorldBossConfigMgr::CrossWorldBossConfigMgr() : m_tables(std::make_unique<Tables>()) {}
CrossWorldBossConfigMgr::~CrossWorldBossConfigMgr() = default;
Ptr<const CrossWorldBossConfig> CrossWorldBossConfigMgr::GetCrossWorldBossCfg(uint32_t chapterId) {
  // Without the silent flag, unlike most lookups above: asking for a chapter of another kind
  // leaves a line in the log.
  return m_tables->Bosses.TryGetValue(chapterId);
}
