#include "game/farm/farm_logs.h"

#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/save/save_records.h"
#include "proto/farm_notify.h"
#include "proto/farm_state.h"

namespace {
template <class T>
void SortNewestFirst(List<Ref<T>>& logs) {
  std::ranges::stable_sort(logs, std::greater(), [](const Ref<T>& log) { return log->EventTime; });
}

// Whether the newest one is another one than that which the player has seen last on this device.
template <class T>
bool HasNews(const List<Ref<T>>& logs, int64_t HomeFarmSaveData::*lastTime) {
  const HomeFarmSaveData& seen = Saved<HomeFarmSaveData>();
  return !logs.empty() && logs.front()->EventTime != seen.*lastTime;
}
// Not before he looks: else a game that ends first would keep the news from him.
template <class T>
void KeepSeen(const List<Ref<T>>& logs, int64_t HomeFarmSaveData::*lastTime) {
  if (!HasNews(logs, lastTime)) return;
  HomeFarmSaveData& seen = Saved<HomeFarmSaveData>();
  seen.*lastTime = logs.front()->EventTime;
  seen.Save();
}
}  // namespace

void FarmLogs::UpdateOperRecords(const net::CSFarmDataNotify& notify) {
  if (notify.IsTotal == 1) m_operRecordList.clear();
  if (notify.HaveOperRecordData != 1) return;
  const auto& news = *notify.OperRecordData;
  for (const auto& record : Entries(news.OperRecordList, news.OperRecordCnt)) m_operRecordList.push_back(record);
  SortNewestFirst(m_operRecordList);
  if (news.OperRecordCnt != 0 && HasNews(m_operRecordList, &HomeFarmSaveData::HelpLogLastEventTime)) {
    m_isShowHelpLogRedPoint = true;
  }
  GameEvent::Get<IHomeUI>().OnHomeLogDataChange();
}
void FarmLogs::UpdateSelfLogData(const Ref<net::CSFarmSelfLogNotify>& notify) {
  m_farmSelfLogList = Entries(notify->LogList, notify->LogCnt);
  GameEvent::Get<IHomeUI>().OnHomeLogDataChange();
}
void FarmLogs::UpdateStealData(const Ref<net::CSFarmStealLogNotify>& notify) {
  m_farmStealLogList = Entries(notify->LogList, notify->LogCnt);
  SortNewestFirst(m_farmStealLogList);
  if (HasNews(m_farmStealLogList, &HomeFarmSaveData::StealLogLastEventTime)) m_isShowStealLogRedPoint = true;
  GameEvent::Get<IHomeUI>().OnHomeLogDataChange();
}

void FarmLogs::CloseHelpLogRedPoint() {
  KeepSeen(m_operRecordList, &HomeFarmSaveData::HelpLogLastEventTime);
  m_isShowHelpLogRedPoint = false;
  GameEvent::Get<IHomeUI>().OnHomeLogDataChange();
}
void FarmLogs::CloseStealLogRedPoint() {
  KeepSeen(m_farmStealLogList, &HomeFarmSaveData::StealLogLastEventTime);
  m_isShowStealLogRedPoint = false;
  GameEvent::Get<IHomeUI>().OnHomeLogDataChange();
}

void FarmLogs::ForgetLogs() { *this = {}; }
