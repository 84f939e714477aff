// Rewards for logins that the server grants by itself. No window shows them: what was granted is seen as a reward.
#pragma once

#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSLoginAwardCfg;
struct CSLoginAwardData;
struct CSLoginAwardRes;
}  // namespace net

class LoginRewardDataMgr : public BaseLogicSys<LoginRewardDataMgr> {
 public:
  void OnRoleLogout() override;
  void SaveServerCfg(const Ref<net::CSLoginAwardCfg>& notify);
  void SaveServerData(const Ref<net::CSLoginAwardData>& notify);
  void ResRecvHandle(const Ref<net::CSLoginAwardRes>& reply);

 private:
  Ref<net::CSLoginAwardCfg> m_loginAwardCfg;
  Ref<net::CSLoginAwardData> m_loginAwardData;
};

class LoginRewardNetMgr : public DataCenterModule<LoginRewardNetMgr> {
 public:
  void Init() override;
};
