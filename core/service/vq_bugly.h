// Hands caught errors to the crash reporter, if the package has one.
#pragma once

#include <string>

#include "core/singleton/base_cls_template.h"

// Does nothing before Init.
class IBugly {
 public:
  virtual ~IBugly() = default;
  virtual void Init(const std::string& /*appID*/, bool /*enableDebug*/, const std::string& /*channelName*/,
                    const std::string& /*assetVersion*/) {}
  virtual void SetUserID(const std::string& /*userId*/) {}
  virtual void ReportException(const std::string& exception, const std::string& message,
                               const std::string& stackTrace) = 0;
  // Adds a value that is sent with every later report.
  virtual void AddSceneData(const std::string& /*key*/, const std::string& /*value*/) {}
};

struct VqBugly : BaseClsTemplate<IBugly> {
  // Starts the reporter, once, unless the package's settings switch reports off. Needs the room `report`.
  static void Init(const std::string& channelName, const std::string& assetVersion);
  static void SetUserID(const std::string& userID) {
    if (m_imp) m_imp->SetUserID(userID);
  }
  static void ReportException(const std::string& exception, const std::string& message,
                              const std::string& stackTrace) {
    if (m_imp) m_imp->ReportException(exception, message, stackTrace);
  }
  static void AddSceneData(const std::string& key, const std::string& value) {
    if (m_imp) m_imp->AddSceneData(key, value);
  }
};
