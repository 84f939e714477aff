/*
 * Serves files below one folder and turns failures into an error text with an empty result.
 * Whether a file exists is looked up on disk once and then answered from m_existCache, while
 * OpenReader goes to the disk each time. So a file can count as existing and still fail to open,
 * until the cache is cleared.
 */
#include "core/vfs/local_driver.h"

#include <filesystem>

#include "base/error.h"
#include "base/format.h"

bool VfsLocalFsDriver::IsFileExist(const std::string& fileName, std::string& errInfo) {
  auto known = m_existCache.find(fileName);
  if (known != m_existCache.end()) return known->second;
  std::error_code error;
  // Checked because names come from index files that a server has written.
  bool exists = IsPlainRelative(fileName) && std::filesystem::is_regular_file(m_fsFolderPath + fileName, error);
  // A file that is merely missing is a normal answer and leaves `errInfo` alone.
  if (error && error != std::errc::no_such_file_or_directory) errInfo = "file exists error: " + error.message();
  return m_existCache[fileName] = exists;
}

std::unique_ptr<IVfsFileReader> VfsLocalFsDriver::OpenReader(const std::string& fileName, std::string& errInfo) {
  const std::string path = m_fsFolderPath + fileName;
  try {
    // Checked here again, because this method can be called without IsFileExist. The catch below
    // turns the exception into an error text.
    if (!IsPlainRelative(fileName)) throw GameError("the name leads out of its folder");
    auto reader = std::make_unique<VfsLocalFsFileReader>(path);
    // An empty file gets no reader, just like one that can't be opened.
    if (reader->GetLen() >= 1) return reader;
    errInfo = Format("read file failed, empty: {0}, expect size: {1}", path, reader->GetLen());
  } catch (const std::exception& error) {
    errInfo = Format("read file[{0}] failed:{1}", path, error.what());
  }
  return nullptr;
}

std::string VfsLocalFsDriver::GetWWWPath(const std::string& fileName, Hash128& hash128) {
  hash128 = {};
  std::string ignored;
  return IsFileExist(fileName, ignored) ? m_fsFolderPath + fileName : "";
}

std::string VfsLocalFsFileReader::Read(std::string& errInfo) {
  std::string data = m_fs.ReadAll();
  // A read of any other length counts as failed, and none of its data is handed out.
  if (static_cast<int64_t>(data.size()) == GetLen()) return data;
  errInfo = Format("read file failed: {0}, expect size: {1}, read len: {2}", m_path, GetLen(), data.size());
  return {};
}
