/*
 * Keeps what the server tells of a co-branded event: its themes and entries, and the player's
 * progress in its pass, charges and tasks. Init binds a handler to each message; a handler stores
 * the data first and then raises an event, so that windows which listen read the new state. A
 * message replaces what was stored before instead of adding to it. Which theme counts is decided
 * on each call, by the activities that are open.
 */
#include "features/events/celebrations/cobrand_data_mgr.h"

#include "config/rows/activity.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICobrandActUI.h"
#include "game/event/ILuckyLeiChongUI.h"
#include "game/event/IUpPoolUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "proto/activity.h"
#include "proto/battle_pass.h"
#include "proto/co_brand.h"
#include "proto/cumulative.h"
#include "proto/god_gift.h"

using ResDef::ActivityType;

// Only the player's own progress goes. Themes and entries stay, as they tell of the event and not
// of the player.
void CobrandDataMgr::OnRoleLogout() {
  CobrandZhanLingData.Clear();
  CobrandCumuMoneyNum = 0;
  CobrandCumuKJActData.clear();
  CobrandTaskList.clear();
}

// --- how it looks

void CobrandDataMgr::UpdateCobrandActTypeConfig(const Ref<net::CSNotifyCobrandActTypeConfig>& notify) {
  m_themes.Clear();
  for (const auto& theme : Entries(notify->CfgList, notify->CfgCnt)) m_themes.Add(theme->ActivityID, theme);
  GameEvent::Get<ICobrandActUI>().OnUpdateCobrandCfg();
}
void CobrandDataMgr::UpdateCobrandActConfig(const Ref<net::CSNotifyCobrandActIconConfig>& notify) {
  m_entries.Clear();
  // Entries are grouped by kind and keep the server's order within it.
  for (const auto& entry : Entries(notify->CfgList, notify->CfgCnt)) m_entries[entry->Type].push_back(entry);
  GameEvent::Get<ICobrandActUI>().OnUpdateCobrandCfg();
}
// The order of the types is the order of preference. An open activity without a theme doesn't end
// the search: with sign-in open but no theme told for it, the pass is tried next, then the
// charges. Null means that nothing is on.
Ref<net::CSCobrandActTypeCfgEntry> CobrandDataMgr::GetNowCobrandActTypeCfg() const {
  for (ActivityType type :
       {ActivityType::ACTIVITY_TYPE_CO_BRAND_LOGIN, ActivityType::ACTIVITY_TYPE_CO_BRAND_ZHANLING,
        ActivityType::ACTIVITY_TYPE_CO_BRAND_CUMU_KJ}) {
    if (!ActivityDataMgr::Instance().IsActivtyOpenAndDelay(type)) continue;
    const auto activity = ActivityDataMgr::Instance().GetActivityEntry(type);
    // Themes are kept by the activity's id, not its type, hence the way through its entry.
    const auto theme = activity ? m_themes.Get(static_cast<uint32_t>(activity->ActivityID)) : nullptr;
    if (theme) return theme;
  }
  return nullptr;
}

// --- what is kept of the event's activities

void CobrandDataMgr::UpdateCobrandZhangLingData(const Ref<net::CSNotifyZhanLingData>& notify) {
  constexpr auto kPass = ActivityType::ACTIVITY_TYPE_CO_BRAND_ZHANLING;
  // Passes of other activities come with the same message and must not overwrite this one.
  if (static_cast<ActivityType>(notify->ActivityType) != kPass) return;
  CobrandZhanLingData.OnNotifyZhanLingData(notify);
  GameEvent::Get<IWelfareUI>().UpdateTiLiZhanLingData(kPass);
}
// The message may tell of the charges of other activities, too; the event keeps all of it.
void CobrandDataMgr::UpdateCobrandCumuKJActData(const Ref<net::CSNotifyNewCumuKJData>& notify) {
  CobrandCumuKJActData = Entries(notify->RecordList, notify->RecordCnt);
  CobrandCumuMoneyNum = notify->CumuMoneyNum;
  GameEvent::Get<ILuckyLeiChongUI>().OnUpdateData();
}
void CobrandDataMgr::UpdateCobrandTaskStandardData(const Ref<net::CSNotifyTaskStandardData>& notify) {
  constexpr auto kTasks = ActivityType::ACTIVITY_TYPE_CO_BRAND_MISSION;
  // As with the pass, tasks of other activities are left alone.
  if (static_cast<ActivityType>(notify->ActivityType) != kTasks) return;
  CobrandTaskList = Entries(notify->TaskList, notify->TaskCnt);
  GameEvent::Get<IUpPoolUI>().UpdateUpToParTaskData();
}

// This has to run before the first message comes, or the handlers miss it. No command is named
// here: which message a handler gets follows from its parameter.
void CobrandNetMgr::Init() {
  CobrandDataMgr* data = &CobrandDataMgr::Instance();
  RegCmdHandle<&CobrandDataMgr::UpdateCobrandActTypeConfig>(data);
  RegCmdHandle<&CobrandDataMgr::UpdateCobrandActConfig>(data);
  RegCmdHandle<&CobrandDataMgr::UpdateCobrandZhangLingData>(data);
  RegCmdHandle<&CobrandDataMgr::UpdateCobrandCumuKJActData>(data);
  RegCmdHandle<&CobrandDataMgr::UpdateCobrandTaskStandardData>(data);
}
