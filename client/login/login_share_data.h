// The requests that lead from an account to its role: a name, the making of the role, its login.
#pragma once

#include <optional>
#include <string>

#include "core/service/msg_result.h"
#include "core/singleton/singleton.h"
#include "game/player/player_data_base.h"

namespace net {
struct CSQueryRandNameRes;
struct CSRoleCreateRes;
}  // namespace net

class LoginShareData : public Singleton<LoginShareData> {
 public:
  // The name comes with ILoginUI.UpdateRandomName.
  void ReqRandomName(RoleBodyType bodyType);
  // Makes a new role, which is logged in at once.
  void RequestCreate(RoleBodyType bodyType, const std::string& roleName);
  void ReqRoleLogin(uint64_t roleID);

 private:
  void HandleRandomNameRes(const Ref<net::CSQueryRandNameRes>& reply);
  void HandleRoleCreateRes(CSMsgResult result, const Ref<net::CSRoleCreateRes>& reply);

  std::optional<uint32_t> m_mayHaveRole;  // an account: the making of its role got no answer
};
