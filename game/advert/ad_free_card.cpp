#include "core/package/sdk_event.h"
#include "game/advert/ad_data_mgr.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "game/text/time_util.h"
#include "proto/result.h"
#include "proto/social_task.h"

void AdFreeCardDataMgr::OnRoleLogout() {
  m_cfg = nullptr;
  m_data = nullptr;
}
void AdFreeCardDataMgr::NotifyAdCardCfg(const Ref<net::CSNotifyAdTeQuanConfig>& config) { m_cfg = config; }
// The first data after a login is no purchase.
void AdFreeCardDataMgr::NotifyAdCardData(const Ref<net::CSNotifyAdTeQuanData>& data) {
  if (m_data && !HasBuy() && data->IsGetAward != 0) ReportToSdk("OtherCustomEvents", "adsfree_admonthcard");
  m_data = data;
  GameEvent::Get<IWelfareUI>().RefreshAdFreeCardData();
}

bool AdFreeCardDataMgr::HasBuy() const { return m_data && m_data->IsGetAward != 0; }
// The server takes a daily card back by itself: its end is 0 then.
bool AdFreeCardDataMgr::IsInCardTime() const {
  return HasBuy() || AdDaliyCardFinTime() != 0 || int64_t{AdTrialCardFinTime()} > TimeUtil::GetServerSeconds();
}
uint32_t AdFreeCardDataMgr::ShopId() const { return m_cfg ? m_cfg->ShopID : 0; }
Ref<net::CSBootyAwardList> AdFreeCardDataMgr::AwardList() const { return m_cfg ? m_cfg->BootyAwardList : nullptr; }
uint32_t AdFreeCardDataMgr::AdTrialCardFinTime() const { return m_data ? m_data->AdTrialCardFinTime : 0; }
uint32_t AdFreeCardDataMgr::AdDaliyCardFinTime() const { return m_data ? m_data->AdDailyCardFinTime : 0; }

void AdFreeCardNetMgr::Init() {
  RegCmdHandle<&AdFreeCardDataMgr::NotifyAdCardCfg>(&AdFreeCardDataMgr::Instance());
  RegCmdHandle<&AdFreeCardDataMgr::NotifyAdCardData>(&AdFreeCardDataMgr::Instance());
}
