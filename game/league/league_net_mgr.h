// The league's requests. What changes is told by notices afterwards (LeagueDataMgr).
#pragma once

#include <functional>
#include <string>

#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
enum class LEAGUE_POS : int32_t;
struct CSLeagueChangeInfoReq;
struct CSLeagueRecvWeekSalaryRes;
}  // namespace net

class LeagueNetMgr : public DataCenterModule<LeagueNetMgr> {
 public:
  void Init() override;

  // --- Without a league
  void RefreshLeagueListReq();
  void SearchLeagueReq(const std::string& name);
  void GetLeagueDataReq(uint64_t leagueID);  // ILeagueUI.OnGetLeagueDataRes brings all about it
  void CreateLeagueReq(const std::string& name);
  void LeagueApplyReq(uint64_t leagueID);
  void LeagueCancleApplyReq(uint64_t leagueID);
  void LeagueRandEnterReq();

  // --- Leading a league
  void LeagueRenameReq(const std::string& name);
  void LeagueChangeNoticeReq(const std::string& notice);
  void LeagueChangeInfoReq(int32_t level, uint8_t checkType);  // who may join; 0: without being asked
  void LeagueChangeFlagTotemInfoReq(int32_t flag, int32_t totem);
  void LeagueApplyProcReq(uint64_t roleID, bool isAccepted);
  void LeagueApplyAllReq(bool areAccepted);
  void LeagueAppointReq(uint64_t roleID, net::LEAGUE_POS pos);
  void LeagueKickReq(uint64_t roleID);
  void LeagueLeaderTransferReq(uint64_t roleID);
  void LeagueLeaveReq();
  void DissolveLeagueReq();

  // --- Being in a league
  void LeagueBuildReq(uint32_t buildID);
  void LeagueBuildRewardReq(uint32_t progress);
  void LeagueTaskAwardReq(int32_t taskID);  // 0: all
  void LeagueTaskActiveAwardReq();          // all boxes that are reached
  void LeagueSkillLvUpReq(uint32_t skillID);
  void HandleLeagueDiscountStoreDiscountReq();
  void HandleLeagueDiscountStoreBuyReq();
  void LeagueSalaryGetRewardReq(int32_t type);
  void LeagueSalaryPmdRecordReq(int32_t lookTime);
  void LeagueBossGetBoxRewardReq(int32_t score);

  // --- Rankings: of leagues (LeagueShowRankUI), and of members (LeagueLeagueRankChange)
  // The player waits for them, unless `isQuiet` is set.
  void GetLeagueRankReq(int32_t rankID, bool isQuiet = false);
  void LeagueSalaryRankReq(int32_t type, bool isQuiet = false);

 private:
  void OnSalary(const Ref<net::CSLeagueRecvWeekSalaryRes>& reply);
  void SendInfo(const std::function<void(net::CSLeagueChangeInfoReq&)>& change);
};
