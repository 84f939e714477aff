// The co-branded event: its looks and the entries of its scene, as the server tells them, and what it keeps of the
// event's pass, charges and tasks. Its pages ask other rooms: those activities have records there, too.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "core/singleton/logic_sys.h"
#include "game/passes/zhan_ling_data.h"

namespace net {
struct CSCobrandActIconCfgEntry;
struct CSCobrandActTypeCfgEntry;
struct CSCumuKJActAwardRecord;
struct CSNotifyCobrandActIconConfig;
struct CSNotifyCobrandActTypeConfig;
struct CSNotifyNewCumuKJData;
struct CSNotifyTaskStandardData;
struct CSTaskStandardDataEntry;
}  // namespace net

class CobrandDataMgr : public BaseLogicSys<CobrandDataMgr> {
 public:
  void OnRoleLogout() override;  // looks and entries stay

  void UpdateCobrandActTypeConfig(const Ref<net::CSNotifyCobrandActTypeConfig>& notify);
  void UpdateCobrandActConfig(const Ref<net::CSNotifyCobrandActIconConfig>& notify);
  Ref<net::CSCobrandActTypeCfgEntry> GetNowCobrandActTypeCfg() const;  // none when nothing is on
  List<Ref<net::CSCobrandActIconCfgEntry>> GetCobrandActCfgsByType(uint32_t type) const {
    return m_entries.Get(type);
  }

  void UpdateCobrandZhangLingData(const Ref<net::CSNotifyZhanLingData>& notify);
  void UpdateCobrandCumuKJActData(const Ref<net::CSNotifyNewCumuKJData>& notify);
  void UpdateCobrandTaskStandardData(const Ref<net::CSNotifyTaskStandardData>& notify);

  ZhanlingData CobrandZhanLingData;
  int32_t CobrandCumuMoneyNum = 0;
  List<Ref<net::CSCumuKJActAwardRecord>> CobrandCumuKJActData;  // the steps that are claimed
  List<Ref<net::CSTaskStandardDataEntry>> CobrandTaskList;

 private:
  Dict<uint32_t, Ref<net::CSCobrandActTypeCfgEntry>> m_themes;         // by activity
  Dict<uint32_t, List<Ref<net::CSCobrandActIconCfgEntry>>> m_entries;  // by kind
};

class CobrandNetMgr : public DataCenterModule<CobrandNetMgr> {
 public:
  void Init() override;
};
