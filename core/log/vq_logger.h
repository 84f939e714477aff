// The game layer's log: data managers, windows, timers, routines.
//
//   VqLogger::Warning("mail {0} has no text", mailId);
#pragma once

#include "core/log/b_logger.h"
#include "core/singleton/base_cls_template.h"

// Saves whether the player has closed the log. Without such an object the log is always open.
class ILogSwitch {
 public:
  virtual ~ILogSwitch() = default;
  virtual bool IsCloseLog() = 0;
  virtual void SetIsCloseLog(bool closed) = 0;  // saves it at once
};

class VqLogger {
 public:
  static void SetLevel(uint32_t level) { s_channel.SetLevel(level); }
  static bool IsSetLevel(uint32_t level) { return s_channel.IsSetLevel(level); }
  static void SetLogHandler(Ptr<IVqLogHandler> handler) { s_channel.SetLogHandler(handler); }
  static void SetEditorMode(bool on) { m_editorMode = on; }

  template <class... A>
  static void Warning(std::string_view format, const A&... arguments) {
    if (s_channel.IsOn(VqLogLevel::WARNING)) s_channel.Log(VqLogLevel::WARNING, format, arguments...);
  }
  template <class... A>
  static void Error(std::string_view format, const A&... arguments) {
    if (s_channel.IsOn(VqLogLevel::ERROR)) s_channel.Log(VqLogLevel::ERROR, format, arguments...);
  }
  // Raises a GameError, unless fatal lines are switched off: so a function must not rely on it to end.
  template <class... A>
  static void Fatal(std::string_view format, const A&... arguments) {
    if (!s_channel.IsOn(VqLogLevel::FATAL)) return;
    ReportFatal(format, arguments...);
    throw GameError(Format(format, arguments...));
  }
  // Writes the same line without raising, for callers that can go on.
  template <class... A>
  static void ReportFatal(std::string_view format, const A&... arguments) {
    if (s_channel.IsOn(VqLogLevel::FATAL)) s_channel.Log(VqLogLevel::FATAL, format, arguments...);
  }

  // Like Fatal for developers; a warning for players.
  template <class... A>
  static void EditorFatal(std::string_view format, const A&... arguments) {
    m_editorMode ? Fatal(format, arguments...) : Warning(format, arguments...);
  }
  template <class... A>
  static void EditorWarning(std::string_view format, const A&... arguments) {
    m_editorMode ? Warning(format, arguments...) : Error(format, arguments...);
  }

  static bool IsCloseLog();
  static void SetIsCloseLog(bool closed);
  // Sets the levels of both loggers. On a PC: all levels, or, if the log is closed, only warnings and fatal lines.
  static void UpdateLogLevel();

 private:
  static constinit inline LogChannel s_channel{true};
  static inline bool m_editorMode = false;
};
