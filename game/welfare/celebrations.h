// Which celebration is on, the buttons of its window, and the pictures of activities.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"

namespace ResDef {
enum class ActivityType : int32_t;
}
namespace net {
struct CSActResourceCfgEntry;
struct CSNotifyActResourceCfg;
struct CSNotifyQingDianActConfig;
struct CSNotifyQingDianActTypeConfig;
struct CSQingDianActCfgEntry;
struct CSQingDianActTypeCfgEntry;
}  // namespace net

class Celebrations {
 public:
  void UpdateQingDianActTypeConfig(const Ref<net::CSNotifyQingDianActTypeConfig>& notify);
  void UpdateQingDianActConfig(const Ref<net::CSNotifyQingDianActConfig>& notify);
  Ref<net::CSQingDianActTypeCfgEntry> GetNowQingDianActTypeCfg() const;  // none when there is nothing to celebrate
  const List<Ref<net::CSQingDianActCfgEntry>>& GetQingDianActCfgsByQingDianType(uint32_t type) const;

  void NotifyActResourceCfg(const Ref<net::CSNotifyActResourceCfg>& notify);
  List<Ref<net::CSActResourceCfgEntry>> GetActResourceCfgEntryList(ResDef::ActivityType activity) const;

 private:
  Dict<uint32_t, Ref<net::CSQingDianActTypeCfgEntry>> m_qingDianActTypeCfgDic;  // by activity
  Dict<uint32_t, List<Ref<net::CSQingDianActCfgEntry>>> m_qingDianActCfgDic;    // by kind of celebration
  List<Ref<net::CSActResourceCfgEntry>> m_actResourceCfgEntryList;
};
