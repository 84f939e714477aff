// Leads from the account to the role: asks for the list of servers, then takes the role that the account has, or
// has one made.
#pragma once

#include <string>

#include "core/service/msg_result.h"
#include "core/service/upcalls.h"
#include "core/singleton/singleton.h"
#include "net/packet/cs_pkg.h"

class LoginSys : public Singleton<LoginSys>, public ILoginUpcalls {
 public:
  LoginSys();

  void OnPlatformLogout() override;
  void ReqRoleLogin(uint64_t roleID);
  // The player has chosen name and body; the role logs in at once.
  void ReqRoleCreate(const std::string& name, uint8_t bodyType);

 private:
  void OnAuthSuccess();
  void OnActLoginOK(bool haveRole, uint64_t roleID);
  void OnRoleCreated(CSMsgResult result, Ref<net::CSPkg> msg);
};
