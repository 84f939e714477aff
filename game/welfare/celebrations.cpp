/*
 * Keeps the celebration configs and activity pictures that the server sends and answers lookups on
 * them. Each notice replaces its whole table, so what a new one leaves out is gone. The two
 * celebration tables raise the same UI event, the picture list raises none. The current
 * celebration is found by matching the entries of ActivityDataMgr with the stored configs by
 * activity ID.
 */
#include "game/welfare/celebrations.h"

#include "config/rows/activity.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "proto/activity.h"
#include "proto/celebration_config.h"
#include "proto/login_activity.h"

using ResDef::ActivityType;

// The first description of an activity counts.
void Celebrations::UpdateQingDianActTypeConfig(const Ref<net::CSNotifyQingDianActTypeConfig>& notify) {
  m_qingDianActTypeCfgDic.Clear();
  for (const auto& celebration : Entries(notify->CfgList, notify->CfgCnt)) {
    m_qingDianActTypeCfgDic.Add(celebration->ActivityID, celebration);
  }
  GameEvent::Get<IWelfareUI>().OnUpdateQingDianCfg();
}
void Celebrations::UpdateQingDianActConfig(const Ref<net::CSNotifyQingDianActConfig>& notify) {
  m_qingDianActCfgDic.Clear();
  for (const auto& button : Entries(notify->CfgList, notify->CfgCnt)) {
    m_qingDianActCfgDic[button->Type].push_back(button);
  }
  GameEvent::Get<IWelfareUI>().OnUpdateQingDianCfg();
}

Ref<net::CSQingDianActTypeCfgEntry> Celebrations::GetNowQingDianActTypeCfg() const {
  constexpr ActivityType kCelebrated[] = {
      ActivityType::ACTIVITY_TYPE_FEST_TURNTABLE, ActivityType::ACTIVITY_TYPE_FESTIVAL_LOGIN,
      ActivityType::ACTIVITY_TYPE_FESTIVAL_ZHANLING, ActivityType::ACTIVITY_TYPE_FEST_RMB_CUMU_KJ};
  // The order of the array is the precedence: if both the turntable and the login activity have a
  // celebration, the turntable's is returned. An activity without one does not end the search.
  for (ActivityType type : kCelebrated) {
    const auto activity = ActivityDataMgr::Instance().GetActivityEntry(type);
    const auto celebration =
        activity ? m_qingDianActTypeCfgDic.Get(static_cast<uint32_t>(activity->ActivityID)) : nullptr;
    if (celebration) return celebration;
  }
  return nullptr;
}
const List<Ref<net::CSQingDianActCfgEntry>>& Celebrations::GetQingDianActCfgsByQingDianType(uint32_t type) const {
  // Static, because the method returns a reference and needs a list that outlives the call when
  // the type is unknown. A list that was found lives only until the next config notice clears the
  // table, so callers should not hold on to it.
  static const List<Ref<net::CSQingDianActCfgEntry>> kNone;
  const auto* buttons = m_qingDianActCfgDic.Find(type);
  return buttons ? *buttons : kNone;
}

void Celebrations::NotifyActResourceCfg(const Ref<net::CSNotifyActResourceCfg>& notify) {
  m_actResourceCfgEntryList = Entries(notify->ResList, notify->ResCnt);
}
List<Ref<net::CSActResourceCfgEntry>> Celebrations::GetActResourceCfgEntryList(ActivityType activity) const {
  List<Ref<net::CSActResourceCfgEntry>> pictures;
  for (const auto& entry : m_actResourceCfgEntryList) {
    if (entry->ActivityID == static_cast<int32_t>(activity)) pictures.push_back(entry);
  }
  return pictures;
}
