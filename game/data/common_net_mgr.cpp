#include "game/data/common_net_mgr.h"

#include <algorithm>

#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "proto/chapter_box.h"
#include "proto/chat.h"
#include "proto/game_play.h"
#include "proto/item.h"
#include "proto/role_data.h"

void CommonDataMgr::CommBootyNotifyMgr(const Ref<net::CSCommBootyNotifyMgrRecord>& res) {
  if (res->IsAll == 1) m_commBootyNotifyDictionary.Clear();
  BootyList& list = m_commBootyNotifyDictionary[res->ActivityType];
  for (const auto& entry : Entries(res->RecordList, res->RecordCnt)) list.push_back(entry);
  GameEvent::Get<ICommUI>().UpdateCommBootyNotifyMgr();
}

Ptr<const CommonDataMgr::BootyList> CommonDataMgr::GetCommBootyNotifyListByActivityType(int32_t activityType) {
  BootyList* list = m_commBootyNotifyDictionary.Find(static_cast<uint32_t>(activityType));
  if (!list) return nullptr;
  std::stable_sort(list->begin(), list->end(), [](auto& a, auto& b) { return a->Time > b->Time; });
  return list;
}

void CommonDataMgr::NewCommBootyNotifyMgr(const Ref<net::CSNotifySvrAwardHistoryData>& res) {
  HistoryList& list = m_newCommBootyNotifyDictionary[res->Type];
  list = Entries(res->AwardHistoryList, res->AwardHistoryCnt);
  GameEvent::Get<ICommUI>().UpdateNewCommBootyNotifyMgr();
}

Ptr<const CommonDataMgr::HistoryList> CommonDataMgr::GetNewCommBootyNotifyListByActivityType(
    int32_t activityType) {
  return m_newCommBootyNotifyDictionary.Find(activityType);
}

void CommonDataMgr::NotifyNew2ChapterBoxData(const Ref<net::CSNotifyNew2ChapterBoxData>& res) {
  m_chapterBoxData = res;
  GameEvent::Get<ICommUI>().NotifyNew2ChapterBoxData();
}

void CommonNetMgr::Init() {
  CommonDataMgr& data = CommonDataMgr::Instance();
  RegCmdHandle<&CommonDataMgr::CommBootyNotifyMgr>(&data);
  RegCmdHandle<&CommonDataMgr::NotifyNew2ChapterBoxData>(&data);
  RegCmdHandle<&CommonDataMgr::NewCommBootyNotifyMgr>(&data);
}

void CommonNetMgr::SendGetFreeChallengeTicketReq(int32_t challengeID) {
  Request<net::CSGameDailyFreeTicketReq> request;
  request->ChallengeID = challengeID;
  request.Claim<net::CSGameDailyFreeTicketRes>();
}
