// Limits of friendship and of the stamina that friends give each other, from the game's tables.
#pragma once

#include "config/rows/param.h"
#include "config/tables/res_dictionary.h"
#include "core/singleton/singleton.h"

class FriendCfgMgr : public Singleton<FriendCfgMgr> {
 public:
  using Id = ResDef::FriendFuncIdDef;

  FriendCfgMgr();
  uint32_t GetFriendMaxLimitCnt() { return Value(Id::FriendCntLimit); }
  uint32_t GetMaxSendTiLiCnt() { return Value(Id::SendOnePlayerTiLiLimit); }  // to one friend in a day
  uint32_t GetMaxGetTiLi() { return Value(Id::DailyTiLiMaxCnt); }             // gifts in a day
  uint32_t GetSendTiLiVal() { return Value(Id::SendTiLiVal); }                // stamina in one gift
  uint32_t GetSendMaxCnt() { return Value(Id::DailyTiLiCntLimit); }           // to all friends in a day

 private:
  uint32_t Value(Id id);  // 0 without a row

  ResDictionary<int32_t, ResDef::FriendParamConfig> m_friendConfigs{&ResDef::FriendParamConfig::FuncID};
};
