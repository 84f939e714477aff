// How often the player has climbed the tower of trials, as the server counts it.
#pragma once

#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSNotifyTowerData;
}

class ClimbTowerDataMgr : public BaseLogicSys<ClimbTowerDataMgr> {
 public:
  void OnRoleLogout() override { ChallengeCnt = BuyChallengeCnt = 0; }
  void UpdateData(const Ref<net::CSNotifyTowerData>& notify);

  int32_t ChallengeCnt = 0, BuyChallengeCnt = 0;
};

class ClimbTowerNetMgr : public DataCenterModule<ClimbTowerNetMgr> {
 public:
  void Init() override;
};
