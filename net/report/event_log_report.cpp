#include "net/report/event_log_report.h"

#include <chrono>

#include "base/date.h"
#include "base/guid.h"
#include "core/json/json_text.h"
#include "core/log/b_logger.h"
#include "core/package/base_config_info.h"
#include "core/package/mini_game_lib.h"
#include "core/package/vq_qex_lib.h"
#include "core/settings/settings.h"
#include "engine/frame/clock.h"
#include "engine/platform/platform.h"
#include "engine/prefs/prefs.h"
#include "net/http/http_connection.h"

namespace {
constexpr double kWebEventPause = 120;

std::string Setting(std::string_view name) { return Settings::Has(name) ? Settings::Get(name) : ""; }

std::string AppId() {
  return BaseConfigInfo::QexReport_appid.empty() ? Setting("analytics_appid") : BaseConfigInfo::QexReport_appid;
}

// Whether the game runs within an app that has analytics of its own.
bool IsInReportingApp() { return MiniGameLib::IsDyGame() || MiniGameLib::IsHWGame(); }

std::string WebClientAppId() {
  if (IsInReportingApp()) return BaseConfigInfo::QexWebReport_Appid;
  return BaseConfigInfo::H5ShuShuAppID.empty() ? Setting("analytics_web_client") : BaseConfigInfo::H5ShuShuAppID;
}
bool IsValid(const std::string& appId) {
  return VqQexLib::IsSDKVersion() && !Setting("analytics_url").empty() && !appId.empty() &&
         !BaseConfigInfo::IsZaVe;
}

int64_t SecondsSince1970() {
  return std::chrono::duration_cast<std::chrono::seconds>(std::chrono::system_clock::now().time_since_epoch())
      .count();
}

std::string FirstStartUpTime() {
  int32_t time = Prefs::GetInt("event_first_start_up");
  if (time == 0) {
    time = static_cast<int32_t>(SecondsSince1970());
    Prefs::SetInt("event_first_start_up", time);
    Prefs::Save();
  }
  return NumberText(time);
}

// Saves at once, because the system may end the game at any time.
void Keep(const std::string& key, const std::string& text) {
  Prefs::SetText(key, text);
  Prefs::Save();
}

void AddFactsOfApp(VqJsonData& properties) {
  IMiniGameLib& app = MiniGameLib::Host();
  const bool isHW = MiniGameLib::IsHWGame();
  const std::string player = isHW ? app.GetHWPlayerId() : app.GetOpenID();
  const std::string& game = BaseConfigInfo::QexWebReport_GameName;
  properties.AddDictData("GameName", game);
  properties.AddDictData(isHW ? "HWPlayerID" : "openid", player);
  properties.AddDictData("#account_id", player);
  properties.AddDictData("app_version", BaseConfigInfo::Version());
  properties.AddDictData("DeviceSystem", app.GetPlatform());
  properties.AddDictData("DeviceWxVersion", app.GetWXVersion());
  properties.AddDictData("DeviceDyVersion", app.GetWXVersion());
  properties.AddDictData("SDKVersion", app.GetWXSDKVersion());
  const size_t split = game.find('_');
  if (split == game.npos || split != game.rfind('_')) return;
  properties.AddDictData("Name", game.substr(0, split));
  properties.AddDictData("RegionName", game.substr(split + 1));
}

const char* NetworkType() {
  switch (Platform::Get().Network()) {
    case NetworkKind::Mobile: return "4G";
    case NetworkKind::Local: return "wifi";
    default: return "unknown";
  }
}
}  // namespace

std::string EventLogReport::GetClientGuid() {
  std::string guid = Prefs::GetText("event_guid");
  if (guid.empty()) {
    guid = MakeGuid();
    Keep("event_guid", guid);
  }
  return guid;
}

void EventLogReport::UpdatePlayerInfo(const std::string& authUin, const std::string& playerName,
                                      const std::string& serverId) {
  m_authUin = authUin;
  m_playerName = playerName;
  m_serverId = serverId;
}

void EventLogReport::Report(const std::string& eventName, std::optional<float> duration, const std::string& error,
                            const ExtraParam& extraParam, bool isFirstReport) {
  std::string appId = AppId();
  if (!IsValid(appId)) return;
  if (isFirstReport) {
    std::string mark = eventName + "firstReport";
    if (!Prefs::GetText(mark).empty()) return;
    Keep(mark, eventName);
  }
  Ref<VqJsonData> properties = MakeProperties();
  for (const auto& [name, value] : extraParam) properties->AddDictData(name, value);
  if (!error.empty()) properties->AddDictData("error", error);
  Ref<VqJsonData> record = MakeRecord(eventName, properties);
  if (duration) record->AddDictData("#duration", *duration);
  Send(appId, record);
}

