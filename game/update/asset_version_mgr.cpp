#include "game/update/asset_version_mgr.h"

#include "base/file.h"
#include "base/text.h"
#include "core/bundle/asset_bundle_file_mgr.h"
#include "core/cipher/crc32.h"
#include "core/cipher/fast_xxtea.h"
#include "core/log/b_logger.h"
#include "core/package/base_config_info.h"
#include "core/package/vq_qex_lib.h"
#include "core/resources/vq_resources.h"
#include "engine/web/web.h"
#include "game/update/asset_bundle_prepare.h"
#include "game/update/release_util.h"
#include "game/update/startup_text.h"

using Texts = StartupTextConfigMgr;
using TextId = StartupTextDefine;

std::string AssetVersionMgr::ConfigName() {
  std::string platform = VqQexLib::GetPlatformName();
  return platform.empty() ? "Config.bytes" : Format("Config_{0}.bytes", platform);
}

void AssetVersionMgr::SetError(std::string error) {
  m_haveErr = true;
  m_error = std::move(error);
}

void AssetVersionMgr::ForgetError() {
  m_haveErr = false;
  m_error.clear();
}

bool AssetVersionMgr::Init() {
  if (m_inited) return true;
  ForgetError();
  std::optional<std::string> text = VqResources::LoadStreamTextAsset(ConfigName());
  std::string reason = "Read file failed: " + ConfigName();
  m_inited = text && BaseConfigInfo::Init(VqQexLib::GetPlatformName(), *text, reason);
  if (!m_inited) SetError(reason);
  return m_inited;
}

std::string AssetVersionMgr::assetVersion() const { return BaseConfigInfo::AppVer + "." + m_version; }

bool AssetVersionMgr::ParseList(const std::string& url, const std::string& content, List<AssetMd5FileInfo>& list) {
  std::string reason;
  const bool isGood = AssetBundleUtil::ParseAssetMd5List(url, content, list, reason);
  if (!isGood) SetError(reason);
  return isGood;
}

bool AssetVersionMgr::LoadRootBaseInfo(const std::string& content) {
  AssetRootMetaInfo meta = AssetBundleUtil::ParseRootMeta(content);
  if (meta.m_version.empty()) {
    SetError("read local version failed");
    return false;
  }
  m_version = meta.m_version;
  BaseConfigInfo::AbVersion = meta.m_version;
  BaseConfigInfo::IsAssetLua = meta.m_isLua;
  return true;
}

void AssetVersionMgr::ReadDamagedList() {
  const std::string folder = ReleaseUtil::GetExternAbDir();
  m_damaged =
      AssetBundleUtil::ReadTextStringList(AssetBundleUtil::ReadTextFile(folder + AssetBundleFileMgr::kDamaged));
  std::erase_if(m_damaged, [](const std::string& name) { return !IsPlainRelative(name); });
  if (m_damaged.empty()) return;
  // Until they come anew those of the package count, also when the server takes a broken-off update back.
  for (const std::string& name : m_damaged) AssetBundleUtil::DeleteFile(folder + name);
  std::string ignored;
  std::string installed = ReleaseUtil::ReadPackaged("root.bytes", ignored);
  if (!installed.empty()) LoadRootBaseInfo(utf::FromBytes(installed));
}

// The update is complete: damaged files have come anew, or the new version doesn't need them.
void AssetVersionMgr::ForgetDamaged() {
  const std::string folder = ReleaseUtil::GetExternAbDir();
  for (const std::string& name : m_damaged) AssetBundleUtil::DeleteFile(folder + name + ".damaged");
  AssetBundleUtil::DeleteFile(folder + AssetBundleFileMgr::kDamaged);
  m_damaged.clear();
}

// A folder that can't be read any more is prepared anew by the next start.
bool AssetVersionMgr::ReadBaseInfo() {
  ForgetError();
  m_localAssetMd5Dict.Clear();
  m_localIndexList.clear();
  m_loadedAllAssetMd5 = false;
  std::string path = ReleaseUtil::GetExternAbDir() + "root.bytes";
  std::string content = AssetBundleUtil::ReadTextFile(path);
  List<AssetMd5FileInfo> indexes;
  if (content.empty()) SetError("Read file failed: " + path);
  bool isGood = !content.empty() && LoadRootBaseInfo(content) && ParseList(path, content, indexes);
  for (const AssetMd5FileInfo& index : indexes) {
    m_localIndexList.push_back(index.m_md5FilePath);
    isGood &= m_localAssetMd5Dict.Add(index.m_md5FilePath, index);
  }
  if (!isGood) AssetBundlePrepare::ForgetMark();
  if (isGood) ReadDamagedList();
  return isGood;
}

bool AssetVersionMgr::LoadLocalAllAssetMd5() {
  if (std::exchange(m_loadedAllAssetMd5, true)) return true;
  const bool isGood = ReadLocalIndexes();
  if (m_damaged.empty()) return isGood;
  // The index files are fetched again, too, for they name the damaged files.
  for (const std::string& index : m_localIndexList) m_localAssetMd5Dict.Remove(index);
  for (const std::string& name : m_damaged) m_localAssetMd5Dict.Remove(name);
  return isGood;
}

