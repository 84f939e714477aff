/*
 * Answers from the list of files that the driver got when it was made, without asking the server.
 * Files added to the caller's own set later are unknown here. A known name is turned into an
 * address that contains the hash of its content.
 */
#include "core/vfs/web_driver.h"

#include <filesystem>

#include "base/format.h"
#include "core/log/b_logger.h"
#include "core/settings/game_core_config.h"

const WebGLAssetFileInfo* WebGLAssetFileSet::FindFileInfo(const std::string& md5Path) const {
  auto found = m_allFileSet.find(md5Path);
  return found == m_allFileSet.end() ? nullptr : &found->second;
}

std::unique_ptr<IVfsFileReader> VfsWebGLFsDriver::OpenReader(const std::string& fileName, std::string&) {
  BLogger::Warning("not support OpenReader : {0}", fileName);
  return nullptr;
}

bool VfsWebGLFsDriver::IsFileExist(const std::string& fileName, std::string&) {
  return m_fileSet.FindFileInfo(fileName);
}

std::string VfsWebGLFsDriver::GetWWWPath(const std::string& fileName, Hash128& hash128) {
  // Cleared first, so that the caller never keeps the hash of an earlier file.
  hash128 = {};
  const WebGLAssetFileInfo* info = m_fileSet.FindFileInfo(fileName);
  if (!info) return {};
  if (GameCoreConfig::RunInstant()) hash128 = info->m_hash128;
  std::filesystem::path name(fileName);
  std::string_view gap = m_baseUrl.ends_with('/') ? "" : "/";
  // "ab12.ab" with the hash 305 becomes "ab12_305.ab", with exactly one slash before it if the
  // base address ends in none or one.
  return m_baseUrl + Format("{0}{1}_{2}{3}", gap, name.stem().string(), info->m_hash, name.extension().string());
}
