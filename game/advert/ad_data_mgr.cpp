#include "game/advert/ad_data_mgr.h"

#include "base/number.h"
#include "base/text.h"
#include "config/rows/activity.h"
#include "core/json/vq_json.h"
#include "core/log/vq_logger.h"
#include "core/package/base_config_info.h"
#include "core/package/mini_game_lib.h"
#include "core/package/qex_platform.h"
#include "core/package/sdk_event.h"
#include "core/package/vq_qex_lib.h"
#include "core/service/upcalls.h"
#include "core/singleton/game_parts.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IADLogic.h"
#include "game/event/ICommUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "game/player/actor_helper.h"
#include "game/player/features.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "proto/advert.h"
#include "proto/login.h"
#include "proto/supply_gift.h"

namespace {
int32_t ParamIndex() {
  if (MiniGameLib::IsMiniGame() && BaseConfigInfo::AdUnitIdIndex >= 0) return BaseConfigInfo::AdUnitIdIndex;
  int32_t index = 0;
  ParseNumber(VqQexLib::GetSdkCfg("AdParamId"), index);
  return index;
}

// What the platform's library would report of a video, for an advert that is granted without one.
std::string Skipped(const std::string& platformText, const char* how) {
  auto json = MakeRef<VqJsonData>();
  json->AddDictData("ret", "0");
  json->AddDictData("msg", platformText);
  json->AddDictData("watchType", how);
  return VqJson::Serialize(json).value_or("");
}

// Adds an id to a list as the platform's library reads it: ["a","b"]. No id stands there twice, and no empty one.
void AddTo(std::string& list, const VqJsonData& json, std::string_view key) {
  const std::string id = json.GetStringDataByKey(key).value_or("");
  const std::string quoted = "\"" + id + "\"";
  if (id.empty() || list.find(quoted) != std::string::npos) return;
  list = list.empty() ? "[" + quoted + "]" : list.substr(0, list.size() - 1) + "," + quoted + "]";
}
}  // namespace

void AdDataMgr::Init() {
  RegCmdHandle<&AdDataMgr::OnCounts>(this);
  RegCmdHandle<&AdDataMgr::OnConfigs>(this);
  RegCmdHandle<&AdDataMgr::OnAward>(this);
  RegCmdHandle<&AdDataMgr::OnSupplyGift>(this);
  RegCmdHandle<&AdDataMgr::OnHelpBox>(this);
  RegCmdHandle<&AdDataMgr::OnAccountLogin>(this);
  m_adParamId = ParamIndex();
  m_isHasPreLoadLib = !BaseConfigInfo::IsNotPreloadAdAreaType() && !VqQexLib::GetSdkCfg("isPrepareAd").empty();
}
// The finish report that couldn't be sent, the help box and the supply gift stay.
void AdDataMgr::OnRoleLogout() {
  m_dictAdData.Clear();
  m_dictAdCfg.Clear();
  m_dictAdLastTime.Clear();
  m_hasGetAdAward = false;
  m_curShowAdType = {};
  AdGID = 0;
  m_reward.End();
  StopRewardTimer();
}

// --- what the server allows

void AdDataMgr::OnConfigs(const Ref<net::CSNotifyAdConfigData>& configs) {
  if (configs->IsAll == 1) m_dictAdCfg.Clear();
  for (const auto& config : Entries(configs->AdTypeConfigDataList, configs->AdTypeCount)) {
    m_dictAdCfg[static_cast<AdType>(config->AdType)] = config;
  }
  ListPreloads();
  if (!m_init) {
    VqQexAdLib::Init(this);
    m_haveAbLib = QexPlatform::IsPcOrEditorPlatform() || VqQexAdLib::HaveAdLib();
    m_init = true;
  }
  GameEvent::Get<IADLogic>().AdCfgChg();
  if (IsHasPassAdPrivilege()) return;
  // Wait a moment: the server may tell of an ad-free card, and then no video is needed.
  GameTimerMgr::Instance().CreateOnceTimer("AdDataMgr.Preload", 0.5f,
                                           GameTimerAction::Of<&AdDataMgr::Preload>(this));
}

