// Parameters of the days on which players come back, by their number. 1: the plant that new players see on top.
#pragma once

#include "config/rows/activity.h"
#include "config/tables/res_dictionary.h"
#include "core/singleton/singleton.h"

class LoginActCfgMgr : public Singleton<LoginActCfgMgr> {
 public:
  LoginActCfgMgr();
  Ptr<const ResDef::LoginActParamConfig> GetLoginActParamCfg(int32_t funcID) {
    return m_params.TryGetValue(funcID);
  }

 private:
  ResDictionary<int32_t, ResDef::LoginActParamConfig> m_params;
};
