// How the windows of some activities look, by the activity's resource id.
#pragma once

#include "config/rows/activity.h"
#include "config/tables/res_dictionary.h"
#include "core/singleton/singleton.h"

class ActivityExtraCfgMgr : public Singleton<ActivityExtraCfgMgr> {
 public:
  ActivityExtraCfgMgr();
  // None, with a line in the log, for an unknown id.
  Ptr<const ResDef::LoginActResConfig> GetLoginActResCfg(uint32_t actResrcId) {
    return m_dicLoginActRescIds.TryGetValue(static_cast<int32_t>(actResrcId));
  }
  Ptr<const ResDef::LianXuKJResConfig> GetLianXuActResCfg(uint32_t actResrcId) {
    return m_dicLianXuActRescIds.TryGetValue(static_cast<int32_t>(actResrcId));
  }
  Ptr<const ResDef::LevelUpRewardResConfig> GetLevelUpRewardActResCfg(uint32_t actResrcId) {
    return m_dicLevelUpActRescIds.TryGetValue(static_cast<int32_t>(actResrcId));
  }
  Ptr<const ResDef::SaleGiftResConfig> GetSaleGiftActResCfg(uint32_t actResrcId) {
    return m_dicSaleGiftResIds.TryGetValue(static_cast<int32_t>(actResrcId));
  }
  Ptr<const ResDef::TaskStandardParamConfig> GetTaskStandardParamCfg(uint32_t funcID) {
    return m_dicTaskStandardParams.TryGetValue(funcID);
  }

 private:
  ResDictionary<int32_t, ResDef::LoginActResConfig> m_dicLoginActRescIds;
  ResDictionary<int32_t, ResDef::LianXuKJResConfig> m_dicLianXuActRescIds;
  ResDictionary<int32_t, ResDef::LevelUpRewardResConfig> m_dicLevelUpActRescIds;
  ResDictionary<int32_t, ResDef::SaleGiftResConfig> m_dicSaleGiftResIds;
  ResDictionary<uint32_t, ResDef::TaskStandardParamConfig> m_dicTaskStandardParams;
};
