#include "game/advert/ad_data_mgr.h"

#include "core/singleton/game_parts.h"
#include "game/player/features.h"
#include "proto/advert.h"
#include "proto/result.h"
#include "proto/social_task.h"
#include "proto/supply_gift.h"

// Neutral until adverts come.

void AdDataMgr::Init() {}
void AdDataMgr::OnRoleLogout() {}
void AdDataMgr::ShowAd(AdType) {}
void AdDataMgr::ReqADSaveParam(AdType, const List<int32_t>&) {}

int32_t AdDataMgr::GetADRemainCnt(AdType) const { return 0; }
int32_t AdDataMgr::GetAdCanWatchNum(AdType) const { return 0; }
int32_t AdDataMgr::GetAdMaxWatchNum(AdType) const { return 0; }
int32_t AdDataMgr::GetAdHasWatchNum(AdType) const { return 0; }
bool AdDataMgr::CanShowAd(AdType) const { return false; }
bool AdDataMgr::CheckADIsOpen() const { return false; }
bool AdDataMgr::CanPassAd(AdType) const { return false; }
bool AdDataMgr::IsHasPassAdPrivilege() const { return AdFreeCardDataMgr::Instance().IsInCardTime(); }
Ref<net::CSAdTypeDataEntry> AdDataMgr::GetAdData(AdType) const { return nullptr; }
Ref<net::CSAdConfigDataEntry> AdDataMgr::GetAdCfg(AdType) const { return nullptr; }

void AdDataMgr::ReqBuyHelpBox() {}
void AdDataMgr::ReqCancleHelpBox() {}
void AdDataMgr::DoResendFinWatchAD() {}

void AdDataMgr::OnAdRequest(int32_t, const std::string&) {}
void AdDataMgr::OnError(int32_t, const std::string&) {}
void AdDataMgr::OnSuccess(const std::string&) {}
void AdDataMgr::OnClickAd(const std::string&) {}
void AdDataMgr::OnCloseAd(const std::string&) {}
void AdDataMgr::ShowVideoAdReport(const std::string&) {}

void AdFreeCardDataMgr::OnRoleLogout() {
  m_cfg = nullptr;
  m_data = nullptr;
}
void AdFreeCardDataMgr::NotifyAdCardCfg(const Ref<net::CSNotifyAdTeQuanConfig>& config) { m_cfg = config; }
void AdFreeCardDataMgr::NotifyAdCardData(const Ref<net::CSNotifyAdTeQuanData>& data) { m_data = data; }
bool AdFreeCardDataMgr::HasBuy() const { return m_data && m_data->IsGetAward != 0; }
bool AdFreeCardDataMgr::IsInCardTime() const { return HasBuy(); }
uint32_t AdFreeCardDataMgr::ShopId() const { return m_cfg ? m_cfg->ShopID : 0; }
Ref<net::CSBootyAwardList> AdFreeCardDataMgr::AwardList() const { return m_cfg ? m_cfg->BootyAwardList : nullptr; }
uint32_t AdFreeCardDataMgr::AdTrialCardFinTime() const { return m_data ? m_data->AdTrialCardFinTime : 0; }
uint32_t AdFreeCardDataMgr::AdDaliyCardFinTime() const { return m_data ? m_data->AdDailyCardFinTime : 0; }

void AdFreeCardNetMgr::Init() {}

void InGame_game_advert() {
  AddSystem<AdFreeCardDataMgr>();
  AddModule<AdDataMgr, AdFreeCardNetMgr>();
  Features().CanWatchAdvert = [](int32_t type) {
    return AdDataMgr::Instance().IsCanWatchAD(static_cast<ResDef::AdType>(type));
  };
  Features().ShowAdvert = [](int32_t type) { AdDataMgr::Instance().ShowAd(static_cast<ResDef::AdType>(type)); };
  Features().ResendWatchedAdvert = [] { AdDataMgr::Instance().DoResendFinWatchAD(); };
}
