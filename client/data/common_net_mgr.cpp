#include "client/data/common_net_mgr.h"

#include <algorithm>

#include "client/event/ICommUI.h"
#include "client/event/game_event.h"
#include "client/player/tips.h"
#include "net/client/game_client.h"
#include "net/client/proto_util.h"
#include "net/client/qex_util.h"
#include "proto/chapter_box.h"
#include "proto/chat.h"
#include "proto/command.h"
#include "proto/game_play.h"
#include "proto/item.h"
#include "proto/result.h"
#include "proto/role_data.h"

void CommonDataMgr::CommBootyNotifyMgr(const Ref<net::CSCommBootyNotifyMgrRecord>& res) {
  Ref<net::CSCommBootyNotifyMgrRecord> copy;
  if (!ProtoUtil::Copy(res, copy)) return;
  if (copy->IsAll == 1) m_commBootyNotifyDictionary.Clear();
  BootyList& list = m_commBootyNotifyDictionary[copy->ActivityType];
  for (uint32_t i = 0; i < copy->RecordCnt; ++i) list.push_back(copy->RecordList[i]);
  GameEvent::Get<ICommUI>().UpdateCommBootyNotifyMgr();
}

Ptr<const CommonDataMgr::BootyList> CommonDataMgr::GetCommBootyNotifyListByActivityType(int32_t activityType) {
  BootyList* list = m_commBootyNotifyDictionary.Find(static_cast<uint32_t>(activityType));
  if (!list) return nullptr;
  std::stable_sort(list->begin(), list->end(), [](auto& a, auto& b) { return a->Time > b->Time; });
  return list;
}

void CommonDataMgr::NewCommBootyNotifyMgr(const Ref<net::CSNotifySvrAwardHistoryData>& res) {
  Ref<net::CSNotifySvrAwardHistoryData> copy;
  if (!ProtoUtil::Copy(res, copy)) return;
  HistoryList& list = m_newCommBootyNotifyDictionary[copy->Type];
  list.clear();
  for (int32_t i = 0; i < copy->AwardHistoryCnt; ++i) list.push_back(copy->AwardHistoryList[i]);
  GameEvent::Get<ICommUI>().UpdateNewCommBootyNotifyMgr();
}

Ptr<const CommonDataMgr::HistoryList> CommonDataMgr::GetNewCommBootyNotifyListByActivityType(
    int32_t activityType) {
  return m_newCommBootyNotifyDictionary.Find(activityType);
}

void CommonDataMgr::NotifyNew2ChapterBoxData(const Ref<net::CSNotifyNew2ChapterBoxData>& res) {
  Ref<net::CSNotifyNew2ChapterBoxData> copy;
  if (!ProtoUtil::Copy(res, copy)) return;
  m_chapterBoxData = copy;
  GameEvent::Get<ICommUI>().NotifyNew2ChapterBoxData();
}

void CommonNetMgr::Init() {
  GameClient& client = GameClient::Instance();
  client.RegCmdHandle(2044, CSMsgDelegate::Of<&CommonNetMgr::OnCommBootyNotifyMgrRecord>(this));
  client.RegCmdHandle(4157, CSMsgDelegate::Of<&CommonNetMgr::NotifyNew2ChapterBoxData>(this));
  client.RegCmdHandle(18015, CSMsgDelegate::Of<&CommonNetMgr::NotifyAwardHistoryData>(this));
}

void CommonNetMgr::OnCommBootyNotifyMgrRecord(CSMsgResult result, Ref<net::CSPkg> msg) {
  if (QexUtil::CheckHaveError<net::CSCommBootyNotifyMgrRecord>(result, msg)) return;
  auto& notify = msg->Body->CommBootyNotifyMgrRecord;
  if (notify) CommonDataMgr::Instance().CommBootyNotifyMgr(notify);
}

void CommonNetMgr::NotifyNew2ChapterBoxData(CSMsgResult result, Ref<net::CSPkg> msg) {
  if (QexUtil::CheckHaveError<net::CSNotifyNew2ChapterBoxData>(result, msg)) return;
  auto& notify = msg->Body->NotifyNew2ChapterBoxData;
  if (notify) CommonDataMgr::Instance().NotifyNew2ChapterBoxData(notify);
}

void CommonNetMgr::NotifyAwardHistoryData(CSMsgResult result, Ref<net::CSPkg> msg) {
  if (QexUtil::CheckHaveError<net::CSNotifySvrAwardHistoryData>(result, msg)) return;
  auto& notify = msg->Body->NotifySvrAwardHistoryData;
  if (notify) CommonDataMgr::Instance().NewCommBootyNotifyMgr(notify);
}

void CommonNetMgr::SendGetFreeChallengeTicketReq(int32_t challengeID) {
  Ref<net::CSPkg> req = ProtoUtil::BuildCSMsg(6617);
  req->Body->GameDailyFreeTicketReq->ChallengeID = challengeID;
  GameClient::Instance().SendCSMsg(req, 6618, CSMsgDelegate::Of<&CommonNetMgr::OnFreeChallengeTicket>(this));
}

void CommonNetMgr::OnFreeChallengeTicket(CSMsgResult result, Ref<net::CSPkg> msg) {
  if (QexUtil::CheckHaveError<net::CSGameDailyFreeTicketRes>(result, msg)) return;
  const net::CSGameDailyFreeTicketRes& reply = *msg->Body->GameDailyFreeTicketRes;
  if (reply.Result->Ret != 0) return ShowTip(*reply.Result);
  Ref<net::CSBootyAwardList> rewards;
  if (reply.BootyList->AwardItemCnt > 0 && ProtoUtil::Copy(reply.BootyList, rewards)) {
    GameEvent::Get<ICommUI>().ShowGetRewardUI(rewards, false, false);
  }
}
