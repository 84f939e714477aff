#include "game/update/release_util.h"

#include <cerrno>
#include <cstring>
#include <filesystem>
#include <vector>

#include "core/bundle/asset_bundle_util.h"
#include "core/json/vq_json.h"
#include "core/package/vq_qex_lib.h"
#include "core/service/vq_platform.h"
#include "core/vfs/create_vfs.h"
#include "engine/platform/platform.h"

std::string ReleaseUtil::ReadPackaged(const std::string& name, std::string& errInfo) {
  // The list of a package's files takes long to read.
  static std::pair<std::string, std::unique_ptr<VfsSystem>> opened;
  if (opened.first != PackageDir) opened = {PackageDir, VfsCreateInstalledSystem(PackageDir)};
  opened.second->ClearFileExistCache();
  std::unique_ptr<IVfsFileReader> reader = opened.second->OpenReader(name, errInfo);
  return reader ? reader->Read(errInfo) : "";
}

std::string ReleaseUtil::GetDataDir() { return VqQexLib::GetDataDir(); }

std::string ReleaseUtil::Unwritten(const std::string& path) { return path + ": " + std::strerror(errno); }

void ReleaseUtil::DeleteFolder(const std::string& dir) {
  namespace fs = std::filesystem;
  std::error_code error;
  if (dir.empty()) return;
  std::vector<fs::path> files;
  for (fs::directory_iterator it(dir, error), end; !error && it != end; it.increment(error)) {
    if (it->is_regular_file(error)) files.push_back(it->path());
  }
  for (const fs::path& file : files) fs::remove(file, error);
}

void ReleaseUtil::StartManualDownLoadProg(const std::string& url) { Platform::Get().OpenAddress(url); }

std::optional<ProgDownloadState> ReleaseUtil::GetDownloadState(const std::string& url) {
  Ref<VqJsonData> json = VqJson::Deserialize(VqQexLib::GetDownloadStateData(url));
  if (!json) return std::nullopt;
  auto number = [&](const char* key) {
    return static_cast<int32_t>(AssetBundleUtil::ReadJsonKey<int64_t>(*json, key));
  };
  return ProgDownloadState{number("Status"), AssetBundleUtil::ReadJsonKey<std::string>(*json, "StatusReason"),
                           number("DownloadedSize"), number("TotalSize")};
}

void ReleaseUtil::OnGameEnter() {
  if (VqPlatform::IsAndroidPlatform() && !GetDataDir().empty()) DeleteFolder(GetDataDir() + "/prog");
}
