#include "net/report/web_gl_log_report.h"

#include "core/log/b_logger.h"
#include "core/package/mini_game_lib.h"
#include "net/report/event_log_report.h"

WebGlLogReport::WebGlLogReport() { console::OnMessage.Add<&WebGlLogReport::OnConsoleMessage>(this); }
WebGlLogReport::~WebGlLogReport() { console::OnMessage.Remove<&WebGlLogReport::OnConsoleMessage>(this); }

void WebGlLogReport::OnConsoleMessage(ConsoleKind kind, const std::string& message,
                                      const std::string& stackTrace) {
  if (kind == ConsoleKind::Warning) MiniGameLib::Host().RealtimeWarn(message);
  if (kind != ConsoleKind::Exception) return;
  EventLogReport& report = EventLogReport::Instance();
  std::string state = "[LastCmdId]:" + report.GetLastRecvCMDInfo() + ".[TopUIInfo]:" + report.GetTopUiInfo();
  BLogger::Info("{0}", state);
  ReportException("", message, stackTrace + ". otherInfo:" + state);
}

void WebGlLogReport::ReportException(const std::string& exception, const std::string& message,
                                     const std::string& stackTrace) {
  EventLogReport::Instance().ReportWebGLEvent("event_script_exception", exception, message, stackTrace, true);
}
void WebGlLogReport::ReportFatalLog(const std::string& exception, const std::string& message) {
  EventLogReport::Instance().ReportWebGLEvent("event_fatal_log", exception, message, "", true);
}
void WebGlLogReport::ReportPreloadLog(const std::string& exception, const std::string& message) {
  EventLogReport::Instance().ReportWebGLEvent("event_preload_log", exception, message, "", false);
}
void WebGlLogReport::ReportDownloadAssetFatal(const std::string& exception, const std::string& message) {
  EventLogReport::Instance().ReportWebGLEvent("event_download_asset_fatal", exception, message, "", false);
}
void WebGlLogReport::SetGetTopUiNameFunc(Delegate<std::string()> function) {
  EventLogReport::Instance().SetGetTopUiNameFunc(std::move(function));
}
