// The tables of leagues (config/rows/league.h). Lists have the order of the tables.
//
//   const float cost = LeagueTables().GetFuncParam(LeagueParamType::LEAGUE_CREATE_CURRENCY_NUM);
#pragma once

#include <memory>
#include <string>

#include "config/tables/row_list.h"
#include "core/singleton/singleton.h"

namespace ResDef {
struct LeagueBossBoxConfig;
struct LeagueBossConfig;
struct LeagueBuildConfig;
struct LeagueBuildRewardConfig;
struct LeagueDiscountStoreConfig;
struct LeagueFlagConfig;
struct LeagueGradeConfig;
struct LeagueNpcSay;
struct LeaguePrivilegeConfig;
struct LeagueRankBootyCfg;
struct LeagueSayConfig;
struct LeagueSkillBaseConfig;
struct LeagueSkillUpLevelConfig;
struct LeagueSystemConfig;
struct LeagueTaskConfig;
struct LeagueTaskRewardConfig;
enum class LeagueBossFuncIdDef : int32_t;
enum class LeagueDiscountStoreParamType : int32_t;
enum class LeagueParamType : int32_t;
}  // namespace ResDef
namespace net {
enum class LEAGUE_POS : int32_t;
}

class LeagueConfigMgr : public Singleton<LeagueConfigMgr> {
 public:
  template <class T>
  using Row = Ptr<const T>;  // none when there is no such row
  using Skills = RowList<ResDef::LeagueSkillBaseConfig>;

  LeagueConfigMgr();
  ~LeagueConfigMgr();

  // 0 without a row.
  float GetFuncParam(ResDef::LeagueParamType id);

  // --- Levels, buildings, positions, emblems
  Row<ResDef::LeagueGradeConfig> GetLeagueGradeConfig(int32_t grade);
  const RowList<ResDef::LeagueGradeConfig>& GetAllConfig();
  Row<ResDef::LeagueSystemConfig> GetLeagueSystemConfig(int32_t funcType);
  Row<ResDef::LeaguePrivilegeConfig> GetLeaguePrivilegeConfig(int32_t pos);
  static std::string GetPosName(net::LEAGUE_POS pos);  // empty for who has no position
  const RowList<ResDef::LeagueNpcSay>& GetLeagueNpcSayList(uint32_t sayId);
  const RowList<ResDef::LeagueFlagConfig>& GetLeagueFlagCfgList();
  Row<ResDef::LeagueFlagConfig> GetLeagueFlagConfig(int32_t flagType, int32_t flagId);

  // --- Donations and tasks
  const RowList<ResDef::LeagueBuildConfig>& GetAllDonateCfgs();
  Row<ResDef::LeagueBuildConfig> GetDonateCfgs(uint32_t donateID);
  const RowList<ResDef::LeagueBuildRewardConfig>& GetAllDonateRewardCfgs();
  const RowList<ResDef::LeagueTaskConfig>& GetLeagueTaskConfigs();
  const RowList<ResDef::LeagueTaskRewardConfig>& GetLeagueTaskRewardConfigs();

  // --- Research: trees of skills (LeagueSkillType), line by line
  Row<ResDef::LeagueSkillBaseConfig> GetLeagueSkillBaseConfig(uint32_t skillID);
  const Skills& GetLeagueSkillBaseCfgListByType(uint32_t type);
  const Skills& GetLeagueSkillCfgListByTypeAndRow(uint32_t type, uint32_t line);
  uint32_t GetMaxRow(uint32_t type);      // its last line; 0 without skills
  uint32_t GetTotalLevel(uint32_t type);  // all skills at their limits
  Row<ResDef::LeagueSkillUpLevelConfig> GetLeagueSkillUpLevelConfig(uint32_t skillID, uint32_t level);

  // --- The discount store
  Row<ResDef::LeagueDiscountStoreConfig> GetLeagueDiscountStoreConfig(uint32_t discountGiftId);
  float GetLeagueDiscountStoreParamConfig(ResDef::LeagueDiscountStoreParamType type);
  const RowList<ResDef::LeagueSayConfig>& GetLeagueSayConfigList(uint32_t sayId);

  // --- The boss
  int32_t GetLeagueBossFuncValue(ResDef::LeagueBossFuncIdDef id);
  const RowList<ResDef::LeagueBossBoxConfig>& GetLeagueBossBoxConfig();
  Row<ResDef::LeagueBossConfig> GetLeagueBossConfig(uint32_t chapterID);
  // What a place of a ranking wins.
  Row<ResDef::LeagueRankBootyCfg> GetRankRewardDataByRankWithLimit(int32_t rankID, int32_t rankPos);

 private:
  struct Tables;
  std::unique_ptr<Tables> m_tables;
};
inline LeagueConfigMgr& LeagueTables() { return LeagueConfigMgr::Instance(); }
