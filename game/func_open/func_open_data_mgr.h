// The functions of the game as the server describes them: it may change their texts at any time.
#pragma once

#include <string>

#include "base/dict.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSNotifySysOpenCfg;
struct CSNotifySysOpenCfgEntry;
}  // namespace net

class FuncOpenNetMgr : public DataCenterModule<FuncOpenNetMgr> {
 public:
  void Init() override;
};

class FuncOpenDataMgr : public DataCenterModule<FuncOpenDataMgr> {
 public:
  void OnRoleLogout() override { m_funcOpenDataDic.Clear(); }
  void UpdateFuncOpenData(const Ref<net::CSNotifySysOpenCfg>& data);
  // None when the server has told nothing about it.
  Ref<net::CSNotifySysOpenCfgEntry> GetFuncOpenData(uint32_t funcType) const {
    return m_funcOpenDataDic.Get(funcType);
  }

  // Why a function is still closed; empty when there is nothing to say.
  std::string GetNotOpenTipsDesc(uint32_t funcType) const;

 private:
  Dict<uint32_t, Ref<net::CSNotifySysOpenCfgEntry>> m_funcOpenDataDic;
};
