#include "client/data/box_net_mgr.h"

#include "client/event/ICommUI.h"
#include "client/event/game_event.h"
#include "client/player/features.h"
#include "net/client/request.h"
#include "proto/item_use.h"

void BoxNetMgr::Init() { RegCmdHandle<&BoxNetMgr::OnReward>(this); }

void BoxNetMgr::OnReward(const Ref<net::CSBootyNotifyRes>& notify) {
  constexpr uint32_t kLevelUp = 2;
  if (notify->GetBootyType == kLevelUp) {
    isNeedShowLevelUpUI = true;
    m_lvUpBootyList = notify->BootyList;
  } else if (notify->BootyList->AwardItemCnt > 0 && !Features().IsInBattle()) {
    GameEvent::Get<ICommUI>().ShowGetRewardUI(notify->BootyList, false, false);
  }
}
