// Reports milestones of the start-up to the analytics service, each once per installation.
#pragma once

#include <string>

#include "engine/frame/clock.h"
#include "net/report/event_log_report.h"

inline void ReportStep(const std::string& event, const std::string& error = "") {
  EventLogReport::Instance().ReportEvent(event, error, {}, true);
}

// Measures the time since it was made.
class Stopwatch {
 public:
  double Seconds() const { return Clock::SinceStart() - m_begin; }
  void Report(const std::string& event, const IEventLogReport::ExtraParam& extra = {}) const {
    EventLogReport::Instance().ReportEvent(event, static_cast<float>(Seconds()), "", extra, true);
  }

 private:
  double m_begin = Clock::SinceStart();
};
