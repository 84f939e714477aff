// Duels: the player fights the line-ups of other players, also of other servers, for his place in the ranking of
// the season. The server proposes opponents, and reports fights in which others have attacked him.
#pragma once

#include "base/list.h"
#include "client/challenges/attempts.h"
#include "core/singleton/logic_sys.h"
#include "game/grid_plans/battle_fight_plan_data.h"

namespace ResDef {
struct ChallengeConfig;
}
namespace net {
struct CSNotifyPvpDuelData;
struct CSPVPBattleRecordEntry;
struct CSPVPDuelNotifyBattleRecordData;
struct CSPvpDuelMatchEntry;
struct CSPvpDuelNotifyMatchData;
}  // namespace net

class PvpChallengeDataMgr : public BaseLogicSys<PvpChallengeDataMgr> {
 public:
  using Opponent = Ref<net::CSPvpDuelMatchEntry>;
  using Report = Ref<net::CSPVPBattleRecordEntry>;

  PvpChallengeDataMgr();
  bool OnInit() override;
  void OnRoleLogout() override;
  void UpdatePvpDuelData(const Ref<net::CSNotifyPvpDuelData>& data);
  void UpdatePvpDuelNotifyMatchData(const Ref<net::CSPvpDuelNotifyMatchData>& data);
  void UpdatePvpDuelBattleRecordData(const Ref<net::CSPVPDuelNotifyBattleRecordData>& data);

  const Ref<BattleFightPlanData> FightPlanData;

  // Without a season all counts are 0.
  Attempts GetAttempts() const;
  int32_t SeasonStartTime() const;  // by the server's clock
  int32_t SeasonEndTime() const;
  int32_t TotalChallengeCnt() const;  // duels that he has fought in this season
  const List<Opponent>& PvpDuelMatchEntryList() const { return m_opponents; }
  const List<Report>& BattleRecordEntryList() const { return m_reports; }  // the newest first
  static Ptr<const ResDef::ChallengeConfig> PvpChallengeCfg();

  // The reward boxes for a number of duels (PvpDuelProgressConfig::Progress).
  bool CheckHasGetBoxAward(int32_t challengeCnt) const;
  bool CheckCanGetBoxAward(int32_t challengeCnt) const;
  bool CheckHasCanGetBoxAward() const;  // any box
  bool CheckPvpRedPoint() const { return CheckHasCanGetBoxAward() || GetAttempts().Left() > 0; }

  static bool IsPvpBattleTimeOut();  // whether the time of the running duel is up

 private:
  Ref<net::CSNotifyPvpDuelData> m_season;
  List<Opponent> m_opponents;
  List<Report> m_reports;
};
inline PvpChallengeDataMgr& PvpChallengeData() { return PvpChallengeDataMgr::Instance(); }
