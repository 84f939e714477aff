// The tables of challenges beside the chapters: hard team battles, three-star chapters, world bosses.
#pragma once

#include <memory>

#include "config/tables/row_list.h"
#include "core/singleton/singleton.h"

namespace ResDef {
enum class TeamHellBattleFuncIdDef : int32_t;
enum class TeamHellFuncIdDef : int32_t;
struct ChallengeConfig;
struct CrossWorldBossConfig;
struct EliteChallengeBootyCfg;
struct EliteChallengeConfig;
struct EliteChallengeSaoDangBootyConfig;
struct TeamHellBaseConfig;
struct TeamHellCycleConfig;
struct WorldBossShowCfg;
}  // namespace ResDef

// All challenges of the game (config/rows/challenge.h).
class ChallengeConfigMgr : public Singleton<ChallengeConfigMgr> {
 public:
  ChallengeConfigMgr();
  ~ChallengeConfigMgr();
  Ptr<const ResDef::ChallengeConfig> GetChallengeCfg(int32_t id);
  Ptr<const ResDef::ChallengeConfig> GetChallengeCfgBySysOpenID(int32_t function);  // the first one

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