bool AssetVersionMgr::ReadLocalIndexes() {
  for (const std::string& index : m_localIndexList) {
    std::string path = ReleaseUtil::GetExternAbDir() + index;
    std::string content = AssetBundleUtil::ReadTextFile(path);
    if (content.empty()) {
      SetError("Read file failed: " + path);
      AssetBundlePrepare::ForgetMark();
      return false;
    }
    List<AssetMd5FileInfo> files;
    std::string reason;
    if (!AssetBundleUtil::ParseAssetMd5List(path, content, files, reason)) continue;
    for (const AssetMd5FileInfo& file : files) {
      if (!m_localAssetMd5Dict.Add(file.m_md5FilePath, file)) return false;
    }
  }
  return true;
}

bool AssetVersionMgr::IsNeedUpdate(const AssetMd5FileInfo& newInfo) const {
  const AssetMd5FileInfo* local = m_localAssetMd5Dict.Find(newInfo.m_md5FilePath);
  if (!local || local->m_compress != newInfo.m_compress) return true;
  bool usesSecond = !local->m_md5ExContent.empty();
  return usesSecond ? local->m_md5ExContent != newInfo.m_md5ExContent
                    : local->m_md5Content != newInfo.m_md5Content;
}

std::string AssetVersionMgr::FileUrl(const std::string& base, const std::string& path) {
  std::string url = base;
  for (std::string_view part : Split(path, '/')) url += "/" + Web::Escaped(part);
  return url;
}

Routine AssetVersionMgr::DownloadLatestIndex(std::string urlPath) {
  ForgetError();
  m_downIndexList.clear();
  m_downAssetMd5Dict.Clear();
  m_latestAssetMd5Dict.Clear();
  std::string rootUrl = urlPath + "/root.bytes";
  Ref<WebRequest> request = Web::Send({.Address = rootUrl, .Timeout = 0});
  co_await WaitFor(request);
  if (!request->Succeeded()) {
    BLogger::Warning("www request failed, Url:{0}, error:{1}", Web::ForLog(rootUrl), request->Error);
    SetError(Texts::GetText(TextId::ID_STARTUP_UPDATE_READ_LOCAL_FAILED, 1, request->Error));
    co_return;
  }
  List<AssetMd5FileInfo> indexes;
  std::string content = utf::FromBytes(request->Bytes);
  // One without a version would lock the player out once it is installed.
  if (!ParseList(rootUrl, content, indexes) || AssetBundleUtil::ParseRootMeta(content).m_version.empty()) {
    SetError(Texts::GetText(TextId::ID_STARTUP_UPDATE_READ_LOCAL_FAILED_NO_ERRORCODE, 2));
    co_return;
  }
  // An earlier try of this version goes on; what another one has left would only take its room.
  if (AssetBundleUtil::ReadFile(ReleaseUtil::GetDownTempDir() + "root.bytes") != request->Bytes) {
    ReleaseUtil::DeleteFolder(ReleaseUtil::GetDownTempDir());
  }
  if (!AssetBundleUtil::WriteToFile(ReleaseUtil::GetDownTempDir(), "root.bytes", request->Bytes)) {
    SetError(Texts::GetText(TextId::ID_STARTUP_UPDATE_WRITE_FAILED,
                            ReleaseUtil::Unwritten(ReleaseUtil::GetDownTempDir() + "root.bytes")));
    co_return;
  }
  for (const AssetMd5FileInfo& index : indexes) {
    if (!IsNeedUpdate(index)) continue;
    request = Web::Send({.Address = FileUrl(urlPath, index.m_md5FilePath), .Timeout = 0});
    co_await WaitFor(request);
    if (!request->Succeeded()) {
      BLogger::Warning("update [{0}] failed[{1}]", index.m_md5FilePath, request->Error);
      SetError(Format("读取资源配置文件失败(3)[{0}]", request->Error));
      co_return;
    }
    if (!TakeIndex(index, request->Bytes)) co_return;
  }
}

bool AssetVersionMgr::TakeIndex(AssetMd5FileInfo entry, const std::string& bytes) {
  std::string path = ReleaseUtil::GetDownTempDir() + entry.m_md5FilePath;
  if (entry.m_crc != 0 && Crc32().ComputeChecksum(BytesOf(std::string_view(bytes))) != entry.m_crc) {
    SetError(Texts::GetText(TextId::ID_STARTUP_UPDATE_CRC_CHECK_FAILED, path));
    return false;
  }
  if (!AssetBundleUtil::WriteToFile(ReleaseUtil::GetDownTempDir(), entry.m_md5FilePath, bytes)) {
    SetError(Texts::GetText(TextId::ID_STARTUP_UPDATE_WRITE_FAILED, ReleaseUtil::Unwritten(path)));
    return false;
  }
  List<AssetMd5FileInfo> files;
  if (!ParseList(path, utf::FromBytes(bytes), files)) return false;
  m_downIndexList.push_back(entry.m_md5FilePath);
  for (const AssetMd5FileInfo& file : files) m_latestAssetMd5Dict[file.m_md5FilePath] = file;
  return true;
}

void AssetVersionMgr::BeginUpdateIndex() {
  if (haveErr()) return;
  for (const auto& [path, file] : m_latestAssetMd5Dict) {
    // Of the program's own library there is one for each kind of processor.
    bool isForOthers = path.ends_with("libkroll.so") && path.find(VqQexLib::GetArchName()) == path.npos;
    if (!isForOthers && IsNeedUpdate(file)) m_downAssetMd5Dict.Add(path, file);
  }
}

int64_t AssetVersionMgr::GetToUpdateSize() const {
  int64_t size = 0;
  for (const auto& [path, file] : m_downAssetMd5Dict) size += file.m_contentSize;
  return size;
}
