// The activities that the server has switched on, and how their entrances look.
#pragma once

#include "base/list.h"
#include "base/ref.h"
#include "config/rows/activity.h"
#include "core/singleton/singleton.h"

namespace ResDef {
enum class FuncType : int32_t;
}
namespace net {
struct CSActivityEntryCfgEntry;
struct CSActivityOpenEntry;
struct CSNotifyActivityEntryConfig;
struct CSNotifyActivityOpenConfig;
}  // namespace net

class ActivityDataMgr : public Singleton<ActivityDataMgr> {
 public:
  using ActivityType = ResDef::ActivityType;
  using OpenEntry = Ref<net::CSActivityOpenEntry>;

  void OnActivityOpenConfig(const Ref<net::CSNotifyActivityOpenConfig>& notify);
  void OnActivityEntryConfig(const Ref<net::CSNotifyActivityEntryConfig>& notify);
  void OnRoleLogout();
  // Tells of the activities that begin or end by the clock.
  void OnUpdate();

  // Only the first activity of a type counts for these three.
  bool IsActivtyOpen(ActivityType type) const;
  bool IsActivtyOpenAndDelay(ActivityType type) const;
  // Open now, and still at that time (server seconds).
  bool IsOpenUntil(ActivityType type, uint32_t time) const;
  // The first activity of that type that is open now, or none.
  OpenEntry GetActivityEntry(ActivityType type) const;
  // Whether an activity of that type has ended but may still be seen.
  bool IsActivityDelayDisappear(ActivityType type) const { return static_cast<bool>(GetDelayActivityEntry(type)); }
  OpenEntry GetDelayActivityEntry(ActivityType type) const;
  // None for an unknown one. The first description of an activity counts.
  Ref<net::CSActivityEntryCfgEntry> GetActivityCfgEntry(uint32_t activityId) const;

  // ACTIVITY_TYPE_MAX: no festival.
  ActivityType CurOpenActivityFestival{};

 private:
  static constexpr uint32_t kNever = ~0u;
  void TellWhatIsOpen();
  OpenEntry First(ActivityType type) const;
  uint32_t NextChange() const;

  List<OpenEntry> m_listOpenActivityList;
  uint32_t m_nextChange = kNever;  // in server seconds
  List<Ref<net::CSActivityEntryCfgEntry>> m_listOpenActivityEntryCfgs;
};

// The function is open for the player, and the activity is on.
bool IsOffered(ResDef::FuncType function, ResDef::ActivityType activity);
// Asked before the player pays: a window may stay open longer than its activity. True if it is over; he reads so.
bool TellIfOver(ResDef::ActivityType activity);
// The same for pages whose contents the server may not have told yet: then he reads that they aren't there yet.
bool TellIfClosed(ResDef::ActivityType activity, bool isTold);
// The same for what may go on a while after the activity, such as its shop: as long as it is seen.
bool TellIfGone(ResDef::ActivityType activity);
