// The files of a zip archive. It stays open as long as the driver lives.
#pragma once

#include "core/vfs/vfs_system.h"
#include "core/vfs/zip_file.h"

class ZipVfsDriver : public IVfsDriver {
 public:
  // `installedPackage` is the file from which the engine loads bundles, whatever archive this driver reads.
  ZipVfsDriver(const std::string& zipFilePath, std::string installedPackage)
      : m_zipFile(zipFilePath), m_installedPackage(std::move(installedPackage)) {}

  std::unique_ptr<IVfsFileReader> OpenReader(const std::string& fileName, std::string& errInfo) override;
  bool IsFileExist(const std::string& fileName, std::string& errInfo) override;
  std::string GetWWWPath(const std::string& fileName, Hash128& hash128) override;
  std::string_view FullName() const override { return "QexGame.ZipVfsDriver"; }

 private:
  XMiniZipFile m_zipFile;
  std::string m_installedPackage;
};

class ZipVfsReader : public IVfsFileReader {
 public:
  explicit ZipVfsReader(std::unique_ptr<XMiniZipEntry> entry) : m_zipEntry(std::move(entry)) {}
  // Empty when the entry is damaged; GetErr tells why.
  std::string Read(std::string& errInfo) override;
  int32_t GetErr() const { return m_zipEntry->lastError(); }

 private:
  std::unique_ptr<XMiniZipEntry> m_zipEntry;
};
