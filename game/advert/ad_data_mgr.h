// Adverts that give something to whoever watches them to their end.
//
//   AdDataMgr::Instance().ShowAd(AdType::AD_TYPE_DIAMOND);      // then IADLogic.AdWatchNotify or AdPlayFail
//
// The server alone grants the reward. It also tells what each type of advert allows, and how often it was watched
// today.
//
// Neutral until adverts come: there are none.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "core/service/vq_ads_and_share.h"
#include "core/singleton/logic_sys.h"

namespace ResDef {
enum class AdType : int32_t;
}
namespace net {
struct CSAdConfigDataEntry;
struct CSAdTypeDataEntry;
struct CSBootyAwardList;
struct CSNotifyAdTeQuanConfig;
struct CSNotifyAdTeQuanData;
struct CSNotifyHelpBoxData;
struct CSNotifySupplyGiftData;
}  // namespace net

class AdDataMgr : public DataCenterModule<AdDataMgr>, public ADCallbackInterface {
 public:
  using AdType = ResDef::AdType;

  void Init() override;
  void OnRoleLogout() override;

  void ShowAd(AdType adType);
  // The same for an advert whose reward depends on something: up to three numbers.
  void ReqADSaveParam(AdType adType, const List<int32_t>& parList);

  int32_t GetADRemainCnt(AdType adType) const;    // today
  int32_t GetAdCanWatchNum(AdType adType) const;  // the same; both are 0 when there are no adverts
  int32_t GetAdMaxWatchNum(AdType adType) const;
  int32_t GetAdHasWatchNum(AdType adType) const;
  bool IsHasWatchNum(AdType adType) const { return GetAdCanWatchNum(adType) > 0; }
  bool IsCanWatchAD(AdType adType) const { return CanShowAd(adType) && IsHasWatchNum(adType); }
  bool CanShowAd(AdType adType) const;  // the server offers it
  bool CheckADIsOpen() const;           // any
  // With an ad-free card some of them need no watching.
  bool CanPassAd(AdType adType) const;
  bool IsHasPassAdPrivilege() const;
  Ref<net::CSAdTypeDataEntry> GetAdData(AdType adType) const;
  Ref<net::CSAdConfigDataEntry> GetAdCfg(AdType adType) const;

  // The box that the server offers to those who need help.
  void ReqBuyHelpBox();
  void ReqCancleHelpBox();
  void ClearHelpBoxData() { m_helpBoxData = nullptr; }
  const Ref<net::CSNotifyHelpBoxData>& GetHelpBoxData() const { return m_helpBoxData; }
  bool ShowHelpBoxUI = false;
  bool ShowSupplyBoxUI = false;

  // An advert that was watched to its end while the connection was away.
  void DoResendFinWatchAD();

  // What the platform tells of the advert that it shows.
  void OnAdRequest(int32_t code, const std::string& requestContent) override;
  void OnError(int32_t errCode, const std::string& error) override;
  void OnSuccess(const std::string& param) override;
  void OnClickAd(const std::string& param) override;
  void OnCloseAd(const std::string& param) override;
  void ShowVideoAdReport(const std::string& param) override;

 private:
  Ref<net::CSNotifyHelpBoxData> m_helpBoxData;
  Ref<net::CSNotifySupplyGiftData> m_supplyData;
};

// The card with which adverts needn't be watched: bought for good, or for some days.
class AdFreeCardDataMgr : public BaseLogicSys<AdFreeCardDataMgr> {
 public:
  void OnRoleLogout() override;
  void NotifyAdCardCfg(const Ref<net::CSNotifyAdTeQuanConfig>& config);
  void NotifyAdCardData(const Ref<net::CSNotifyAdTeQuanData>& data);

  bool HasBuy() const;
  bool IsInCardTime() const;
  uint32_t ShopId() const;  // the goods that sell it; 0 until the server tells it
  Ref<net::CSBootyAwardList> AwardList() const;
  uint32_t AdTrialCardFinTime() const;
  uint32_t AdDaliyCardFinTime() const;

 private:
  Ref<net::CSNotifyAdTeQuanConfig> m_cfg;
  Ref<net::CSNotifyAdTeQuanData> m_data;
};

class AdFreeCardNetMgr : public DataCenterModule<AdFreeCardNetMgr> {
 public:
  void Init() override;
};