void EventLogReport::ReportWebGLEvent(const std::string& eventLogType, const std::string& exception,
                                      const std::string& message, const std::string& stackTrace, bool checkTimes) {
  if (VqQexLib::IsSDKVersion()) {
    MiniGameLib::Host().RealtimeError(Format("[{0}][exception]:{1}.[message]:{2}.[stackTrace]:{3}", eventLogType,
                                             exception, message, stackTrace));
  }
  std::string appId = WebClientAppId();
  if (!IsValid(appId)) return;
  if (checkTimes) {
    double now = Clock::UnscaledTime();
    if (m_lastReportTime != 0 && now - m_lastReportTime < kWebEventPause) return;
    m_lastReportTime = now;
  }
  Ref<VqJsonData> properties = MakeProperties();
  properties->AddDictData("exception", exception);
  properties->AddDictData("message", message);
  properties->AddDictData("stackTrace", stackTrace);
  properties->AddDictData("WXVersion", MiniGameLib::Host().GetWXVersion());
  properties->AddDictData("CurMapId", m_curMapId);
  properties->AddDictData("LoadAbErrorInfo", "");  // the service's tables want this member
  if (m_getTopUiNameFunc) properties->AddDictData("CurTopUiName", GetTopUiInfo());
  if (IsInReportingApp()) AddFactsOfApp(*properties);
  Send(appId, MakeRecord(eventLogType, properties));
}

// The service expects the members in this order.
Ref<VqJsonData> EventLogReport::MakeRecord(const std::string& eventName, Ref<VqJsonData> properties) {
  std::string guid = GetClientGuid();
  auto record = MakeRef<VqJsonData>();
  record->AddDictData("#distinct_id", guid);
  record->AddDictData("#type", "track");
  record->AddDictData("#device_id", guid);
  record->AddDictData("#app_version", BaseConfigInfo::AppVer + "." + BaseConfigInfo::AbVersion);
  record->AddDictData("#network_type", NetworkType());
  record->AddDictData("#time", Date::LocalNow().Text("yyyy-MM-dd HH:mm:ss.fff"));
  record->AddDictData("properties", properties);
  record->AddDictData("#event_name", eventName);
  return record;
}

Ref<VqJsonData> EventLogReport::MakeProperties() {
  DeviceFacts device = Platform::Get().Device();
  if (MiniGameLib::IsMiniGame()) {
    IMiniGameLib& app = MiniGameLib::Host();
    device.System = app.GetDeviceOS();
    device.Name = app.GetDeviceName();
    device.Model = app.GetDeviceModel();
  }
  std::string guid = GetClientGuid();
  std::string firstStart = FirstStartUpTime();
  std::string version = BaseConfigInfo::AppVer + "." + BaseConfigInfo::AbVersion;
  auto properties = MakeRef<VqJsonData>();
  properties->AddDictData("qex_appid", Setting("analytics_report_appid"));
  properties->AddDictData("qex_url", Setting("analytics_report_host"));
  properties->AddDictData("eventtime", SecondsSince1970());
  properties->AddDictData("active_time", firstStart);
  properties->AddDictData("regionid", BaseConfigInfo::PlatformName);
  properties->AddDictData("Channel", VqQexLib::IsSDKVersion() ? VqQexLib::GetChannelName() : "Editor");
  properties->AddDictData("OS", device.System);
  properties->AddDictData("DeviceName", device.Name);
  properties->AddDictData("DeviceModel", device.Model);
  properties->AddDictData("AbVersion", version);
  properties->AddDictData("Guid", guid);
  properties->AddDictData("ChannelName", VqQexLib::GetChannelName());
  properties->AddDictData("FirstStartUpTime", firstStart);
  properties->AddDictData("device_id", guid);
  properties->AddDictData("uuid", guid);
  properties->AddDictData("AuthUin", m_authUin);
  properties->AddDictData("playerName", m_playerName);
  properties->AddDictData("ServerId", m_serverId);
  return properties;
}

void EventLogReport::Send(const std::string& appId, const Ref<VqJsonData>& record) {
  HttpRequestParam param;
  param.m_form = {{"appid", appId}, {"data", WriteJson(record)}};
  std::string url = Setting("analytics_url");
  auto done = VqHttpRequest::CallBack::Fn(this, [url](CSMsgResult result, const std::string&) {
    if (result == CSMsgResult::NoError) return;
    BLogger::Warning("Event log report  failed, url:{0}, err: {1}", Web::ForLog(url), result);
  });
  constexpr int32_t kTimeout = 10;  // seconds
  HttpConnection::Instance().QueueRequest(url, param, done, kTimeout, false);
}