void AdDataMgr::ListPreloads() {
  m_preloadStr.clear();
  m_InterstitialCodeIdStr.clear();
  for (const auto& [type, config] : m_dictAdCfg) {
    const auto& texts = config->ShowAdParam;
    const bool isKnown = m_adParamId >= 0 && m_adParamId < static_cast<int32_t>(texts.Count());
    const Ref<VqJsonData> json = VqJson::Deserialize(texts[isKnown ? static_cast<size_t>(m_adParamId) : 0]);
    if (!json || !json->IsTableType()) continue;
    if (config->IsNeedPreload == 1) AddTo(m_preloadStr, *json, "CodeId");
    AddTo(m_InterstitialCodeIdStr, *json, "InterstitialCodeId");
  }
}
void AdDataMgr::Preload() {
  if (IsHasPassAdPrivilege() || !m_isHasPreLoadLib) return;
  if (m_preloadStr.empty() && m_InterstitialCodeIdStr.empty()) return;
  VqQexAdLib::PrepareGameLoadAd(m_preloadStr, m_InterstitialCodeIdStr);
}

void AdDataMgr::OnCounts(CSMsgResult result, const Ref<net::CSNotifyAdData>& counts) {
  m_dictAdData.Clear();
  if (QexUtil::CheckHaveError<net::CSNotifyAdData>(result, counts)) return;
  for (const auto& entry : Entries(counts->AdTypeDataList, counts->AdTypeCount)) {
    m_dictAdData[static_cast<AdType>(entry->AdType)] = entry;
  }
  GameEvent::Get<IADLogic>().OnADDataChange();
}

int32_t AdDataMgr::GetAdMaxWatchNum(AdType adType) const {
  const Ref<net::CSAdConfigDataEntry> config = GetAdCfg(adType);
  return config ? config->MaxWatchNum : 0;
}
int32_t AdDataMgr::GetAdHasWatchNum(AdType adType) const {
  const Ref<net::CSAdTypeDataEntry> counts = GetAdData(adType);
  return counts ? counts->WatchNum : 0;
}
int32_t AdDataMgr::GetAdCanWatchNum(AdType adType) const {
  return CanShowAd(adType) ? GetAdMaxWatchNum(adType) - GetAdHasWatchNum(adType) : 0;
}
bool AdDataMgr::CanShowAd(AdType adType) const {
  const Ref<net::CSAdConfigDataEntry> config = GetAdCfg(adType);
  return config && config->IsClose == 0 && CheckADIsOpen();
}
bool AdDataMgr::CheckADIsOpen() const {
  return m_haveAbLib && ActivityDataMgr::Instance().IsActivtyOpen(ResDef::ActivityType::ACTIVITY_TYPE_WATCH_AD);
}
bool AdDataMgr::CanPassAd(AdType adType) const {
  const Ref<net::CSAdConfigDataEntry> config = GetAdCfg(adType);
  const Ref<net::CSAdTypeDataEntry> counts = GetAdData(adType);
  return IsHasPassAdPrivilege() && counts && config && int64_t{counts->TeQuanNum} < config->TeQuanNum;
}
bool AdDataMgr::IsHasPassAdPrivilege() const { return AdFreeCardDataMgr::Instance().IsInCardTime(); }

// --- one advert, from the tap to the video

void AdDataMgr::ReqADSaveParam(AdType adType, List<int32_t> parList) {
  Request<net::CSAdSaveParamReq> request;
  const size_t most = request->Param.Max();
  if (parList.size() > most) {
    VqLogger::Error("Param 数组超过最大值");
    parList.resize(most);
  }
  request->AdType = ToInt(adType);
  for (int32_t value : parList) request->Param[static_cast<size_t>(request->ParamCnt++)] = value;
  request.Send<net::CSAdSaveParamRes>(this, [this, adType](const auto&) { ShowAd(adType); });
}

void AdDataMgr::ShowAd(AdType adType, Handle<Object> inBattle) {
  m_hasGetAdAward = false;
  Log(ToInt(adType), net::WatchAdActionType::WATCH_AD_TYPE_CLICK);
  if (GetADRemainCnt(adType) < 1) {
    ShowTip(20360009);
    return GameEvent::Get<IADLogic>().AdPlayFail(adType);
  }
  m_useTicket = false;
  m_curShowAdType = adType;
  if (CanPassAd(adType)) return OnSuccess(Skipped(PlatformText(adType), "vipSkip"));

  const int32_t ticket = GetAdCfg(adType)->FreeAdItemId;
  const int32_t tickets = ticket > 0 ? ActorHelper::GetItemCountByItemId(static_cast<uint32_t>(ticket)) : 0;
  tickets > 0 ? AskForTicket(adType, tickets, inBattle) : Play(adType, true);
}

