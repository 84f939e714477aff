// The crash reporter: posts errors, caught or not, to the address in the settings. Without an address it sends
// nothing.
#pragma once

#include <set>

#include "base/console.h"
#include "base/dict.h"
#include "core/service/vq_bugly.h"

class CrashReport : public IBugly {
 public:
  void Init(const std::string& appID, bool enableDebug, const std::string& channelName,
            const std::string& assetVersion) override;
  void SetUserID(const std::string& userId) override { m_userId = userId; }
  // Sends an error only once in a run, whatever numbers its text names, and a hundred at most: one that occurs in
  // every frame would flood the service.
  void ReportException(const std::string& exception, const std::string& message,
                       const std::string& stackTrace) override;
  void AddSceneData(const std::string& key, const std::string& value) override { m_sceneData[key] = value; }

 private:
  void OnConsoleMessage(ConsoleKind kind, const std::string& message, const std::string& stackTrace);

  bool m_inited = false;
  std::string m_appId;
  std::string m_channel;
  std::string m_version;
  std::string m_userId;
  Dict<std::string, std::string> m_sceneData;
  std::set<std::string> m_sent;
};
