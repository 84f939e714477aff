#include "game/data/box_net_mgr.h"

#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "game/player/features.h"
#include "proto/item_use.h"

void BoxNetMgr::Init() { RegCmdHandle<&BoxNetMgr::OnReward>(this); }

void BoxNetMgr::OnRoleLogout() {
  isNeedShowLevelUpUI = false;
  m_lvUpBootyList = nullptr;
}

void BoxNetMgr::OnReward(const Ref<net::CSBootyNotifyRes>& notify) {
  constexpr uint32_t kLevelUp = 2;
  if (notify->GetBootyType == kLevelUp) {
    isNeedShowLevelUpUI = true;
    m_lvUpBootyList = notify->BootyList;
  } else if (notify->BootyList->AwardItemCnt > 0 && !Features().IsRunningBattle()) {
    GameEvent::Get<ICommUI>().ShowGetRewardUI(notify->BootyList);
  }
}
