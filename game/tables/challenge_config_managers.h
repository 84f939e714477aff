// The tables of challenges beside the chapters: hard team battles, three-star chapters, world bosses.
#pragma once

#include <memory>

#include "config/tables/row_list.h"
#include "core/singleton/singleton.h"

namespace ResDef {
enum class ActivityType : int32_t;
enum class ChapterType : int32_t;
enum class FuncType : int32_t;
enum class TeamHellBattleFuncIdDef : int32_t;
enum class TeamHellFuncIdDef : int32_t;
struct ChallengeConfig;
struct ChallengeParamCfg;
struct CrossWorldBossConfig;
struct EliteChallengeBootyCfg;
struct EliteChallengeConfig;
struct EliteChallengeSaoDangBootyConfig;
struct ResChallengeParamCfg;
struct TeamHellBaseConfig;
struct TeamHellCycleConfig;
struct WorldBossShowCfg;
}  // namespace ResDef

// The ways to fight beside the chapters: a row for each card on the tab of challenges, and for each page of a mode
// that has several (config/rows/challenge.h). Whoever asks for one row gets the first in the table; none is
// silent.
class ChallengeConfigMgr : public Singleton<ChallengeConfigMgr> {
 public:
  using Cfg = Ptr<const ResDef::ChallengeConfig>;
  using Cfgs = RowList<ResDef::ChallengeConfig>;

  ChallengeConfigMgr();
  ~ChallengeConfigMgr();
  Cfg GetChallengeCfg(int32_t id);
  Cfg GetCfgByActivityType(ResDef::ActivityType activity);
  Cfg GetChallengeCfgBySysOpenID(ResDef::FuncType function);
  // The cards for these functions, from the first to the last one.
  Cfgs GetChallengePageShowCfgList(const List<int32_t>& functions);
  // The pages of a mode (above 0), in the order of the table.
  const Cfgs& GetChallengesByGroupID(int32_t groupID);

  Ptr<const ResDef::ChallengeParamCfg> GetChallengeParamCfg(ResDef::ChapterType type, int32_t funcId);
  // What a resource level shows of itself.
  Ptr<const ResDef::ResChallengeParamCfg> GetResChallengeParamCfg(int32_t chapterID);

 private:
  struct Tables;
  std::unique_ptr<Tables> m_tables;
};

// Hard team battles (config/rows/team_hell.h). What is missing is 0 or none.
class TeamHellConfigMgr : public Singleton<TeamHellConfigMgr> {
 public:
  TeamHellConfigMgr();
  ~TeamHellConfigMgr();
  int32_t GetFuncParam(ResDef::TeamHellFuncIdDef id);
  float GetBattleFloatParam(ResDef::TeamHellBattleFuncIdDef id);
  int32_t GetBattleIntParam(ResDef::TeamHellBattleFuncIdDef id);  // cut toward zero
  Ptr<const ResDef::TeamHellCycleConfig> GetCycleConfig(uint32_t chapterID);
  const RowList<ResDef::TeamHellBaseConfig>& GetAllBaseConfig();
  // What a score counts for a team that is stronger or weaker than expected.
  float GetScoreByFightValOffset(float fightValOffset);

 private:
  struct Tables;
  std::unique_ptr<Tables> m_tables;
};

// Chapters with three stars (config/rows/elite_challenge.h).
class ThreeStarCfgMgr : public Singleton<ThreeStarCfgMgr> {
 public:
  ThreeStarCfgMgr();
  ~ThreeStarCfgMgr();
  Ptr<const ResDef::EliteChallengeConfig> GetEliteChallengeConfig(int32_t chapterID);
  const RowList<ResDef::EliteChallengeConfig>& GetEliteChallengeConfigList();
  const RowList<ResDef::EliteChallengeBootyCfg>& GetEliteChallengeBootyConfigList();  // for so many stars
  const RowList<ResDef::EliteChallengeSaoDangBootyConfig>& GetAllEliteChallengeSaoDangBootyConfig();  // for sweeps

 private:
  struct Tables;
  std::unique_ptr<Tables> m_tables;
};

// The boss that everybody fights, and those of several servers (config/rows/challenge.h).
class WorldBossConfigMgr : public Singleton<WorldBossConfigMgr> {
 public:
  WorldBossConfigMgr();
  ~WorldBossConfigMgr();
  Ptr<const ResDef::WorldBossShowCfg> GetWorldBossShowCfg();  // one look for all of them

 private:
  struct Tables;
  std::unique_ptr<Tables> m_tables;
};

class CrossWorldBossConfigMgr : public Singleton<CrossWorldBossConfigMgr> {
 public:
  CrossWorldBossConfigMgr();
  ~CrossWorldBossConfigMgr();
  // None, with a line in the log, for other chapters.
  Ptr<const ResDef::CrossWorldBossConfig> GetCrossWorldBossCfg(uint32_t chapterId);

 private:
  struct Tables;
  std::unique_ptr<Tables> m_tables;
};
