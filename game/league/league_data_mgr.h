// The player's league as the server has told of it: his own record, the league with its members, donations and
// tasks, research, the discount store, wages and the boss. LeagueNetMgr sends the requests.
//
// All changes are told by events of ILeagueUI. A record that was told never changes: the next news bring another
// one, so windows ask again. Without a league there is none of them.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/object.h"
#include "base/ref.h"
#include "config/tables/row_list.h"
#include "core/singleton/logic_sys.h"
#include "core/time/game_timer.h"

class Node;

namespace net {
struct CSGetLeagueMemberRankRes;
struct CSLeagueMemBerRankListEntry;
struct CSLeagueTaskEntry;
struct CSNotifyGlobalLeagueBossData;
struct CSNotifyGridFightData;
struct CSNotifyLeagueApplyData;
struct CSNotifyLeagueBaseData;
struct CSNotifyLeagueBossData;
struct CSNotifyLeagueData;
struct CSNotifyLeagueDiscountStoreData;
struct CSNotifyLeagueLogData;
struct CSNotifyLeagueMemberData;
struct CSNotifyLeagueMemberRankCfg;
struct CSNotifyLeagueSalaryConfig;
struct CSNotifyLeagueSalaryData;
struct CSNotifyLeagueSkillData;
struct CSNotifyPvpDuelFightData;
struct CSNotifyRoleLeagueData;
struct LeagueApplyData;
struct LeagueBaseData;
struct LeagueBossData;
struct LeagueDiscountStoreData;
struct LeagueLogData;
struct LeagueMemberData;
struct LeagueMemberEntry;
struct LeagueShowData;
struct LeagueSkillData;
enum class LEAGUE_POS : int32_t;
}  // namespace net
namespace ResDef {
struct LeagueBuildConfig;
struct LeagueSkillUpLevelConfig;
}  // namespace ResDef
struct BattleFightPlanData;

class LeagueDataMgr : public BaseLogicSys<LeagueDataMgr> {
 public:
  LeagueDataMgr();
  ~LeagueDataMgr() override;
  bool OnInit() override;
  void OnRoleLogout() override;

  // --- The player and his league. None until they are told.
  bool HaveOwnLeagueData() const;  // the player is in a league
  const Ref<net::CSNotifyRoleLeagueData>& GetLeagueRoleData() const { return m_role; }
  const Ref<net::LeagueBaseData>& LeagueBaseData() const { return m_base; }
  const Ref<net::LeagueMemberData>& LeagueMemberData() const { return m_members; }
  const Ref<net::LeagueApplyData>& LeagueApplyData() const { return m_applications; }
  const Ref<net::LeagueLogData>& LogData() const { return m_log; }
  Ref<net::LeagueMemberEntry> GetOwnMemeberEntry() const;
  net::LEAGUE_POS GetOwnPos() const;
  int32_t GetSpecPosMemberCnt(net::LEAGUE_POS pos) const;
  bool HaveManageRed() const;  // somebody waits for the player's consent to join

  // --- Joining
  const List<Ref<net::LeagueShowData>>& GetLeagueList() const { return m_leagueList; }  // offered or found last
  bool CheckIsApplied(uint64_t leagueID) const;
  int32_t GetJoinTime() const;  // seconds until the player may join again; 0 or less: he may

  // --- Donations
  int32_t DonationsLeft(const ResDef::LeagueBuildConfig& donation) const;  // today
  bool CheckHaveBuilded() const;                                           // the player has given something today
  bool CheckBuildCurrencyEnough(const ResDef::LeagueBuildConfig& donation) const;
  int32_t GetBuildProgress() const;
  bool CheckProgressHaveRecv(int32_t progress) const;
  bool CheckProgressCanRecv(int32_t progress) const;
  bool HaveLeagueBuildRed() const;

  // --- Tasks, and the boxes for what they add up to
  int32_t TaskActive() const;
  bool CheckTaskActiveHasGet(int32_t liveness) const;
  bool CheckTaskActiveCanGet(int32_t liveness) const;
  Ref<net::CSLeagueTaskEntry> GetTaskEntry(int32_t taskId) const;
  bool CheckHasTaskCanGet() const;
  bool HaveLeagueTaskRed() const;

  // --- Research. The player has his own skills, and shares those of the league (LeagueSkillType).
  using SkillLevels = Dict<uint32_t, uint32_t>;
  uint32_t GetSkillLevel(uint32_t skillType, uint32_t skillId) const { return Levels(skillType).Get(skillId); }
  const SkillLevels& Levels(uint32_t skillType) const;  // of those that have one
  bool CheckSkillCanLvUp(uint32_t skillId) const;
  bool CheckSkillsCanLvUpByType(uint32_t skillType) const;
  // What raises the attributes of plants, by element.
  const RowList<ResDef::LeagueSkillUpLevelConfig>& GetLeagueSkillPlantGlobalAttr();

  // --- The discount store, where each member lowers the price once
  const Ref<net::LeagueDiscountStoreData>& LeagueDiscountStoreData() const { return m_discounts; }
  bool IsPassPrice() const;     // the player has lowered it
  bool IsCanPassPrice() const;  // the player may still lower it
  int32_t GetDiscountPrice() const;

