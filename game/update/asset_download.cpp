// The download of an update's files and their installation.
#include <algorithm>
#include <cmath>
#include <limits>

#include "base/error.h"
#include "base/file.h"
#include "core/bundle/asset_bundle_file_mgr.h"
#include "core/cipher/crc32.h"
#include "core/cipher/fast_xxtea.h"
#include "core/log/b_logger.h"
#include "engine/frame/clock.h"
#include "engine/web/web.h"
#include "game/update/asset_version_mgr.h"
#include "game/update/release_util.h"
#include "game/update/seven_zip.h"
#include "game/update/startup_text.h"
#include "game/update/startup_ui.h"

using Texts = StartupTextConfigMgr;
using TextId = StartupTextDefine;

namespace {
constexpr int32_t kMostRetries = 3;
constexpr double kFirstPause = 1;       // seconds before a file is tried again; then twice as long each time
constexpr size_t kFilesUntilMore = 50;  // after a refusal; then one more at once
constexpr int32_t kRest = 206;          // the status of an answer that goes on where an earlier one broke off

// Part of the program's code: only taken with a good checksum, and never run by this client.
bool IsProgramCode(const std::string& path) {
  return path.find(".dll.bytes") != path.npos || path.ends_with("libkroll.so");
}

bool HasCrc(const std::string& bytes, uint32_t crc) {
  return Crc32().ComputeChecksum(BytesOf(std::string_view(bytes))) == crc;
}

// Nothing when it is missing, which an empty file isn't.
std::optional<std::string> ReadWhole(const std::string& path) {
  try {
    return OpenedFile(path).ReadAll();
  } catch (const GameError&) {
    return std::nullopt;
  }
}

std::string Or(std::string text, std::string_view otherwise, const std::string& path) {
  return text.empty() ? Format(otherwise, path) : text;
}
}  // namespace

struct AssetVersionMgr::AssetDownInfo {
  AssetMd5FileInfo Info;
  int32_t Retries = 0;
  double Next = 0;  // when it may be tried again
  Ref<WebRequest> Request{};
  std::string Begun{};  // what had come of the archive when the line broke, until its rest comes
};

// One run over the list of files. Requests in flight end with it.
class AssetVersionMgr::Download {
 public:
  Download(AssetVersionMgr& owner, std::string url, int32_t atOnce) : m_owner(owner), m_url(std::move(url)) {
    m_atOnce = m_mostAtOnce = std::clamp(atOnce, 1, kMostDownloads);
    m_retries = m_atOnce > 1 ? kMostRetries : 0;
    for (const auto& [path, info] : owner.m_downAssetMd5Dict) m_waiting.push_back({info});
    std::reverse(m_waiting.begin(), m_waiting.end());
  }
  ~Download() {
    for (AssetDownInfo& each : m_running) each.Request->Cancel();
  }

  bool IsOver() const { return m_owner.haveErr() || (m_running.empty() && m_waiting.empty()); }
  int64_t Size() const { return m_size + Coming(); }
  const List<std::string>& Finished() const { return m_finished; }

  // Answers how many bytes have arrived since the last step.
  int64_t Step() {
    for (size_t i = m_running.size(); i-- > 0 && !m_owner.haveErr();) Check(i);
    while (!m_owner.haveErr() && IsNextDue()) {
      AssetDownInfo next = std::move(m_waiting.back());
      m_waiting.pop_back();
      if (Reuse(next.Info)) continue;
      WebCall call{.Address = FileUrl(m_url, next.Info.m_md5FilePath), .Timeout = 0};
      // The rest of what is compressed on the way would make no sense.
      if (!next.Begun.empty()) {
        call.Headers = {Format("Range: bytes={0}-", next.Begun.size()), "Accept-Encoding: identity"};
      }
      next.Request = Web::Send(std::move(call));
      m_running.push_back(std::move(next));
    }
    const int64_t before = std::exchange(m_counted, m_arrived + Coming());
    return std::max<int64_t>(m_counted - before, 0);
  }

