#include "game/update/download_mgr.h"

#include <algorithm>

#include "core/file/vq_file_util.h"
#include "core/log/b_logger.h"
#include "engine/frame/clock.h"

HttpDownloader::~HttpDownloader() {
  if (m_webRequest) m_webRequest->Cancel();
}

void HttpDownloader::StartDownload(const DownloadInfo& info, Delegate<void(const DownloadInfo&)> callback) {
  m_info = info;
  m_info.m_status = DownloadStatus::STATUS_RUNNING;
  m_info.error.clear();
  m_callback = std::move(callback);
  m_since = Clock::UnscaledTime();
  m_webRequest = Web::Send({.Address = info.urlPath, .Timeout = 0},
                           Delegate<void(WebRequest&)>::Of<&HttpDownloader::OnAnswer>(this));
}

void HttpDownloader::StopDownload() {
  if (m_info.m_status != DownloadStatus::STATUS_RUNNING) return;
  m_webRequest->Cancel();
  End(DownloadStatus::STATUS_STOPPED);
}

void HttpDownloader::OnAnswer(WebRequest& answer) {
  m_info.error = answer.Error;
  if (answer.Succeeded() && !VqFileUtil::WriteToFile(m_info.localFilePath, answer.Bytes)) {
    m_info.error = "the file can't be written";
  }
  End(m_info.error.empty() ? DownloadStatus::STATUS_SUCCESSFUL : DownloadStatus::STATUS_FAILED);
}

void HttpDownloader::End(DownloadStatus status) {
  m_info = GetInfo();
  m_info.speed = 0;
  m_info.m_status = status;
  m_callback(DownloadInfo(m_info));  // may begin the next one
}

DownloadInfo HttpDownloader::GetInfo() const {
  DownloadInfo info = m_info;
  if (info.m_status != DownloadStatus::STATUS_RUNNING) return info;
  const double seconds = Clock::UnscaledTime() - m_since;
  info.downloadedSize = static_cast<int32_t>(m_webRequest->Bytes.size());
  info.speed = seconds > 0 ? static_cast<int32_t>(info.downloadedSize / seconds) : 0;
  return info;
}

DownloadMgr::DownloadMgr(Units units, int32_t maxRetryCount, Complete completeCallback)
    : m_arrDownloadUnit(std::move(units)),
      m_maxRetryCount(maxRetryCount),
      m_completeCallback(std::move(completeCallback)) {}

void DownloadMgr::AddDownload(const std::string& urlPath, const std::string& localFilePath, int32_t contentSize,
                              int32_t priority) {
  DownloadInfo info;
  info.urlPath = urlPath;
  info.localFilePath = localFilePath;
  info.contentSize = contentSize;
  info.priority = priority;
  if (!m_dicInfo.Add(localFilePath, info)) return BLogger::Warning("AddDownload Duplicate : {0}", localFilePath);
  m_listWaiting.push_back(localFilePath);
}

void DownloadMgr::UpdatePriority(const std::string& localFilePath, int32_t priority) {
  DownloadInfo* info = m_dicInfo.Find(localFilePath);
  if (!info) return;
  info->priority = priority;
  SortByPriority();
}

void DownloadMgr::SortByPriority() {
  auto priorityOf = [this](const std::string& path) { return m_dicInfo.Find(path)->priority; };
  std::stable_sort(m_listWaiting.begin(), m_listWaiting.end(),
                   [&](const std::string& a, const std::string& b) { return priorityOf(a) < priorityOf(b); });
}

void DownloadMgr::StartDownload() {
  m_isPause = false;
  ContinueDownload();
}

void DownloadMgr::StopDownload() {
  m_isPause = true;
  for (auto& unit : m_arrDownloadUnit) unit->StopDownload();
}

void DownloadMgr::ClearAll() {
  StopDownload();
  m_dicInfo.Clear();
  m_listWaiting.clear();
}

void DownloadMgr::Update() {
  if (!m_isPause && Clock::UnscaledTime() >= m_waitUntil) ContinueDownload();
}

void DownloadMgr::ContinueDownload() {
  for (auto& unit : m_arrDownloadUnit) {
    if (m_isPause || m_listWaiting.empty()) return;
    if (unit->GetInfo().m_status == DownloadStatus::STATUS_RUNNING) continue;
    DownloadInfo info = *m_dicInfo.Find(m_listWaiting.front());
    m_listWaiting.erase(m_listWaiting.begin());
    unit->StartDownload(info, Delegate<void(const DownloadInfo&)>::Of<&DownloadMgr::DownloadComplete>(this));
  }
}

void DownloadMgr::DownloadComplete(const DownloadInfo& info) {
  constexpr double kRest = 0.5;
  std::string path = info.localFilePath;
  DownloadInfo* known = m_dicInfo.Find(path);
  if (!known) return BLogger::Warning("BackgroundDownload FileName Not Found : {0}", path);
  int32_t retries = known->retryCount;
  *known = info;
  known->retryCount = retries;
  switch (info.m_status) {
    case DownloadStatus::STATUS_SUCCESSFUL: return m_completeCallback(path, true);
    case DownloadStatus::STATUS_STOPPED: m_listWaiting.insert(m_listWaiting.begin(), path); return;
    case DownloadStatus::STATUS_FAILED: break;
    default: return BLogger::Warning("BackgroundDownload Status Error : {0}", static_cast<int32_t>(info.m_status));
  }
  BLogger::Warning("BackgroundDownload Error : {0} \n {1} \n retryCount = {2}", info.error, path, retries);
  VqFileUtil::DeleteFile(path);
  if (known->retryCount++ >= m_maxRetryCount) return m_completeCallback(path, false);
  m_listWaiting.insert(m_listWaiting.begin(), path);
  m_waitUntil = Clock::UnscaledTime() + kRest;
}

int32_t DownloadMgr::GetDownloadSpeed() const {
  int32_t speed = 0;
  for (const auto& unit : m_arrDownloadUnit) speed += unit->GetInfo().speed;
  return speed;
}

int32_t DownloadMgr::GetDownloadingSize() const {
  int32_t size = 0;
  for (const auto& unit : m_arrDownloadUnit) {
    DownloadStatus status = unit->GetInfo().m_status;
    bool counts = status == DownloadStatus::STATUS_RUNNING || status == DownloadStatus::STATUS_STOPPED;
    size += counts ? unit->GetInfo().downloadedSize : 0;
  }
  return size;
}
