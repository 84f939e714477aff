#include "game/missions/mission_data_mgr.h"

#include <algorithm>
#include <map>
#include <tuple>

#include "config/rows/achievement.h"
#include "config/rows/function.h"
#include "config/rows/mission.h"
#include "config/tables/res_dictionary.h"
#include "game/event/IMissionUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_farm_land_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "proto/item.h"
#include "proto/mission.h"

namespace {
constexpr uint32_t kOfFarm = 1;  // AchieveType

const RowList<ResDef::AchieveBaseConfig>& AchieveBaseConfigs() {
  static ResDictionary<uint32_t, ResDef::AchieveBaseConfig> table{&ResDef::AchieveBaseConfig::ID};
  return table.RawList();
}

template <class Entry>
bool CanClaim(const Entry& entry) {
  return entry.CompleteTime != 0 && entry.HaveDrawn == 0;
}
template <class Entry>
auto Place(const Entry& entry, uint32_t id) {
  return std::tuple(entry.HaveDrawn != 0, entry.CompleteTime == 0, id);
}
}  // namespace

bool MissionAchieveInfo::HaveDrawn() const { return AchieveEntry->HaveDrawn != 0; }
bool MissionAchieveInfo::IsDone() const { return CanClaim(*AchieveEntry); }

Ptr<const ResDef::MissionConfig> MissionDataMgr::GetDailyMissionCfg(uint32_t missionID) {
  static ResDictionary<uint32_t, ResDef::MissionConfig> table{&ResDef::MissionConfig::MissionID};
  return table.TryGetValue(missionID);
}

void MissionDataMgr::OnRoleLogout() {
  m_dailyMissionList.clear();
  m_dailyMissionActiceDegree = 0;
  m_dailyMissionActiveBoxList.clear();
  m_achieveEntries.Clear();
  for (Achievements& shown : m_shown) shown.clear();
}

// --- the missions of the day

Ref<net::CSDailyMissionEntry> MissionDataMgr::GetDailyMissionEntry(uint32_t missionID) const {
  for (const auto& mission : m_dailyMissionList) {
    if (mission->MissionID == missionID) return mission;
  }
  return nullptr;
}

void MissionDataMgr::UpdateMissionData(const net::CSDailyMissionNotify& notify) {
  if (notify.FullList == 1) m_dailyMissionList.clear();
  for (const auto& mission : Entries(notify.DailyMissionList, notify.DailyMissionCnt)) {
    std::erase(m_dailyMissionList, GetDailyMissionEntry(mission->MissionID));
    m_dailyMissionList.push_back(mission);
  }
  std::ranges::sort(m_dailyMissionList, {},
                    [](const auto& mission) { return Place(*mission, mission->MissionID); });
  GameEvent::Get<IMissionUI>().RefreshDailyPage();
}

void MissionDataMgr::UpdateMissionActiveData(const net::CSDailyMissionActiveDataNotify& notify) {
  m_dailyMissionActiceDegree = notify.ActiveDegree;
  m_dailyMissionActiveBoxList = Entries(notify.ActiveAwardList, notify.ActiveAwardNum);
  GameEvent::Get<IMissionUI>().RefreshDailyPage();
}

// --- achievements

// Achievements that a full list leaves out haven't been begun.
void MissionDataMgr::UpdateAchievements(const net::CSAchieveNotifyRes& notify) {
  bool isFull = notify.FullList == 1;
  if (!isFull && notify.AchieveCnt == 0) return;
  if (isFull) {
    for (Ptr<const ResDef::AchieveBaseConfig> row : AchieveBaseConfigs()) {
      m_achieveEntries[row->ID] = MakeRef<net::CSAchieveEntry>();
    }
  }
  for (const auto& entry : Entries(notify.ArrAchieve, notify.AchieveCnt)) {
    m_achieveEntries[entry->AchieveID] = entry;
  }
  RefreshAchieve();
}