 private:
  bool IsNextDue() const {
    const bool hasRoom = static_cast<int32_t>(m_running.size()) < m_atOnce;
    return hasRoom && !m_waiting.empty() && Clock::UnscaledTime() >= m_waiting.back().Next;
  }

  // What is there of files that are still on their way: one alone may take minutes.
  int64_t Coming() const {
    size_t size = 0;
    for (const AssetDownInfo& each : m_running) size += std::max(each.Begun.size(), each.Request->Bytes.size());
    for (const AssetDownInfo& each : m_waiting) size += each.Begun.size();
    return static_cast<int64_t>(size);
  }

  bool Reuse(const AssetMd5FileInfo& info) {
    if (info.m_crc == 0 || !IsPlainRelative(info.m_md5FilePath)) return false;
    std::optional<std::string> bytes = ReadWhole(ReleaseUtil::GetDownTempDir() + info.m_md5FilePath);
    if (!bytes || !HasCrc(*bytes, info.m_crc)) return false;
    m_size += info.m_contentSize;
    m_finished.push_back(info.m_md5FilePath);
    return true;
  }

  void Check(size_t index) {
    AssetDownInfo& download = m_running[index];
    std::string& archive = download.Request->Bytes;
    const bool isRest = download.Request->Status == kRest && !archive.empty();
    if (isRest) archive.insert(0, std::exchange(download.Begun, {}));
    if (!download.Request->IsDone()) return;
    const std::string& path = download.Info.m_md5FilePath;
    if (!download.Request->Succeeded()) {
      BLogger::Warning("download file:{0} failed:{1} retry count:{2}", path, download.Request->Error,
                       download.Retries);
      Keep(download);
      if (download.Retries < m_retries) return TryLater(index);
      m_owner.SetError(
          Texts::GetText(TextId::ID_STARTUP_UPDATE_ASSET_DOWNLOAD_FAILED, download.Request->Error, path));
      return;
    }
    if (!Take(download.Info, archive)) return;
    m_arrived += static_cast<int64_t>(archive.size());
    m_size += static_cast<int64_t>(archive.size());
    m_finished.push_back(path);
    // If only the line was gone, it soon goes on as before.
    if (m_finished.size() % kFilesUntilMore == 0) m_atOnce = std::min(m_atOnce + 1, m_mostAtOnce);
    m_running.erase(m_running.begin() + static_cast<ptrdiff_t>(index));
  }

  // The next try goes on from there. One that brings something doesn't count, as long as the file isn't longer
  // than it should be.
  static void Keep(AssetDownInfo& download) {
    std::string& archive = download.Request->Bytes;
    if (download.Request->Status >= 400 || archive.size() <= download.Begun.size()) return;
    if (std::ssize(archive) < download.Info.m_contentSize) download.Retries = 0;
    download.Begun = std::move(archive);
  }

  // A server that has too much to do needs a pause: no other file begins before this one.
  void TryLater(size_t index) {
    AssetDownInfo download = std::move(m_running[index]);
    m_running.erase(m_running.begin() + static_cast<ptrdiff_t>(index));
    const int32_t status = download.Request->Status;
    const bool isRefused = status == 0 || status == 429 || status == 503;
    if (isRefused) m_atOnce = std::max(m_atOnce - 1, 1);
    download.Next = Clock::UnscaledTime() + std::ldexp(kFirstPause, download.Retries++);
    m_waiting.push_back(std::move(download));
  }

