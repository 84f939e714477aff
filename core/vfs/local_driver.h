// Files in a folder of the local disk.
#pragma once

#include <unordered_map>

#include "base/file.h"
#include "core/vfs/vfs_system.h"

class VfsLocalFsDriver : public IVfsDriver {
 public:
  // `fsFolderPath` must end in "/": names are put directly behind it.
  explicit VfsLocalFsDriver(std::string fsFolderPath) : m_fsFolderPath(std::move(fsFolderPath)) {}

  std::unique_ptr<IVfsFileReader> OpenReader(const std::string& fileName, std::string& errInfo) override;
  // Forgets which files exist: IsFileExist remembers its answers, also for missing files.
  void ClearFileExistCache() override { m_existCache.clear(); }
  bool IsFileExist(const std::string& fileName, std::string& errInfo) override;
  std::string GetWWWPath(const std::string& fileName, Hash128& hash128) override;
  std::string_view FullName() const override { return "QexGame.VfsLocalFsDriver"; }

 private:
  std::string m_fsFolderPath;
  std::unordered_map<std::string, bool> m_existCache;
};

class VfsLocalFsFileReader : public IVfsFileReader {
 public:
  explicit VfsLocalFsFileReader(std::string path) : m_path(std::move(path)), m_fs(m_path) {}
  std::string Read(std::string& errInfo) override;
  int64_t GetLen() const { return m_fs.Size(); }

 private:
  std::string m_path;
  OpenedFile m_fs;
};
