#include "game/share/dou_yin_data_mgr.h"

#include "core/package/mini_game_lib.h"
#include "core/package/mini_game_share.h"
#include "core/service/sdk_callback.h"
#include "game/event/IMiniGameUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "proto/shortcut.h"
#include "proto/social_task.h"

using enum net::DouyinShortCutAwardState;

bool DouYinDataMgr::OnInit() {
  if (MiniGameLib::IsDyGame()) SDKCallback::OnDyShowResultCB.Add<&DouYinDataMgr::OnDyShowResultCB>(this);
  return true;
}

void DouYinDataMgr::OnDestroy() { SDKCallback::OnDyShowResultCB.Remove<&DouYinDataMgr::OnDyShowResultCB>(this); }

void DouYinDataMgr::OnRoleLogout() {
  IsGetAward = IsTodayGetAward = IsEnterFromSidebar = false;
  for (Rewards* rewards : {&SidebarBootyAwardList, &SidebarDailyBootyAwardList, &SubscribeBootyAwardList,
                           &SubscribeDailyBootyAwardList}) {
    *rewards = nullptr;
  }
  SubscribeAwardState = DOUYIN_SHORTCUT_AWARD_STATE_NONE;
  m_cardDatas.Clear();
}

bool DouYinDataMgr::GetDyCreateShortcutRed() const {
  return SubscribeAwardState != DOUYIN_SHORTCUT_AWARD_STATE_AWARDED &&
         SubscribeAwardState != DOUYIN_SHORTCUT_AWARD_STATE_DAILY_AWARDED;
}

// The host shows the game again: has the player come over its sidebar?
void DouYinDataMgr::OnDyShowResultCB() {
  const Dict<std::string, std::string>& query = MiniGameHostEvents::DyShowQuery;
  if (query.Get("launchFrom") != "homepage" || query.Get("location") != "sidebar_card") return;
  DouYinNetMgr::Instance().SendSidebarSetEnterREQ(true);
  GameEvent::Get<IMiniGameUI>().UpdateDySideBarData();
}

void DouYinNetMgr::Init() {
  RegCmdHandle<&DouYinNetMgr::OnPushCards>(this);
  RegCmdHandle<&DouYinNetMgr::OnSidebarRewards>(this);
  RegCmdHandle<&DouYinNetMgr::OnSidebar>(this);
  RegCmdHandle<&DouYinNetMgr::OnShortcut>(this);
}

void DouYinNetMgr::OnPushCards(const Ref<net::CSNotifyDouyinPushCardData>& notify) {
  DouYinData().m_cardDatas.Clear();
  for (const auto& card : Entries(notify->CardList, notify->CardCount)) {
    DouYinData().m_cardDatas.Add(card->CardID, card->JumpID);  // the first of a name stays
  }
}

void DouYinNetMgr::OnSidebarRewards(const Ref<net::CSNotifyDYSidebarConfig>& notify) {
  DouYinData().SidebarBootyAwardList = notify->BootyAwardList;
  DouYinData().SidebarDailyBootyAwardList = notify->DailyBootyAwardList;
  GameEvent::Get<IMiniGameUI>().UpdateDySideBarCfg();
}

void DouYinNetMgr::OnSidebar(const Ref<net::CSNotifyDYSidebarData>& notify) {
  DouYinData().IsGetAward = notify->IsGetAward == 1;
  DouYinData().IsTodayGetAward = notify->IsTodayGetAward == 1;
  DouYinData().IsEnterFromSidebar = notify->IsEnterFromSidebar == 1;
  GameEvent::Get<IMiniGameUI>().UpdateDySideBarData();
}

void DouYinNetMgr::OnShortcut(const Ref<net::CSNotifyDouyinShortcutData>& notify) {
  DouYinData().SubscribeAwardState = static_cast<net::DouyinShortCutAwardState>(notify->AwardState);
  DouYinData().SubscribeBootyAwardList = notify->BootyAwardList;
  DouYinData().SubscribeDailyBootyAwardList = notify->DailyBootyAwardList;
  GameEvent::Get<IMiniGameUI>().UpdateCreateShortcutData();
}

void DouYinNetMgr::SendSidebarSetEnterREQ(bool isEnter) {
  Request<net::CSDYSidebarSetEnterReq> request;
  request->IsEnterFromSidebar = isEnter;
  request.Send<net::CSDYSidebarSetEnterRes>();
}

void DouYinNetMgr::SendGetDySideBarAward() {
  Request<net::CSDYSidebarAwardReq>().Claim<net::CSDYSidebarAwardRes>();
}

void DouYinNetMgr::SendGetCreateShortcutReward() {
  Request<net::CSDouyinShortcutAwardReq>().Claim<net::CSDouyinShortcutAwardRes>();
}

void DouYinNetMgr::SendCreateShortcutComplete() {
  Request<net::CSDouyinCreateShortcutReq>().Send<net::CSDouyinCreateShortcutRes>();
}
