// When an activity opens next, and the prize for those who try another game of the maker.
#pragma once

#include <string>

#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace ResDef {
enum class ActivityType : int32_t;
}
namespace net {
struct CSNotifyDaoKePrizeConfig;
}

struct MainActivityNetMgr : Singleton<MainActivityNetMgr> {
  void GetActivityNextOpenTimeReq(ResDef::ActivityType activity);  // ICommUI.UpdateActivityNextOpenTime tells it
};

class DaoKeMgr : public DataCenterModule<DaoKeMgr> {
 public:
  void Init() override;
  void OnRoleLogout() override { m_config = nullptr; }
  Ref<net::CSNotifyDaoKePrizeConfig> GetDaoKeCfg() const { return m_config; }  // none: there is no prize

 private:
  void NotifyDaoKeCfgData(const Ref<net::CSNotifyDaoKePrizeConfig>& notify);
  Ref<net::CSNotifyDaoKePrizeConfig> m_config;
};
