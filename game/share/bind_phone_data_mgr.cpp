#include "game/share/bind_phone_data_mgr.h"

#include "core/package/vq_qex_lib.h"
#include "game/data/data_center_sys.h"
#include "game/event/IBindPhoneUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"

void BindPhoneDataMgr::OnRoleLogout() {
  MobileBindCfg = nullptr;
  BindTime = 0;
  IsReceivedReward = IsShowRedDot = IsShowThis = false;
}

bool BindPhoneDataMgr::SendCode(const std::string& mobile) {
  constexpr int32_t kBetweenCodes = 60;
  if (m_gameTimer || mobile.empty()) return false;
  VqQexLib::SendCode(mobile);
  RecoverTime = kBetweenCodes;
  m_gameTimer = GameTimerMgr::Instance().CreateLoopTimer("BindPhone", 1,
                                                         GameTimerAction::Of<&BindPhoneDataMgr::CountDown>(this));
  return true;
}

void BindPhoneDataMgr::CountDown() {
  if (--RecoverTime <= 0) {
    RecoverTime = 0;
    GameTimerMgr::Instance().DestroyTimer(m_gameTimer);
  }
  GameEvent::Get<IBindPhoneUI>().UpdateCountDown(RecoverTime);
}

bool BindPhoneDataMgr::BindPhone(const std::string& mobile, const std::string& code) const {
  DataCenterSys& center = DataCenterSys::Instance();
  const Ref<PlayerData>& player = CurPlayer();
  if (mobile.empty() || code.empty() || !player || !MobileBindCfg || !center.AuthMgr().m_currObj) return false;
  VqQexLib::BindPhone(mobile, code, std::to_string(center.DirMgr().SelectWorldId()),
                      std::to_string(player->roleid), MobileBindCfg->Url, std::to_string(center.AuthMgr().Uin()));
  return true;
}
