// How the windows of some activities look, by the activity's resource id.
#pragma once

#include "client/tables/config_table.h"
#include "config/rows/achievement.h"
#include "config/rows/activity.h"
#include "core/singleton/singleton.h"

class ActivityExtraCfgMgr : public Singleton<ActivityExtraCfgMgr> {
 public:
  template <class T>
  using Table = ConfigTable<int32_t, T>;

  // None, with a line in the log, for an unknown id.
  Ptr<const ResDef::LoginActResConfig> GetLoginActResCfg(uint32_t actResrcId) const {
    return m_dicLoginActRescIds.Find(static_cast<int32_t>(actResrcId));
  }
  Ptr<const ResDef::LianXuKJResConfig> GetLianXuActResCfg(uint32_t actResrcId) const {
    return m_dicLianXuActRescIds.Find(static_cast<int32_t>(actResrcId));
  }
  Ptr<const ResDef::LevelUpRewardResConfig> GetLevelUpRewardActResCfg(uint32_t actResrcId) const {
    return m_dicLevelUpActRescIds.Find(static_cast<int32_t>(actResrcId));
  }
  Ptr<const ResDef::SaleGiftResConfig> GetSaleGiftActResCfg(uint32_t actResrcId) const {
    return m_dicSaleGiftResIds.Find(static_cast<int32_t>(actResrcId));
  }
  Ptr<const ResDef::TaskStandardParamConfig> GetTaskStandardParamCfg(uint32_t funcID) const {
    return m_dicTaskStandardParams.Find(funcID);
  }

  Table<ResDef::LoginActResConfig> m_dicLoginActRescIds{[](auto& row) { return row.ActResID; }};
  Table<ResDef::LianXuKJResConfig> m_dicLianXuActRescIds{[](auto& row) { return row.ActResID; }};
  Table<ResDef::LevelUpRewardResConfig> m_dicLevelUpActRescIds{[](auto& row) { return row.ActResID; }};
  Table<ResDef::SaleGiftResConfig> m_dicSaleGiftResIds{[](auto& row) { return row.ActResID; }};
  ConfigTable<uint32_t, ResDef::TaskStandardParamConfig> m_dicTaskStandardParams{
      [](auto& row) { return row.FuncID; }};
};
