// Milestones of start-up, login and adverts, for analytics. Most are sent once per installation.
#pragma once

#include <string>

#include "base/dict.h"
#include "base/format.h"
#include "core/singleton/base_cls_template.h"

// No method has a default body, so a method added here must be written in each service as well.
class IEventLogReport {
 public:
  using ExtraParam = Dict<std::string, std::string>;

  virtual ~IEventLogReport() = default;
  // `isFirstReport` marks an event that counts once per installation. Nothing in this header
  // remembers what was sent, so keeping to that is up to the service. The calls below leave
  // `error` empty.
  virtual void ReportEvent(const std::string& eventName, const std::string& error, const ExtraParam& extraParam,
                           bool isFirstReport) = 0;
  virtual void UpdatePlayerInfo(const std::string& authUin, const std::string& playerName,
                                const std::string& serverId) = 0;
  virtual void UpdateMapId(const std::string& mapId) = 0;
  virtual void SetClientIP(const std::string& clientIP) = 0;
  virtual void SetLastRecvCMDId(int32_t cmdId) = 0;
  virtual std::string GetClientGuid() = 0;
};

// Milestones go through Step or First, adverts through Always; all of them end in ReportEvent.
// Without a service an event is dropped, not kept for later, so the service must be registered
// before the first milestone. The event names are sent as written: changing one starts a new event
// for whoever evaluates the reports.
struct VqEventLogReport : BaseClsTemplate<IEventLogReport> {
  using ExtraParam = IEventLogReport::ExtraParam;

  // `uin`: the account, 0 when there is none yet.
  static void StartGetServerList(uint32_t uin) { Step("event_start_get_server_list", uin); }
  static void EndGetServerList(uint32_t uin) { Step("event_end_get_server_list", uin); }
  // The version check goes through First directly and so carries no account, unlike the steps
  // around it.
  static void StartCheckVersion() { First("event_start_check_ver", {}); }
  static void EndCheckVersion() { First("event_end_check_ver", {}); }
  static void StartSelectServer(uint32_t uin) { Step("event_start_select_server", uin); }
  static void EndSelectServer(uint32_t uin) { Step("event_end_select_server", uin); }
  static void StartEnterServer(uint32_t uin) { Step("event_start_enter_sever", uin); }
  static void EndEnterServer(uint32_t uin) { Step("event_end_enter_server", uin); }
  static void StartEnterGameScene(uint32_t uin) { Step("event_start_enter_game_scene", uin); }
  static void EndEnterGameScene(uint32_t uin) { Step("event_end_enter_game_scene", uin); }
  static void EndCreateRole(uint32_t uin) { Step("event_end_create_role", uin); }
  static void StartLoadingUi(uint32_t uin) { Step("event_start_loading_ui", uin); }
  static void EndLoadingUi(uint32_t uin) { Step("event_end_loading_ui", uin); }

  // Adverts can come many times in a session, so these four are sent with `isFirstReport` false.
  // The caller supplies all the details; no account is added.
  static void ReportAdErrorInfo(const ExtraParam& extraParam) { Always("event_ad_error_info", extraParam); }
  static void ReportAdRequestInfo(const ExtraParam& extraParam) { Always("Adrequest", extraParam); }
  static void ReportAdDisplayInfo(const ExtraParam& extraParam) { Always("AdDisplay", extraParam); }
  static void ReportAdEndInfo(const ExtraParam& extraParam) { Always("Adend", extraParam); }

  static void UpdatePlayerInfo(const std::string& authUin, const std::string& playerName,
                               const std::string& serverId) {
    if (m_imp) m_imp->UpdatePlayerInfo(authUin, playerName, serverId);
  }
  static void UpdateMapId(const std::string& mapId) {
    if (m_imp) m_imp->UpdateMapId(mapId);
  }
  static void SetClientIP(const std::string& clientIP) {
    if (m_imp) m_imp->SetClientIP(clientIP);
  }
  // The number of the message whose handlers run, 0 after them: error reports name it.
  static void SetLastRecvCMDId(int32_t cmdId) {
    if (m_imp) m_imp->SetLastRecvCMDId(cmdId);
  }
  // Empty when there is no service, so callers must cope with a missing id.
  static std::string GetClientGuid() { return m_imp ? m_imp->GetClientGuid() : ""; }

 private:
  // StartLoadingUi(42) becomes First("event_start_loading_ui", {{"uin", "42"}}). An account of 0
  // is sent like any other number, not left out.
  static void Step(const char* eventName, uint32_t uin) { First(eventName, {{"uin", NumberText(uin)}}); }
  static void First(const char* eventName, const ExtraParam& extraParam) {
    if (m_imp) m_imp->ReportEvent(eventName, {}, extraParam, true);
  }
  // Differs from First only in the flag: false tells the service that repeats are wanted.
  static void Always(const char* eventName, const ExtraParam& extraParam) {
    if (m_imp) m_imp->ReportEvent(eventName, {}, extraParam, false);
  }
};
