#include "game/welfare/save_discounts.h"

#include "game/event/ISaveDiscountsUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "proto/floating_cups.h"

void SaveDiscountsDataMgr::Init() { RegCmdHandle<&SaveDiscountsDataMgr::UpdateThreeKJGuideConfig>(this); }

void SaveDiscountsDataMgr::UpdateThreeKJGuideConfig(const Ref<net::CSNotifyThreeKJGuideConfig>& notify) {
  for (const auto& guide : Entries(notify->CfgList, notify->CfgCnt)) {
    m_configEntryDic[guide->ActivityID] = guide;
    GameEvent::Get<ISaveDiscountsUI>().OnShowSaveDiscountsUI(guide->ActivityID);
  }
}
