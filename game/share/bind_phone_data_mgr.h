// Binding a phone number to the account: the platform sends a code and binds, the game only asks for both. Nothing
// of it comes from the game's server yet.
#pragma once

#include "core/singleton/logic_sys.h"
#include "core/time/game_timer.h"
#include "proto/novice_reward.h"

class BindPhoneDataMgr : public DataCenterModule<BindPhoneDataMgr> {
 public:
  void OnRoleLogout() override;
  bool CheckRedPoint() const { return (BindTime != 0 && !IsReceivedReward) || IsShowRedDot; }

  // False while another code may not be asked for. Tells IBindPhoneUI.UpdateCountDown each second until it may.
  bool SendCode(const std::string& mobile);
  // False when something is missing.
  bool BindPhone(const std::string& mobile, const std::string& code) const;

  Ref<net::CSMobileBindCfg> MobileBindCfg = MakeRef<net::CSMobileBindCfg>();  // none after a logout
  bool IsReceivedReward = false;
  uint32_t BindTime = 0;  // 0: no phone is bound
  bool IsShowRedDot = false;
  bool IsShowThis = false;
  int32_t RecoverTime = 0;  // seconds until the next code

 private:
  void CountDown();
  Handle<GameTimer> m_gameTimer;
};
inline BindPhoneDataMgr& BindPhoneData() { return BindPhoneDataMgr::Instance(); }
