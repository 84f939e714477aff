// The requests that lead from an account to its role: a name, the making of the role, its login.
#pragma once

#include <string>

#include "client/player/player_data_base.h"
#include "core/service/msg_result.h"
#include "core/singleton/singleton.h"
#include "net/packet/cs_pkg.h"

class LoginShareData : public Singleton<LoginShareData> {
 public:
  // Comes as ILoginUI.UpdateRandomName.
  void ReqRandomName(RoleBodyType bodyType);
  // The new role logs in at once.
  void RequestCreate(RoleBodyType bodyType, const std::string& roleName);
  void ReqRoleLogin(uint64_t roleID);

 private:
  void HandleRandomNameRes(CSMsgResult result, Ref<net::CSPkg> msg);
  void HandleRoleCreateRes(CSMsgResult result, Ref<net::CSPkg> msg);
};