  bool Take(const AssetMd5FileInfo& info, const std::string& archive) {
    const std::string& path = info.m_md5FilePath;
    std::optional<std::string> bytes = UnpackFile(archive, path);
    if (!bytes) {
      m_owner.SetError(
          Or(Texts::GetText(TextId::ID_STARTUP_DECOMPRESS_FAILED, path), "解压文件{0}失败，请点击重试!", path));
      return false;
    }
    if (!AssetBundleUtil::WriteToFile(ReleaseUtil::GetDownTempDir(), path, *bytes)) {
      m_owner.SetError(Texts::GetText(TextId::ID_STARTUP_UPDATE_WRITE_FAILED,
                                      ReleaseUtil::Unwritten(ReleaseUtil::GetDownTempDir() + path)));
      return false;
    }
    bool isGood = info.m_crc == 0 ? !IsProgramCode(path) : HasCrc(*bytes, info.m_crc);
    if (!isGood) {
      m_owner.SetError(
          Or(Texts::GetText(TextId::ID_STARTUP_CHECKCRC_FAILED, path), "文件({0})校验错误，请点击重试!", path));
    }
    return isGood;
  }

  AssetVersionMgr& m_owner;
  std::string m_url;
  int32_t m_atOnce = 1, m_mostAtOnce = 1;
  int32_t m_retries = 0;          // of one file; a server that wants one request at a time gets no more
  List<AssetDownInfo> m_waiting;  // the next one last
  std::vector<AssetDownInfo> m_running;
  List<std::string> m_finished;
  int64_t m_arrived = 0;  // over the network
  int64_t m_counted = 0;  // at the last step, with what was on its way
  int64_t m_size = 0;     // with what was there already
};

Routine AssetVersionMgr::BeginUpdateAssetMax(std::string urlPath, StartupUI& ui, int32_t maxDownCount) {
  co_await NextFrame();
  m_fastestSpeed = 0;
  m_slowestSpeed = std::numeric_limits<int64_t>::max();
  int64_t total = std::max<int64_t>(GetToUpdateSize(), 1);
  Download download(*this, urlPath, maxDownCount);
  ui.ShowProgressBar(true);
  ui.ShowDownInfo(0, total, 0, true);
  while (!download.IsOver()) {
    ui.BeginDownload();
    int64_t arrived = download.Step();
    m_fastestSpeed = std::max(m_fastestSpeed, arrived);
    m_slowestSpeed = std::min(m_slowestSpeed, arrived);
    const int64_t size = std::min(download.Size(), total);  // some archives are larger than their files
    ui.SetProgress(size, total);
    ui.ShowDownInfo(size, total, arrived, false);
    co_await NextFrame();
  }
  ui.EndDownload();
  if (haveErr()) co_return;
  co_await Install(download.Finished(), ui);
}

Routine AssetVersionMgr::Install(List<std::string> names, StartupUI& ui) {
  const std::string folder = ReleaseUtil::GetExternAbDir();
  // If the copying breaks off, the next update fetches these files again.
  if (!AssetBundleFileMgr::NoteDamaged(folder, names)) {
    SetError("copy file failed: " + ReleaseUtil::Unwritten(folder + AssetBundleFileMgr::kDamaged));
    co_return;
  }
  names.insert(names.end(), m_downIndexList.begin(), m_downIndexList.end());
  // Last: until then the old version counts, and is updated again.
  names.push_back("root.bytes");
  int32_t copied = 0;
  for (const std::string& name : names) {
    std::optional<std::string> bytes = ReadWhole(ReleaseUtil::GetDownTempDir() + name);
    if (!bytes || !AssetBundleUtil::WriteToFile(folder, name, *bytes)) {
      SetError("copy file failed: " + ReleaseUtil::Unwritten(folder + name));
      co_return;
    }
    m_scriptUpdate |= IsProgramCode(name);
    ui.ShowText(Texts::GetText(TextId::ID_STARTUP_UPDATE_ASSET_INSTALL_PROGRESS, copied * 100 / names.Count()));
    ui.SetProgress(copied++, names.Count());
    co_await NextFrame();
  }
  ForgetDamaged();
  ReleaseUtil::DeleteFolder(ReleaseUtil::GetDownTempDir());
  ui.ShowProgressBar(false);
  ui.ShowText(Texts::GetText(TextId::ID_STARTUP_UPDATE_ASSET_SUCCESS));
}
