// Who won what: the lists that draw windows and turntables show. The chapter boxes and the free challenge tickets
// come the same way.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSCommBootyNotifyMgrRecord;
struct CSCommBootyNotifyMgrRecordEntry;
struct CSNotifyNew2ChapterBoxData;
struct CSNotifySvrAwardHistoryData;
struct CSSvrAwardHistoryEntry;
}  // namespace net

class CommonDataMgr : public DataCenterModule<CommonDataMgr> {
 public:
  using BootyList = List<Ref<net::CSCommBootyNotifyMgrRecordEntry>>;
  using HistoryList = List<Ref<net::CSSvrAwardHistoryEntry>>;

  void OnRoleLogout() override {
    m_commBootyNotifyDictionary.Clear();
    m_newCommBootyNotifyDictionary.Clear();
    m_chapterBoxData = nullptr;
  }
  void CommBootyNotifyMgr(const Ref<net::CSCommBootyNotifyMgrRecord>& res);
  void NewCommBootyNotifyMgr(const Ref<net::CSNotifySvrAwardHistoryData>& res);
  void NotifyNew2ChapterBoxData(const Ref<net::CSNotifyNew2ChapterBoxData>& res);

  // Lists that stay with the module, none for an unknown type. Good until the next notify.
  Ptr<const BootyList> GetCommBootyNotifyListByActivityType(int32_t activityType);  // newest first
  Ptr<const HistoryList> GetNewCommBootyNotifyListByActivityType(int32_t activityType);

  Ref<net::CSNotifyNew2ChapterBoxData> m_chapterBoxData;

 private:
  Dict<uint32_t, BootyList> m_commBootyNotifyDictionary;
  Dict<int32_t, HistoryList> m_newCommBootyNotifyDictionary;
};

class CommonNetMgr : public DataCenterModule<CommonNetMgr> {
 public:
  void Init() override;
  void SendGetFreeChallengeTicketReq(int32_t challengeID);
};
