// What members do for their league: donations and tasks.
#include <algorithm>

#include "config/rows/league.h"
#include "config/rows/player_level.h"
#include "game/league/league_data_mgr.h"
#include "game/net/entries.h"
#include "game/player/actor_helper.h"
#include "game/tables/league_config_mgr.h"
#include "proto/league.h"
#include "proto/league_member.h"

using ResDef::LeagueBuildConfig;

// --- donations

int32_t LeagueDataMgr::DonationsLeft(const LeagueBuildConfig& donation) const {
  if (!LeagueTables().GetDonateCfgs(donation.BuildID)) return 0;
  int32_t count = 0;
  if (m_role) {
    const int32_t places = std::min(m_role->DailyBuildCnt, m_role->DailyBuildList.Max());  // any count may come
    for (const auto& today : Entries(m_role->DailyBuildList, places)) {
      if (today->BuildID == donation.BuildID) count = static_cast<int32_t>(today->BuildCnt);
    }
  }
  return std::max(donation.DailyFrequencyLimit - count, 0);
}
bool LeagueDataMgr::CheckHaveBuilded() const {
  if (!m_role) return false;
  const auto today = Entries(m_role->DailyBuildList, m_role->DailyBuildList.Max());
  return std::ranges::any_of(today, [](const auto& entry) { return entry->BuildCnt != 0; });
}
bool LeagueDataMgr::CanPayFor(const LeagueBuildConfig& donation) const {
  constexpr uint32_t kCurrency = 1;
  return donation.CostType == kCurrency ? ActorHelper::HasMoney(donation.CostCurrency, donation.CostCurrencyCnt)
                                        : ActorHelper::HasItems(donation.CostItemID, donation.CostItemCnt);
}
bool LeagueDataMgr::CheckBuildCurrencyEnough(const LeagueBuildConfig& donation) const {
  return LeagueTables().GetDonateCfgs(donation.BuildID) && CanPayFor(donation);
}

int32_t LeagueDataMgr::GetBuildProgress() const { return m_base ? m_base->BuildProgress : 0; }
bool LeagueDataMgr::CheckProgressHaveRecv(int32_t progress) const {
  return m_role && Entries(m_role->AwardBuildList, m_role->AwardBuildCnt).Contains(progress);
}
bool LeagueDataMgr::CheckProgressCanRecv(int32_t progress) const {
  return GetBuildProgress() >= progress && !CheckProgressHaveRecv(progress);
}
bool LeagueDataMgr::HaveLeagueBuildRed() const {
  if (!HaveOwnLeagueData()) return false;
  return std::ranges::any_of(
             LeagueTables().GetAllDonateRewardCfgs(),
             [this](const auto& box) { return CheckProgressCanRecv(static_cast<int32_t>(box->Progress)); }) ||
         std::ranges::any_of(LeagueTables().GetAllDonateCfgs(), [this](const auto& donation) {
           return DonationsLeft(*donation) > 0 && CanPayFor(*donation);
         });
}

// --- tasks

int32_t LeagueDataMgr::TaskActive() const { return m_role ? m_role->TaskActive : 0; }
bool LeagueDataMgr::CheckTaskActiveHasGet(int32_t liveness) const {
  return m_role && Entries(m_role->TaskActiveList, m_role->TaskActiveCnt).Contains(liveness);
}
bool LeagueDataMgr::CheckTaskActiveCanGet(int32_t liveness) const {
  return TaskActive() >= liveness && !CheckTaskActiveHasGet(liveness);
}
Ref<net::CSLeagueTaskEntry> LeagueDataMgr::GetTaskEntry(int32_t taskId) const {
  if (!m_role) return nullptr;
  for (const auto& task : Entries(m_role->TaskList, m_role->TaskCnt)) {
    if (task->TaskID == taskId) return task;
  }
  return nullptr;
}
bool LeagueDataMgr::CheckHasTaskCanGet() const {
  if (!m_role) return false;
  const auto tasks = Entries(m_role->TaskList, m_role->TaskCnt);
  return std::ranges::any_of(tasks,
                             [](const auto& task) { return task->CompleteTime > 0 && task->IsGetAward == 0; });
}
bool LeagueDataMgr::HaveLeagueTaskRed() const {
  return CheckHasTaskCanGet() ||
         (m_role && std::ranges::any_of(LeagueTables().GetLeagueTaskRewardConfigs(),
                                        [this](const auto& box) { return CheckTaskActiveCanGet(box->Liveness); }));
}
