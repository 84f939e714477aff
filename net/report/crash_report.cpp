#include "net/report/crash_report.h"

#include "core/json/json_text.h"
#include "core/package/base_config_info.h"
#include "core/settings/settings.h"
#include "engine/platform/platform.h"
#include "net/http/http_connection.h"

namespace {
Ref<VqJsonData> DeviceData() {
  DeviceFacts device = Platform::Get().Device();
  auto data = MakeRef<VqJsonData>();
  data->AddDictData("ScreenSolution", Format("{0}x{1}", device.ScreenWidth, device.ScreenHeight));
  data->AddDictData("deviceModel", device.Model);
  data->AddDictData("deviceName", device.Name);
  data->AddDictData("deviceType", device.Kind);
  data->AddDictData("deviceUId", device.Id);
  data->AddDictData("gDId", NumberText(device.GraphicsId));
  data->AddDictData("gDName", device.GraphicsName);
  data->AddDictData("gDVdr", device.GraphicsVendor);
  data->AddDictData("gDVer", device.GraphicsVersion);
  data->AddDictData("gDVdrID", NumberText(device.GraphicsVendorId));
  data->AddDictData("graphicsMemorySize", NumberText(device.GraphicsMegabytes));
  data->AddDictData("systemMemorySize", NumberText(device.MemoryMegabytes));
  data->AddDictData("ZundaVersion", device.Engine);
  return data;
}
}  // namespace

void VqBugly::Init(const std::string& channelName, const std::string& assetVersion) {
  static bool inited = false;
  if (BaseConfigInfo::BuglyDisable || inited || !m_imp) return;
  m_imp->Init(BaseConfigInfo::BuglyAppID, BaseConfigInfo::BuglyDebug, channelName, assetVersion);
  inited = true;
}

void CrashReport::Init(const std::string& appID, bool, const std::string& channelName,
                       const std::string& assetVersion) {
  m_inited = true;
  m_appId = appID;
  m_channel = channelName;
  m_version = assetVersion;
  console::OnMessage.Add<&CrashReport::OnConsoleMessage>(this);
}

void CrashReport::OnConsoleMessage(ConsoleKind kind, const std::string& message, const std::string& stackTrace) {
  if (kind == ConsoleKind::Exception) ReportException("exception", message, stackTrace);
}

void CrashReport::ReportException(const std::string& exception, const std::string& message,
                                  const std::string& stackTrace) {
  constexpr size_t kMost = 100;
  if (!m_inited || !Settings::Has("crash_url") || m_sent.size() >= kMost) return;
  // With another number, such as a time or an item, it is the same fault; at another place of the program it
  // isn't.
  std::string fault = exception + message;
  std::erase_if(fault, [](char each) { return each >= '0' && each <= '9'; });
  if (!m_sent.insert(fault + stackTrace).second) return;
  auto report = MakeRef<VqJsonData>();
  report->AddDictData("exception", exception);
  report->AddDictData("message", message);
  report->AddDictData("stackTrace", stackTrace);
  report->AddDictData("user", m_userId);
  report->AddDictData("channel", m_channel);
  report->AddDictData("version", m_version);
  auto scene = MakeRef<VqJsonData>();
  for (const auto& [key, value] : m_sceneData) scene->AddDictData(key, value);
  if (!m_sceneData.Empty()) report->AddDictData("scene", scene);
  report->AddDictData("device", DeviceData());

  constexpr int32_t kTimeout = 10;  // seconds
  HttpRequestParam param;
  param.m_form = {{"appid", m_appId}, {"data", WriteJson(report)}};
  HttpConnection::Instance().QueueRequest(Settings::Get("crash_url"), param, {}, kTimeout, false);
}
