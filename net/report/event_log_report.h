// Sends milestones of start-up and login, adverts and web errors to the analytics service in the settings. Without
// its address, and in builds without the platform kit, nothing is sent.
#pragma once

#include "base/delegate.h"

#include "core/json/vq_json_data.h"
#include "core/service/vq_event_log_report.h"
#include "core/singleton/singleton.h"

class EventLogReport : public Singleton<EventLogReport>, public IEventLogReport {
 public:
  // With `isFirstReport` the event is sent only once per installation.
  void ReportEvent(const std::string& eventName, const std::string& error, const ExtraParam& extraParam,
                   bool isFirstReport) override {
    Report(eventName, {}, error, extraParam, isFirstReport);
  }
  void ReportEvent(const std::string& eventName, float duration, const std::string& error,
                   const ExtraParam& extraParam, bool isFirstReport) {
    Report(eventName, duration, error, extraParam, isFirstReport);
  }
  // With `checkTimes` an event is sent at most once in two minutes.
  void ReportWebGLEvent(const std::string& eventLogType, const std::string& exception, const std::string& message,
                        const std::string& stackTrace, bool checkTimes);

  void UpdatePlayerInfo(const std::string& authUin, const std::string& playerName,
                        const std::string& serverId) override;
  void UpdateMapId(const std::string& mapId) override { m_curMapId = mapId; }
  void SetClientIP(const std::string& clientIP) override { m_clientIP = clientIP; }
  void SetLastRecvCMDId(int32_t cmdId) override { m_lastCmdId = cmdId; }
  void SetGetTopUiNameFunc(Delegate<std::string()> function) { m_getTopUiNameFunc = std::move(function); }
  std::string GetClientGuid() override;
  std::string GetLastRecvCMDInfo() const { return NumberText(m_lastCmdId); }
  std::string GetTopUiInfo() const { return m_getTopUiNameFunc(); }

 private:
  void Report(const std::string& eventName, std::optional<float> duration, const std::string& error,
              const ExtraParam& extraParam, bool isFirstReport);
  Ref<VqJsonData> MakeRecord(const std::string& eventName, Ref<VqJsonData> properties);
  Ref<VqJsonData> MakeProperties();
  void Send(const std::string& appId, const Ref<VqJsonData>& record);

  std::string m_clientIP = "127.0.0.1";
  std::string m_authUin;
  std::string m_playerName;
  std::string m_serverId;
  std::string m_curMapId;
  double m_lastReportTime = 0;
  Delegate<std::string()> m_getTopUiNameFunc;
  int32_t m_lastCmdId = 0;
};
