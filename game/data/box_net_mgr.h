// Rewards that the server gives without being asked.
#pragma once

#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSBootyAwardList;
struct CSBootyNotifyRes;
}  // namespace net

class BoxNetMgr : public DataCenterModule<BoxNetMgr> {
 public:
  void Init() override;
  void OnRoleLogout() override;

  // A new level waits for its window, with this reward.
  bool isNeedShowLevelUpUI = false;
  Ref<net::CSBootyAwardList> m_lvUpBootyList;

 private:
  void OnReward(const Ref<net::CSBootyNotifyRes>& notify);
};
