#include "game/data/activity_data_mgr.h"

#include "base/number.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/entries.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "proto/activity.h"

namespace {
uint32_t Now() { return static_cast<uint32_t>(TimeUtil::GetServerSeconds()); }

// An activity without a start is always open.
bool IsOpen(const net::CSActivityOpenEntry& entry, uint32_t lastSecond) {
  return entry.OpenTime == 0 || (entry.OpenTime <= Now() && Now() <= lastSecond);
}
}  // namespace

void ActivityDataMgr::OnActivityOpenConfig(const Ref<net::CSNotifyActivityOpenConfig>& notify) {
  m_listOpenActivityList = Entries(notify->ActivityList, notify->ActivityCount);
  TellWhatIsOpen();
}

void ActivityDataMgr::OnRoleLogout() {
  m_listOpenActivityList.clear();
  m_nextChange = kNever;
}

void ActivityDataMgr::OnUpdate() {
  if (Now() >= m_nextChange) TellWhatIsOpen();
}

uint32_t ActivityDataMgr::NextChange() const {
  uint32_t next = kNever;
  for (const OpenEntry& entry : m_listOpenActivityList) {
    // The last second still counts.
    for (uint32_t change : {entry->OpenTime, entry->EndTime + 1, entry->EndTime + entry->DelayTime + 1}) {
      if (change > Now()) next = std::min(next, change);
    }
  }
  return next;
}

void ActivityDataMgr::TellWhatIsOpen() {
  m_nextChange = NextChange();
  bool isSpring = IsActivtyOpen(ActivityType::ACTIVITY_TYPE_SPRING);
  CurOpenActivityFestival = isSpring ? ActivityType::ACTIVITY_TYPE_SPRING : ActivityType::ACTIVITY_TYPE_MAX;
  GameEvent::Get<ICommUI>().OnActivityOpenChg();
}

void ActivityDataMgr::OnActivityEntryConfig(const Ref<net::CSNotifyActivityEntryConfig>& notify) {
  for (const auto& entry : Entries(notify->ActivityList, notify->ActivityCount)) {
    m_listOpenActivityEntryCfgs.push_back(entry);
  }
  GameEvent::Get<ICommUI>().OnActivityOpenCfg();
}

ActivityDataMgr::OpenEntry ActivityDataMgr::First(ActivityType type) const {
  for (const OpenEntry& entry : m_listOpenActivityList) {
    if (entry->ActivityType == ToInt(type)) return entry;
  }
  return nullptr;
}

bool ActivityDataMgr::IsActivtyOpen(ActivityType type) const {
  OpenEntry entry = First(type);
  return entry && IsOpen(*entry, entry->EndTime);
}

bool ActivityDataMgr::IsActivtyOpenAndDelay(ActivityType type) const {
  OpenEntry entry = First(type);
  return entry && IsOpen(*entry, entry->EndTime + entry->DelayTime);
}

bool ActivityDataMgr::IsOpenUntil(ActivityType type, uint32_t time) const {
  OpenEntry entry = First(type);
  return IsActivtyOpen(type) && (entry->OpenTime == 0 || time <= entry->EndTime);
}

ActivityDataMgr::OpenEntry ActivityDataMgr::GetActivityEntry(ActivityType type) const {
  for (const OpenEntry& entry : m_listOpenActivityList) {
    if (entry->ActivityType == ToInt(type) && IsOpen(*entry, entry->EndTime)) return entry;
  }
  return nullptr;
}

ActivityDataMgr::OpenEntry ActivityDataMgr::GetDelayActivityEntry(ActivityType type) const {
  for (const OpenEntry& entry : m_listOpenActivityList) {
    if (entry->ActivityType == ToInt(type) && entry->EndTime < Now() && entry->DelayTime != 0) return entry;
  }
  return nullptr;
}

Ref<net::CSActivityEntryCfgEntry> ActivityDataMgr::GetActivityCfgEntry(uint32_t activityId) const {
  for (const auto& entry : m_listOpenActivityEntryCfgs) {
    if (entry->ActivityID == activityId) return entry;
  }
  return nullptr;
}

static bool TellUnless(bool isOpen) {
  if (!isOpen) ShowTip(texts::kActivityIsOver);
  return !isOpen;
}
bool TellIfOver(ResDef::ActivityType activity) {
  return TellUnless(ActivityDataMgr::Instance().IsActivtyOpen(activity));
}
bool TellIfClosed(ResDef::ActivityType activity, bool isTold) {
  constexpr int32_t kNotYet = 20010165;
  if (isTold) return TellIfOver(activity);
  ShowTip(kNotYet);
  return true;
}
bool TellIfGone(ResDef::ActivityType activity) {
  return TellUnless(ActivityDataMgr::Instance().IsActivtyOpenAndDelay(activity));
}

bool IsOffered(ResDef::FuncType function, ResDef::ActivityType activity) {
  return FuncOpenMgr::Instance().CheckFuncOpen(function) && ActivityDataMgr::Instance().IsActivtyOpen(activity);
}