// The text that the platform's library gets with an advert, and gives back with its answer.
std::string AdDataMgr::PlatformText(AdType adType) const {
  const Ref<net::CSAdConfigDataEntry> config = GetAdCfg(adType);
  auto json = MakeRef<VqJsonData>();
  if (m_adParamId >= 0 && m_adParamId < static_cast<int32_t>(config->ShowAdParam.Count())) {
    json = VqJson::Deserialize(config->ShowAdParam[static_cast<size_t>(m_adParamId)]);
  } else {
    json->AddDictData("Extra", NumberText(ToInt(adType)));
  }
  return json ? VqJson::Serialize(json).value_or("") : "";
}

void AdDataMgr::AskForTicket(AdType adType, int32_t tickets, Handle<Object> inBattle) {
  // In a team the battle goes on behind the question, and what the advert is for may be over before he answers.
  const auto unlessOver = [this, inBattle, isForBattle = static_cast<bool>(inBattle)](auto goOn) {
    constexpr int32_t kChanged = 20010166;
    return Delegate<void()>::Fn(this, [=] {
      const bool isOver = isForBattle && (!inBattle || !Features().IsInBattle());
      isOver ? ShowTip(kChanged) : goOn();
    });
  };
  auto question = MakeRef<ButtonTipTitleConfirmUIParam>();
  question->m_title = G::R(texts::kNotice);
  question->m_content = G::R(20360010, tickets);
  question->m_arrBtnName = {G::R(21001007), G::R(texts::kOk), ""};
  question->SetClickAction(0, unlessOver([this, adType] { Play(adType, false); }));
  question->SetClickAction(1, unlessOver([this, adType] { UseTicket(adType); }));
  GameEvent::Get<ICommUI>().ShowTipTitleConfirmUI(question);
}
void AdDataMgr::UseTicket(AdType adType) {
  if (!GetAdCfg(adType) || IsTooSoon(adType)) return;
  m_useTicket = true;
  OnSuccess(Skipped(PlatformText(adType), "useItem"));
  m_dictAdLastTime[adType] = TimeUtil::GetServerSeconds();
}

bool AdDataMgr::IsTooSoon(AdType adType) const {
  const int32_t since = TimeUtil::GetServerSeconds() - m_dictAdLastTime.Get(adType);
  if (since > GetAdCfg(adType)->WatchInterval) return false;
  ShowTip(20360011);
  return true;
}

// The player may have been asked first. By now the server can have taken the advert back, so it is looked up
// again.
void AdDataMgr::Play(AdType adType, bool pausesBattle) {
  if (!GetAdCfg(adType) || IsTooSoon(adType)) return;
  m_useTicket = false;
  if (QexPlatform::IsPcOrEditorPlatform()) {
    m_reward.Begin();
    QexUtil::ExcuteGM(Format("watchad {0}", ToInt(adType)));
  } else {
    GameEvent::Get<ICommUI>().ShowWaitUI(kVideoWait);
    m_isPlaying = true;
    VqQexAdLib::ShowVideoAd(PlatformText(adType));
    ReportToSdk("ADClick");
    if (pausesBattle) PauseBattle(true);
  }
  m_dictAdLastTime[adType] = TimeUtil::GetServerSeconds();
}

// --- other offers that come with adverts

void AdDataMgr::OnHelpBox(const Ref<net::CSNotifyHelpBoxData>& offer) {
  m_helpBoxData = offer;
  if (offer->IsBuy == 0 || offer->IsFreeBootyAward == 0) ShowHelpBoxUI = true;
}
void AdDataMgr::ReqBuyHelpBox() { Request<net::CSBuyHelpBoxReq>().Send<&AdDataMgr::OnHelpBoxBought>(this); }
void AdDataMgr::OnHelpBoxBought(const Ref<net::CSBuyHelpBoxRes>& reply) {
  ClearHelpBoxData();
  GameEvent::Get<ICommUI>().BuyHelpBoxSucc();
  GameEvent::Get<ICommUI>().ShowGetRewardUI(reply->BootyList);
}
void AdDataMgr::ReqCancleHelpBox() {
  Request<net::CSCancelHelpBoxReq>().Send<net::CSCancelHelpBoxRes>(
      this, [](const auto&) { Upcall<IUiUpcalls>().CloseWindow("HelpBoxUI"); });
}
void AdDataMgr::OnSupplyGift(const Ref<net::CSNotifySupplyGiftData>& offer) {
  m_supplyData = offer;
  ShowSupplyBoxUI = true;
  GameEvent::Get<ICommUI>().HandSupplyData();
}

void InGame_game_advert() {
  AddSystem<AdFreeCardDataMgr>();
  AddModule<AdDataMgr, AdFreeCardNetMgr>();
  Features().ResendWatchedAdvert = [] { AdData().DoResendFinWatchAD(); };
}
