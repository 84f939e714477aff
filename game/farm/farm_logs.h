// What has happened on the player's farm: who helped or liked it, what was harvested, who stole. The newest come
// first. Part of HomeDataMgr.
#pragma once

#include "base/list.h"
#include "base/ref.h"

namespace net {
struct CSFarmDataNotify;
struct CSFarmOperInfoEntry;
struct CSFarmSelfLogEntry;
struct CSFarmSelfLogNotify;
struct CSFarmStealLogEntry;
struct CSFarmStealLogNotify;
}  // namespace net

class FarmLogs {
 public:
  const List<Ref<net::CSFarmOperInfoEntry>>& GetAllOperRecordList() const { return m_operRecordList; }
  const List<Ref<net::CSFarmSelfLogEntry>>& FarmSelfLogList() const { return m_farmSelfLogList; }
  const List<Ref<net::CSFarmStealLogEntry>>& FarmStealLogList() const { return m_farmStealLogList; }

  // Something has happened since the player looked.
  bool IsShowHelpLogRedPoint() const { return m_isShowHelpLogRedPoint && !m_operRecordList.empty(); }
  bool IsShowStealLogRedPoint() const { return m_isShowStealLogRedPoint && !m_farmStealLogList.empty(); }
  void CloseHelpLogRedPoint();
  void CloseStealLogRedPoint();

  void UpdateSelfLogData(const Ref<net::CSFarmSelfLogNotify>& notify);
  void UpdateStealData(const Ref<net::CSFarmStealLogNotify>& notify);

 protected:
  void UpdateOperRecords(const net::CSFarmDataNotify& notify);
  void ForgetLogs();

 private:
  List<Ref<net::CSFarmOperInfoEntry>> m_operRecordList;
  List<Ref<net::CSFarmSelfLogEntry>> m_farmSelfLogList;
  List<Ref<net::CSFarmStealLogEntry>> m_farmStealLogList;
  bool m_isShowHelpLogRedPoint = false;
  bool m_isShowStealLogRedPoint = false;
};
