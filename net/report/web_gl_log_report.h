// Sends script errors, fatal log lines and failed loads of web builds to analytics. Other builds don't register
// it, so they send nothing.
#pragma once

#include "base/console.h"
#include "core/singleton/base_cls_template.h"

class IWebGLLogReport {
 public:
  virtual ~IWebGLLogReport() = default;
  virtual void ReportException(const std::string& exception, const std::string& message,
                               const std::string& stackTrace) = 0;
  virtual void ReportFatalLog(const std::string& exception, const std::string& message) = 0;
  virtual void ReportPreloadLog(const std::string& exception, const std::string& message) = 0;
  virtual void ReportDownloadAssetFatal(const std::string& exception, const std::string& message) = 0;
  virtual void SetGetTopUiNameFunc(Delegate<std::string()> function) = 0;
};

struct VqWebGLLogReport : BaseClsTemplate<IWebGLLogReport> {
  static void ReportException(const std::string& exception, const std::string& message,
                              const std::string& stackTrace) {
    if (m_imp) m_imp->ReportException(exception, message, stackTrace);
  }
  static void ReportFatalLog(const std::string& exception, const std::string& message) {
    if (m_imp) m_imp->ReportFatalLog(exception, message);
  }
  static void ReportPreloadLog(const std::string& exception, const std::string& message) {
    if (m_imp) m_imp->ReportPreloadLog(exception, message);
  }
  static void ReportDownloadAssetFatal(const std::string& exception, const std::string& message) {
    if (m_imp) m_imp->ReportDownloadAssetFatal(exception, message);
  }
  static void SetGetTopUiNameFunc(Delegate<std::string()> function) {
    if (m_imp) m_imp->SetGetTopUiNameFunc(std::move(function));
  }
};

// Listens to the log console as soon as it is made.
class WebGlLogReport : public IWebGLLogReport {
 public:
  WebGlLogReport();
  ~WebGlLogReport() override;

  void ReportException(const std::string& exception, const std::string& message,
                       const std::string& stackTrace) override;
  void ReportFatalLog(const std::string& exception, const std::string& message) override;
  void ReportPreloadLog(const std::string& exception, const std::string& message) override;
  void ReportDownloadAssetFatal(const std::string& exception, const std::string& message) override;
  void SetGetTopUiNameFunc(Delegate<std::string()> function) override;

 private:
  void OnConsoleMessage(ConsoleKind kind, const std::string& message, const std::string& stackTrace);
};
