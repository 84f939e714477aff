#include "features/events/sign_in/login_reward.h"

#include "game/event/ICommUI.h"
#include "game/event/ILoginRewardUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "proto/login_award.h"

void LoginRewardDataMgr::OnRoleLogout() {
  m_loginAwardCfg = nullptr;
  m_loginAwardData = nullptr;
}
void LoginRewardDataMgr::SaveServerCfg(const Ref<net::CSLoginAwardCfg>& notify) {
  m_loginAwardCfg = notify;
  GameEvent::Get<ILoginRewardUI>().OnLoginRewardEntrenceClose();
}
void LoginRewardDataMgr::SaveServerData(const Ref<net::CSLoginAwardData>& notify) {
  m_loginAwardData = notify;
  GameEvent::Get<ILoginRewardUI>().LoginRewardRedCheck();
  GameEvent::Get<ILoginRewardUI>().OnLoginRewardEntrenceClose();
}
void LoginRewardDataMgr::ResRecvHandle(const Ref<net::CSLoginAwardRes>& reply) {
  GameEvent::Get<ICommUI>().ShowGetRewardUI(reply->BootyAwardList);
  GameEvent::Get<ILoginRewardUI>().OnLoginRewardDataChanged();
}

void LoginRewardNetMgr::Init() {
  LoginRewardDataMgr& data = LoginRewardDataMgr::Instance();
  RegCmdHandle<&LoginRewardDataMgr::SaveServerCfg>(&data);
  RegCmdHandle<&LoginRewardDataMgr::SaveServerData>(&data);
  RegCmdHandle<&LoginRewardDataMgr::ResRecvHandle>(&data);
}
