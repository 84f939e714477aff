/*
 * Passes reads and questions about files on to one file system, which Init builds and Destroy
 * takes down. Without it, nothing exists and reads come back empty. When a download proves
 * damaged, PutAside moves it out of the way and notes its name for the next start.
 */
#include "core/bundle/asset_bundle_file_mgr.h"

#include <filesystem>

#include "base/file.h"
#include "core/bundle/asset_bundle_util.h"
#include "core/file/vq_file_util.h"
#include "core/log/b_logger.h"
#include "core/strings/string_utility.h"

namespace {
constexpr char kNoSystem[] = "vfs init failed";
}

bool AssetBundleFileMgr::Init() {
  // Calling this again keeps the file system that is there. After Destroy it builds a new one,
  // since the handler is kept.
  if (!m_abVfs) m_abVfs = CreateVfs();
  return m_abVfs != nullptr;
}

void AssetBundleFileMgr::Destroy() {
  if (m_abVfs) m_abVfs->Destroy();
  m_abVfs = nullptr;
}

bool AssetBundleFileMgr::IsAbExist(const std::string& abMd5Path, std::string& errInfo) {
  if (m_abVfs) return m_abVfs->IsFileExist(AssetBundleUtil::GetAssetBundleFileName(abMd5Path), errInfo);
  errInfo = kNoSystem;
  return false;
}

bool AssetBundleFileMgr::IsFileExist(const std::string& fileName) {
  std::string ignored;
  return m_abVfs && m_abVfs->IsFileExist(fileName, ignored);
}

void AssetBundleFileMgr::ClearFileExistCache() {
  if (m_abVfs) m_abVfs->ClearFileExistCache();
}

bool AssetBundleFileMgr::NoteDamaged(const std::string& folder, const List<std::string>& fileNames) {
  std::string ignored;
  // Names noted earlier are read back and written again with the new ones behind them, one to a
  // line. If there is no list yet, it starts empty.
  std::string list = VqFileUtil::ReadFile(folder + kDamaged, ignored);
  for (const std::string& name : fileNames) list += name + "\n";
  return ReplaceFile(folder + kDamaged, list);
}

bool AssetBundleFileMgr::PutAside(const std::string& fileName) {
  const std::string& folder = AssetBundleUtil::GetExternAssetBundleDir();
  if (folder.empty() || !IsPlainRelative(fileName)) return false;
  std::error_code error;
  // Renaming also serves as the test: it fails when there is no such download, and then nothing is
  // noted.
  std::filesystem::rename(folder + fileName, folder + fileName + ".damaged", error);
  if (error) return false;
  BLogger::Warning("a downloaded file is damaged and will be fetched again: {0}", fileName);
  NoteDamaged(folder, {fileName});
  // Has to follow the renaming, or a remembered answer could still claim that the download is
  // there.
  ClearFileExistCache();
  return true;
}

std::string AssetBundleFileMgr::ReadNormalFile(const std::string& fileName, std::string& errInfo) {
  if (!m_abVfs) {
    errInfo = kNoSystem;
    return {};
  }
  std::unique_ptr<IVfsFileReader> reader = m_abVfs->OpenReader(fileName, errInfo);
  return reader ? reader->Read(errInfo) : "";
}

std::string AssetBundleFileMgr::ReadTextFile(const std::string& fileName, std::string& errInfo) {
  return StringUtility::UTF8BytesToString(ReadNormalFile(fileName, errInfo));
}
