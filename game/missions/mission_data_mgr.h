// The missions of the day with the boxes that their points open, and the achievements of the game and of the farm.
// Whoever shows them hears IMissionUI.RefreshDailyPage and RefreshAchievePage.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace ResDef {
struct AchieveBaseConfig;
struct MissionConfig;
}  // namespace ResDef
namespace net {
struct CSAchieveEntry;
struct CSAchieveNotifyRes;
struct CSDailyMissionActiveDataNotify;
struct CSDailyMissionActiveEntry;
struct CSDailyMissionEntry;
struct CSDailyMissionNotify;
}  // namespace net

enum class MissionTabType : int32_t { DailyMission, Achievement };  // of the window

// One achievement: its row, and how far the player has come. Without progress before the server tells it.
struct MissionAchieveInfo : RefCounted {
  bool HaveDrawn() const;
  bool IsDone() const;  // it can be claimed
  Ptr<const ResDef::AchieveBaseConfig> m_baseConfig;
  Ref<net::CSAchieveEntry> AchieveEntry;
};

class MissionDataMgr : public DataCenterModule<MissionDataMgr> {
 public:
  using Missions = List<Ref<net::CSDailyMissionEntry>>;
  using Boxes = List<Ref<net::CSDailyMissionActiveEntry>>;
  using Achievements = List<Ref<MissionAchieveInfo>>;

  void OnRoleLogout() override;

  static Ptr<const ResDef::MissionConfig> GetDailyMissionCfg(uint32_t missionID);

  // What can be claimed comes first, what is claimed last.
  const Missions& GetDailyMissionList() const { return m_dailyMissionList; }
  Ref<net::CSDailyMissionEntry> GetDailyMissionEntry(uint32_t missionID) const;
  const Boxes& GetDailyMissionActiveDegreeList() const { return m_dailyMissionActiveBoxList; }
  uint32_t DailyMissionActiveDegree() const { return m_dailyMissionActiceDegree; }
  // In the same order, and of each chain only the first one that isn't claimed, or the last.
  const Achievements& GetShowAchieveList(bool isShowHomeAchieve) const { return m_shown[isShowHomeAchieve]; }

  bool IsQuickGetDailyAward() const;    // some mission can be claimed
  bool IsQuickGetAchieveAward() const;  // some achievement, those of the farm included
  bool CheckDailyMissionRedPoint() const;
  bool CheckAchieveRedPoint() const;
  bool CheckAllMissionRed() const;

  void UpdateMissionData(const net::CSDailyMissionNotify& notify);
  void UpdateMissionActiveData(const net::CSDailyMissionActiveDataNotify& notify);
  void UpdateAchievements(const net::CSAchieveNotifyRes& notify);

 private:
  void RefreshAchieve();

  Missions m_dailyMissionList;
  uint32_t m_dailyMissionActiceDegree = 0;
  Boxes m_dailyMissionActiveBoxList;
  Dict<uint32_t, Ref<net::CSAchieveEntry>> m_achieveEntries;
  Achievements m_shown[2];  // of the game, of the farm
};
inline MissionDataMgr& MissionData() { return MissionDataMgr::Instance(); }

class MissionNetMgr : public DataCenterModule<MissionNetMgr> {
 public:
  void Init() override;
  void RequestDailyMissionAward(uint32_t missionID);
  void RequestDailyMissionActiveAward(uint32_t activeDegree);
  void RequestDailyAllAward();
  void RequestDrawnAchieveAward(uint32_t id);
  void RequestAchieveAllAward();
};
