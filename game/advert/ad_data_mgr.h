// Adverts that give something to whoever watches them to their end.
//
//   AdData().ShowAd(AdType::AD_TYPE_DIAMOND);      // then IADLogic.AdWatchNotify or AdPlayFail
//
// The server alone grants the reward. It also tells what each type of advert allows, and how often it was watched
// today. Only one advert is played at a time. On a computer there is none to play: the server is asked to count
// one as watched.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/object.h"
#include "base/ref.h"
#include "core/service/msg_result.h"
#include "core/service/vq_ads_and_share.h"
#include "core/singleton/logic_sys.h"
#include "core/time/game_timer.h"
#include "game/net/open_request.h"

namespace ResDef {
enum class AdType : int32_t;
}
namespace net {
enum class WatchAdActionType : int32_t;
struct CSActLoginRes;
struct CSAdConfigDataEntry;
struct CSAdTypeDataEntry;
struct CSBootyAwardList;
struct CSBuyHelpBoxRes;
struct CSFinWatchAdRes;
struct CSNotifyAdConfigData;
struct CSNotifyAdData;
struct CSNotifyAdTeQuanConfig;
struct CSNotifyAdTeQuanData;
struct CSNotifyHelpBoxData;
struct CSNotifySupplyGiftData;
struct CSNotifyWatchAd;
struct CSPkg;
}  // namespace net

class AdDataMgr : public DataCenterModule<AdDataMgr>, public ADCallbackInterface {
 public:
  using AdType = ResDef::AdType;

  void Init() override;
  void OnRoleLogout() override;

  // `inBattle`: the window of a running battle that wants it. Once it has closed, or the battle is decided, nobody
  // gives a ticket for that.
  void ShowAd(AdType adType, Handle<Object> inBattle = {});
  // As ShowAd, for an advert whose reward depends on something: up to three numbers.
  void ReqADSaveParam(AdType adType, List<int32_t> parList);
  // A video is on the screen, not just asked for, or its reward isn't there yet. Windows take no taps then that
  // could change what the video is for.
  bool IsBusy() const { return m_isPlaying || m_reward.IsOpen(); }

  int32_t GetADRemainCnt(AdType adType) const { return GetAdCanWatchNum(adType); }
  int32_t GetAdCanWatchNum(AdType adType) const;  // today; 0 when there are no adverts
  int32_t GetAdMaxWatchNum(AdType adType) const;
  int32_t GetAdHasWatchNum(AdType adType) const;
  bool IsHasWatchNum(AdType adType) const { return GetAdCanWatchNum(adType) > 0; }
  bool IsCanWatchAD(AdType adType) const { return CanShowAd(adType) && IsHasWatchNum(adType); }
  bool CanShowAd(AdType adType) const;  // the server offers it
  bool CheckADIsOpen() const;           // any
  // With an ad-free card some of them need no watching.
  bool CanPassAd(AdType adType) const;
  bool IsHasPassAdPrivilege() const;
  Ref<net::CSAdTypeDataEntry> GetAdData(AdType adType) const { return m_dictAdData.Get(adType); }
  Ref<net::CSAdConfigDataEntry> GetAdCfg(AdType adType) const { return m_dictAdCfg.Get(adType); }

  // The box that the server offers to those who need help.
  void ReqBuyHelpBox();
  void ReqCancleHelpBox();
  void ClearHelpBoxData() { m_helpBoxData = nullptr; }
  const Ref<net::CSNotifyHelpBoxData>& GetHelpBoxData() const { return m_helpBoxData; }
  bool ShowHelpBoxUI = false;
  bool ShowSupplyBoxUI = false;

  // Tells the server of an advert that was watched to its end while the connection was away.
  void DoResendFinWatchAD();

  // What the platform tells of the advert that it shows (watched_ads.cpp).
  void OnAdRequest(int32_t code, const std::string& requestContent) override;
  void OnError(int32_t errCode, const std::string& error) override;
  void OnSuccess(const std::string& param) override;
  void OnClickAd(const std::string& param) override;
  void OnCloseAd(const std::string& param) override;
  void ShowVideoAdReport(const std::string& param) override;

 private:
  void OnConfigs(const Ref<net::CSNotifyAdConfigData>& configs);
  void OnCounts(CSMsgResult result, const Ref<net::CSNotifyAdData>& counts);
  void OnAward(const Ref<net::CSNotifyWatchAd>& award);
  void OnHelpBox(const Ref<net::CSNotifyHelpBoxData>& offer);
  void OnHelpBoxBought(const Ref<net::CSBuyHelpBoxRes>& reply);
  void OnSupplyGift(const Ref<net::CSNotifySupplyGiftData>& offer);
  void OnAccountLogin(CSMsgResult result, const Ref<net::CSActLoginRes>& reply);

  std::string PlatformText(AdType adType) const;
  void ListPreloads();
  void Preload();

  bool IsTooSoon(AdType adType) const;  // then the player reads so
  void AskForTicket(AdType adType, int32_t tickets, Handle<Object> inBattle);
  void UseTicket(AdType adType);
  void Play(AdType adType, bool pausesBattle);

  static constexpr uint32_t kVideoWait = 1000009;
  void FinishWait();                       // and the battle goes on
  static void PauseBattle(bool isPaused);  // some host apps play videos over a running game
  void Log(int32_t adType, net::WatchAdActionType action, const std::string& sdkText = {});
  void ReqFinWatchAD(int32_t adType);
  bool SendFinish(const Ref<net::CSPkg>& packet);
  void OnFinished(CSMsgResult result, const Ref<net::CSFinWatchAdRes>& reply);
  void StartServerAdRewardTimer();
  void ReqLastWatchAD();
  void StopRewardTimer();

  Dict<AdType, Ref<net::CSAdConfigDataEntry>> m_dictAdCfg;
  Dict<AdType, Ref<net::CSAdTypeDataEntry>> m_dictAdData;
  Dict<AdType, int32_t> m_dictAdLastTime;  // server seconds

  // Of the platform's library and this build.
  int32_t m_adParamId = 0;  // which of the texts of a config is for it
  bool m_isHasPreLoadLib = false;
  bool m_init = false;
  bool m_haveAbLib = false;
  std::string m_preloadStr;
  std::string m_InterstitialCodeIdStr;

  // Of the advert that was started last.
  AdType m_curShowAdType{};
  bool m_isPlaying = false;
  OpenRequest m_reward;      // for an advert that was watched to its end
  bool m_useTicket = false;  // an item took the place of the video
  bool m_hasGetAdAward = false;
  uint32_t AdGID = 0;                 // of the last reward
  Handle<GameTimer> m_adRewardTimer;  // asks the server for the reward
  bool reSendReqLastWatchAD = false;
  // Couldn't be sent. Outlives a logout, and waits for the role that has watched.
  Ref<net::CSPkg> m_offlineAdPkg;
  uint64_t m_offlineAdRole = 0;

  Ref<net::CSNotifyHelpBoxData> m_helpBoxData;
  Ref<net::CSNotifySupplyGiftData> m_supplyData;
};
inline AdDataMgr& AdData() { return AdDataMgr::Instance(); }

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
  uint32_t AdTrialCardFinTime() const;  // server seconds
  uint32_t AdDaliyCardFinTime() const;

 private:
  Ref<net::CSNotifyAdTeQuanConfig> m_cfg;
  Ref<net::CSNotifyAdTeQuanData> m_data;
};

class AdFreeCardNetMgr : public DataCenterModule<AdFreeCardNetMgr> {
 public:
  void Init() override;
};