  // --- Wages
  const Ref<net::CSNotifyLeagueSalaryData>& LeagueSalaryData() const { return m_salary; }
  const Ref<net::CSNotifyLeagueSalaryConfig>& LeagueSalaryConfig() const { return m_salaryConfig; }
  int32_t LookRecordTime = 0;  // the player has seen the records up to then

  // --- The boss: each plant may fight him once, and after a fight the player waits
  const Ref<BattleFightPlanData> FightPlanData;
  const Ref<net::CSNotifyLeagueBossData>& LeagueBossData() const { return m_boss; }
  const Ref<net::LeagueBossData>& LeagueGlobalBossData() const { return m_globalBoss; }  // what all have scored
  const Ref<net::CSNotifyLeagueMemberRankCfg>& LeagueMemberRankCfg() const { return m_memberRanks; }
  bool CanPlantUpLeagueBossPlan(int32_t plantId) const;
  int32_t BossCoolDown() const;  // seconds until the next fight; 0 or less: now
  bool CurTimeCanChallengeLeagueBoss() const { return m_boss && BossCoolDown() <= 0; }
  bool CanStartBattle() const;
  bool HasBossBox(int32_t score) const;  // that box was claimed
  bool CheckBossBoxRed() const;
  bool CheckBossTaskRed() const;
  int32_t CheckLeagueBossWaitOpenTime() const;  // seconds until the boss comes; 0: the boss is there

  // Of a ranking of members, those who have done something for it, the best first.
  static List<Ref<net::CSLeagueMemBerRankListEntry>> RankedMembers(const net::CSGetLeagueMemberRankRes& ranking);

  // The town has shown its first sight since the login.
  bool IsShowEffect = false;
  Handle<Node> FlyTo;  // where donations fly to: the progress in the lobby, while that is open

  // --- What the server tells (LeagueNetMgr)
  void NotifyLeagueData(const Ref<net::CSNotifyLeagueData>& notify);
  void NotifyRoleLeagueData(const Ref<net::CSNotifyRoleLeagueData>& notify);
  void NotifyLeagueBaseData(const Ref<net::CSNotifyLeagueBaseData>& notify);
  void NotifyLeagueMemberData(const Ref<net::CSNotifyLeagueMemberData>& notify);
  void NotifyLeagueApplyData(const Ref<net::CSNotifyLeagueApplyData>& notify);
  void NotifyLeagueLogData(const Ref<net::CSNotifyLeagueLogData>& notify);
  void NotifyListData(const List<Ref<net::LeagueShowData>>& leagues);
  void NotifyLeagueDiscountStoreData(const Ref<net::CSNotifyLeagueDiscountStoreData>& notify);
  void NotifyLeagueSalaryData(const Ref<net::CSNotifyLeagueSalaryData>& notify);
  void NotifyLeagueSalaryConfig(const Ref<net::CSNotifyLeagueSalaryConfig>& notify) { m_salaryConfig = notify; }
  void NotifyLeagueSkillData(const Ref<net::CSNotifyLeagueSkillData>& notify);
  void NotifyGridFightData(const Ref<net::CSNotifyGridFightData>& notify);
  void NotifyPvpDuelFightData(const Ref<net::CSNotifyPvpDuelFightData>& notify);
  void NotifyLeagueBossData(const Ref<net::CSNotifyLeagueBossData>& notify);
  void NotifyLeagueGlobaBossData(const Ref<net::CSNotifyGlobalLeagueBossData>& notify);
  void NotifyLeagueBossScroeCfg(const Ref<net::CSNotifyLeagueMemberRankCfg>& notify) { m_memberRanks = notify; }

 private:
  void ForgetLeague();
  void RefershMoney();
  int64_t SecondsSinceLeaving() const;
  bool CanPayFor(const ResDef::LeagueBuildConfig& donation) const;
  void TakeLeagueSkills(const Ref<net::LeagueSkillData>& skills);
  void OnSkillsChange();
  void AwaitBoss();

  Ref<net::CSNotifyRoleLeagueData> m_role;
  Ref<net::LeagueBaseData> m_base;
  Ref<net::LeagueMemberData> m_members;
  Ref<net::LeagueApplyData> m_applications;
  Ref<net::LeagueLogData> m_log;
  List<Ref<net::LeagueShowData>> m_leagueList;

  SkillLevels m_ownSkills, m_leagueSkills;
  RowList<ResDef::LeagueSkillUpLevelConfig> m_plantBonuses;
  bool m_areBonusesOld = true;

  Ref<net::LeagueDiscountStoreData> m_discounts;
  Ref<net::CSNotifyLeagueSalaryData> m_salary;
  Ref<net::CSNotifyLeagueSalaryConfig> m_salaryConfig;

  Ref<net::CSNotifyLeagueBossData> m_boss;
  Ref<net::LeagueBossData> m_globalBoss;
  Ref<net::CSNotifyLeagueMemberRankCfg> m_memberRanks;
  Handle<GameTimer> m_waiting;  // until the player may fight again: that counts as news
};
inline LeagueDataMgr& LeagueData() { return LeagueDataMgr::Instance(); }