void MissionDataMgr::RefreshAchieve() {
  std::map<std::pair<uint8_t, uint8_t>, Ref<MissionAchieveInfo>> chains;
  for (Ptr<const ResDef::AchieveBaseConfig> row : AchieveBaseConfigs()) {
    Ref<net::CSAchieveEntry> entry = m_achieveEntries.Get(row->ID);
    bool isKnown = !EnumName(static_cast<ResDef::ResAchieveClassType>(row->Classify)).empty();
    if (!entry || !isKnown) continue;
    Ref<MissionAchieveInfo>& shown = chains[{row->Classify, row->ClassifySubType}];
    if (shown && !shown->HaveDrawn()) continue;
    shown = MakeRef<MissionAchieveInfo>();
    shown->m_baseConfig = row;
    shown->AchieveEntry = entry;
  }
  for (Achievements& shown : m_shown) shown.clear();
  for (const auto& [chain, info] : chains) m_shown[info->m_baseConfig->AchieveType == kOfFarm].push_back(info);
  for (Achievements& shown : m_shown) {
    std::ranges::sort(shown, {},
                      [](const auto& info) { return Place(*info->AchieveEntry, info->m_baseConfig->ID); });
  }
  GameEvent::Get<IMissionUI>().RefreshAchievePage();
}

// --- what can be claimed. It stands first in each list.

static bool CanClaimFirst(const MissionDataMgr::Achievements& list) { return !list.empty() && list[0]->IsDone(); }

bool MissionDataMgr::IsQuickGetDailyAward() const {
  return !m_dailyMissionList.empty() && CanClaim(*m_dailyMissionList[0]);
}
bool MissionDataMgr::IsQuickGetAchieveAward() const {
  return CanClaimFirst(m_shown[0]) || CanClaimFirst(m_shown[1]);
}

bool MissionDataMgr::CheckDailyMissionRedPoint() const {
  return IsQuickGetDailyAward() ||
         std::ranges::any_of(m_dailyMissionActiveBoxList, [](const auto& box) { return CanClaim(*box); });
}

static bool IsFuncOpen() {
  return FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_TASK_ACHIEVE);
}
bool MissionDataMgr::CheckAchieveRedPoint() const { return IsFuncOpen() && CanClaimFirst(m_shown[0]); }
bool MissionDataMgr::CheckAllMissionRed() const {
  return IsFuncOpen() && (CheckDailyMissionRedPoint() || CheckAchieveRedPoint());
}

// --- the server

void MissionNetMgr::Init() {
  RegCmdHandle<&MissionDataMgr::UpdateMissionData, &MissionDataMgr::UpdateMissionActiveData,
               &MissionDataMgr::UpdateAchievements>(&MissionData());
}

void MissionNetMgr::RequestDailyMissionAward(uint32_t missionID) {
  Request<net::CSDrawnDailyMissionAwardReq> request;
  request->MissionID = missionID;
  request.Claim<net::CSDrawnDailyMissionAwardRes>();
}
void MissionNetMgr::RequestDailyMissionActiveAward(uint32_t activeDegree) {
  Request<net::CSDrawnDailyActiveAwardReq> request;
  request->ActiveDegree = activeDegree;
  request.Claim<net::CSDrawnDailyActiveAwardRes>(true);  // it also gives experience
}
void MissionNetMgr::RequestDailyAllAward() {
  Request<net::CSDailyMissionAllAwardReq>().Claim<net::CSDailyMissionAllAwardRes>();
}
void MissionNetMgr::RequestDrawnAchieveAward(uint32_t id) {
  Request<net::CSDrawnAchieveAwardReq> request;
  request->AchieveID = id;
  request.Claim<net::CSDrawnAchieveAwardRes>();
}
void MissionNetMgr::RequestAchieveAllAward() {
  // Achievements of the farm also make the farm grow.
  Request<net::CSAchieveAllAwardReq>().Send<net::CSAchieveAllAwardRes>(
      this, [](const auto& reply) { ShowFarmRewards(reply->BootyList); });
}
