/*
 * Holds the latest timed luck state that the server has pushed, and tells listeners when it has
 * changed. The net module's handlers pass each message straight to the data manager, which stores
 * it first and raises the event last, so a listener can read the new values at once. Nothing is
 * asked from the server here.
 */
#include "features/events/timed_luck/time_luck_data_mgr.h"

#include "core/singleton/game_parts.h"
#include "game/event/IDiyTreasuryUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "proto/time_luck.h"

// The next player must not see the state of the last one. No event is raised, so an open view
// would not redraw by this.
void TimeLuckDataMgr::OnRoleLogout() {
  Config = nullptr;
  Selected.Clear();
  Progress.Clear();
  Winners.clear();
  LastFreeTime = LuckValue = AllLotteryCnt = 0;
  IsFirstOpen = false;
}
void TimeLuckDataMgr::UpdateTimeLuckActCfg(const Ref<net::CSNotifyTimeLuckActCfg>& cfg) {
  Config = cfg;
  GameEvent::Get<IDiyTreasuryUI>().RefreshTimeLuckDataInfo();
}
void TimeLuckDataMgr::UpdateTimeLuckActData(const Ref<net::CSNotifyTimeLuckActData>& data) {
  // These four values are taken from every message, a partial one too; only the slots and steps
  // below are merged.
  LastFreeTime = data->LastFreeTime;
  LuckValue = data->LuckValue;
  AllLotteryCnt = data->AllLotteryCnt;
  IsFirstOpen = data->IsClick == 0;
  // Without this flag the old entries stay and those in the message overwrite theirs by key: slots
  // 1 and 2 followed by a partial message with slot 2 leave slot 1 as it was.
  if (data->IsTotal == 1) {
    Selected.Clear();
    Progress.Clear();
  }
  for (const auto& slot : Entries(data->BaseDataList, data->BaseDataCnt)) Selected[slot->GridID] = slot;
  for (const auto& step : Entries(data->ProgressAwardDataList, data->ProgressAwardDataCnt))
    Progress[step->LotteryCnt] = step;
  GameEvent::Get<IDiyTreasuryUI>().RefreshTimeLuckDataInfo();
}
void TimeLuckDataMgr::UpdateTimeLuckActGlobalData(const Ref<net::CSNotifyGlobalTimeLuckActData>& winners) {
  // The list is replaced as a whole, never added to.
  Winners = Entries(winners->GlobalDataList, winners->GlobalDataCnt);
  GameEvent::Get<IDiyTreasuryUI>().RefreshTimeLuckGlobalDataInfo();
}

void TimeLuckNetMgr::Init() {
  RegCmdHandle<&TimeLuckNetMgr::NotifytTimeLuckActCfg>(this);
  RegCmdHandle<&TimeLuckNetMgr::NotifytTimeLuckActData>(this);
  RegCmdHandle<&TimeLuckNetMgr::NotifytTimeLuckActGlobalData>(this);
}
void TimeLuckNetMgr::NotifytTimeLuckActCfg(const Ref<net::CSNotifyTimeLuckActCfg>& notify) {
  TimeLuckDataMgr::Instance().UpdateTimeLuckActCfg(notify);
}
void TimeLuckNetMgr::NotifytTimeLuckActData(const Ref<net::CSNotifyTimeLuckActData>& notify) {
  TimeLuckDataMgr::Instance().UpdateTimeLuckActData(notify);
}
void TimeLuckNetMgr::NotifytTimeLuckActGlobalData(const Ref<net::CSNotifyGlobalTimeLuckActData>& notify) {
  TimeLuckDataMgr::Instance().UpdateTimeLuckActGlobalData(notify);
}

void InGame_timed_luck() {
  AddSystem<TimeLuckDataMgr>();
  AddModule<TimeLuckNetMgr>();
}
