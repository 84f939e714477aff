#include "game/update/asset_bundle_prepare.h"

#include "base/format.h"
#include "base/text.h"
#include "core/bundle/asset_bundle_util.h"
#include "core/log/b_logger.h"
#include "game/update/release_util.h"
#include "game/update/startup_ui.h"

constexpr char kMark[] = "asset_time.bytes";

void AssetBundlePrepare::CheckNeedPrepare() {
  m_error.clear();
  std::string here = AssetBundleUtil::ReadTextFile(ReleaseUtil::GetExternAbDir() + kMark);
  m_isNeedPrepare = true;
  if (here.empty()) return;
  // While the package's mark can't be read, nobody knows whether the package is a new one: the updates stay.
  std::string reason;
  std::string installed = utf::FromBytes(ReleaseUtil::ReadPackaged(kMark, reason));
  if (installed.empty()) m_error = Format("the package has no {0}: {1}", kMark, reason);
  m_isNeedPrepare = here != installed;
}

Routine AssetBundlePrepare::StartPrepareAb(StartupUI& process) {
  if (IsHaveErr() || !m_isNeedPrepare) co_return;
  ReleaseUtil::DeleteFolder(ReleaseUtil::GetExternAbDir());
  process.SetProgress(0, 1);
  process.ShowProgressBar(true);
  co_await NextFrame();
  PrepareIndexFile();
  if (!IsHaveErr()) CopyFile(kMark);
}

void AssetBundlePrepare::PrepareIndexFile() {
  CopyFile("root.bytes");
  CopyFile("cab_list.bytes");
  std::string rootPath = ReleaseUtil::GetExternAbDir() + "root.bytes";
  List<AssetMd5FileInfo> indexes;
  std::string reason;
  if (IsHaveErr()) return;
  if (!AssetBundleUtil::ParseAssetMd5List(rootPath, AssetBundleUtil::ReadTextFile(rootPath), indexes, reason)) {
    m_error = "ParseAssetMd5List " + rootPath + " failed";
    return;
  }
  for (const AssetMd5FileInfo& index : indexes) {
    if (!IsHaveErr()) CopyFile(index.m_md5FilePath);
  }
  for (const AssetMd5FileInfo& index : indexes) {
    std::string path = ReleaseUtil::GetExternAbDir() + index.m_md5FilePath;
    List<AssetMd5FileInfo> files;
    bool isGood = AssetBundleUtil::ParseAssetMd5List(path, AssetBundleUtil::ReadTextFile(path), files, reason);
    if (!isGood && !IsHaveErr()) m_error = "read index file failed:" + path;
  }
}

// What is missing in the package shows when it is read; what can't be written ends the preparation.
void AssetBundlePrepare::CopyFile(const std::string& fileName) {
  std::string reason;
  std::string bytes = ReleaseUtil::ReadPackaged(fileName, reason);
  if (bytes.empty()) return BLogger::Warning("read {0} error: {1}", fileName, reason);
  if (!AssetBundleUtil::WriteToFile(ReleaseUtil::GetExternAbDir(), fileName, bytes) && !IsHaveErr()) {
    m_error = "WriteToFile: " + ReleaseUtil::Unwritten(ReleaseUtil::GetExternAbDir() + fileName);
  }
}

void AssetBundlePrepare::CopyIfMissing(const std::string& fileName) {
  if (AssetBundleUtil::ReadFile(ReleaseUtil::GetExternAbDir() + fileName).empty()) CopyFile(fileName);
}

bool AssetBundlePrepare::CheckNeedUpdateKrollSo(const std::string& webKrollMd5) {
  constexpr char kDigest[] = "kroll_md5.bytes";
  CopyIfMissing(kDigest);
  return !IsHaveErr() && webKrollMd5 != AssetBundleUtil::ReadTextFile(ReleaseUtil::GetExternAbDir() + kDigest);
}

void AssetBundlePrepare::SaveKrollFile(const std::string& fileName, const std::string& content) {
  CopyIfMissing(fileName);
  if (!IsHaveErr()) AssetBundleUtil::WriteToFile(ReleaseUtil::GetExternAbDir(), fileName, content);
}

void AssetBundlePrepare::ForgetMark() { AssetBundleUtil::DeleteFile(ReleaseUtil::GetExternAbDir() + kMark); }
