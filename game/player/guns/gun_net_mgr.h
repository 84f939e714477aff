// What the player asks of the server for his gun. The gun changes only by what the server tells then.
#pragma once

#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSGunUpLevelRes;
}  // namespace net

class GunNetMgr : public DataCenterModule<GunNetMgr> {
 public:
  void Init() override;

  void GunUpLevelReq();  // success: IGunUI.OnUpGunLevelSucc
  void GunSkillUpLevelReq(int32_t skillID);

 private:
  void OnUpLevel(const Ref<net::CSGunUpLevelRes>& reply);
};
