// Fetches files in the background while the game runs: by priority, a few at a time. A failed file is tried again
// a little later, up to a limit.
//
//   DownloadMgr downloads(units, 3, onComplete);   // and downloads.Update() every frame
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/delegate.h"
#include "base/dict.h"
#include "engine/web/web.h"

enum class DownloadStatus : int32_t {
  STATUS_NONE,
  STATUS_RUNNING,
  STATUS_STOPPED,
  STATUS_SUCCESSFUL,
  STATUS_FAILED
};

struct DownloadInfo {
  std::string urlPath;
  std::string localFilePath;
  int32_t contentSize = 0;
  int32_t priority = 0;  // the lowest first
  DownloadStatus m_status = DownloadStatus::STATUS_NONE;
  int32_t downloadedSize = 0;
  int32_t speed = 0;  // bytes a second
  int32_t retryCount = 0;
  std::string error;
};

// Fetches one file after the other. Says on the main thread how each ended.
class IDownloadUnit {
 public:
  virtual ~IDownloadUnit() = default;
  virtual void StartDownload(const DownloadInfo& info, Delegate<void(const DownloadInfo&)> callback) = 0;
  virtual void StopDownload() = 0;
  virtual DownloadInfo GetInfo() const = 0;  // running while it works
};

// From a web server into a file.
class HttpDownloader : public IDownloadUnit {
 public:
  ~HttpDownloader() override;
  void StartDownload(const DownloadInfo& info, Delegate<void(const DownloadInfo&)> callback) override;
  void StopDownload() override;
  DownloadInfo GetInfo() const override;

 private:
  void OnAnswer(WebRequest& answer);
  void End(DownloadStatus status);

  DownloadInfo m_info;
  Delegate<void(const DownloadInfo&)> m_callback;
  Ref<WebRequest> m_webRequest;
  double m_since = 0;
};

class DownloadMgr {
 public:
  using Units = std::vector<std::unique_ptr<IDownloadUnit>>;
  // Hears of each file once: whether it is there.
  using Complete = Delegate<void(const std::string& localFilePath, bool success)>;

  // Stands still until StartDownload.
  DownloadMgr(Units units, int32_t maxRetryCount, Complete completeCallback);

  // A file that is known already keeps its first entry.
  void AddDownload(const std::string& urlPath, const std::string& localFilePath, int32_t contentSize,
                   int32_t priority);
  void UpdatePriority(const std::string& localFilePath, int32_t priority);
  void StartDownload();
  void StopDownload();
  void ClearAll();
  void Update();

  int32_t GetDownloadSpeed() const;
  int32_t GetDownloadingSize() const;

 private:
  void ContinueDownload();
  void DownloadComplete(const DownloadInfo& info);
  void SortByPriority();

  Units m_arrDownloadUnit;
  int32_t m_maxRetryCount;
  Complete m_completeCallback;
  Dict<std::string, DownloadInfo> m_dicInfo;  // every file ever added, by its local path
  std::vector<std::string> m_listWaiting;
  double m_waitUntil = 0;  // after a failure
  bool m_isPause = true;
};
