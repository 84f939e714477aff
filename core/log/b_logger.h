// The framework's log: resources, files, sockets and whatever else lies below the game.
//
//   BLogger::Warning("bundle {0} is missing", path);
//
// A level that is off costs one test.
#pragma once

#include "base/error.h"
#include "core/log/log_channel.h"

class BLogger {
 public:
  static void SetLevel(uint32_t level) { s_channel.SetLevel(level); }
  static bool IsSetLevel(uint32_t level) { return s_channel.IsSetLevel(level); }
  static void SetLogHandler(Ptr<BIDLogHandler> handler) { s_channel.SetLogHandler(handler); }
  // For developers, who see warnings and fatal lines as errors.
  static void SetEditorMode(bool on) { m_editorMode = on; }
  static void SetEditorFatalException(bool on) { m_editorFatalException = on; }

  template <class... A>
  static void Debug(std::string_view format, const A&... arguments) {
    if (s_channel.IsOn(BLogLevel::DEBUG)) s_channel.Log(BLogLevel::DEBUG, format, arguments...);
  }
  template <class... A>
  static void Info(std::string_view format, const A&... arguments) {
    if (s_channel.IsOn(BLogLevel::INFO)) s_channel.Log(BLogLevel::INFO, format, arguments...);
  }
  template <class... A>
  static void Warning(std::string_view format, const A&... arguments) {
    if (s_channel.IsOn(BLogLevel::WARNING)) LogForEditor(BLogLevel::WARNING, format, arguments...);
  }
  template <class... A>
  static void Error(std::string_view format, const A&... arguments) {
    if (s_channel.IsOn(BLogLevel::ERROR)) s_channel.Log(BLogLevel::ERROR, format, arguments...);
  }

  // Raises a GameError, unless fatal lines are switched off: so a function must not rely on it to end.
  template <class... A>
  static void Fatal(std::string_view format, const A&... arguments) {
    if (!s_channel.IsOn(BLogLevel::FATAL)) return;
    ReportFatal(format, arguments...);
    throw GameError("fatal error:" + Format(format, arguments...));
  }
  // Writes the same line without raising, for callers that can go on.
  template <class... A>
  static void ReportFatal(std::string_view format, const A&... arguments) {
    if (s_channel.IsOn(BLogLevel::FATAL)) LogForEditor(BLogLevel::FATAL, format, arguments...);
  }

  static void Assert(bool holds) {
    if (!holds) FailAssert("assert failed");
  }
  template <class... A>
  static void Assert(bool holds, std::string_view format, const A&... arguments) {
    if (!holds) FailAssert("assert failed: " + Format(format, arguments...));
  }

  // Like Fatal for developers; for players it only writes the line.
  template <class... A>
  static void EditorFatal(std::string_view format, const A&... arguments) {
    if (m_editorMode && m_editorFatalException) return Fatal(format, arguments...);
    s_channel.Log(BLogLevel::FATAL, format, arguments...);
  }
  template <class... A>
  static void EditorWarning(std::string_view format, const A&... arguments) {
    if (m_editorMode) Warning(format, arguments...);
  }
  static void EditorAssert(bool holds) {
    if (!holds) FailEditorAssert("assert failed");
  }
  template <class... A>
  static void EditorAssert(bool holds, std::string_view format, const A&... arguments) {
    if (!holds) FailEditorAssert("assert failed: " + Format(format, arguments...));
  }

 private:
  template <class... A>
  static void LogForEditor(BLogLevel level, std::string_view format, const A&... arguments) {
    s_channel.Log(level, format, arguments...);
    if (m_editorMode) s_channel.Log(BLogLevel::ERROR, format, arguments...);
  }
  static void FailAssert(const std::string& message);
  static void FailEditorAssert(const std::string& message);

  static constinit inline LogChannel s_channel{false};
  static inline bool m_editorMode = false;
  static inline bool m_editorFatalException = true;
};
