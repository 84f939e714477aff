/*
 * Finds entries by the names that were gathered when the archive was opened; content is read only
 * when Read is called on the reader.
 */
#include "core/vfs/zip_driver.h"

std::unique_ptr<IVfsFileReader> ZipVfsDriver::OpenReader(const std::string& fileName, std::string&) {
  std::unique_ptr<XMiniZipEntry> entry = m_zipFile.FindFileEntry(fileName);
  if (!entry) return nullptr;
  // The entry uses the archive handle of this driver, so the reader must not be used after the
  // driver is gone.
  return std::make_unique<ZipVfsReader>(std::move(entry));
}

bool ZipVfsDriver::IsFileExist(const std::string& fileName, std::string&) {
  return m_zipFile.IsFileExist(fileName);
}

std::string ZipVfsDriver::GetWWWPath(const std::string& fileName, Hash128& hash128) {
  hash128 = {};
  return "jar:file://" + m_installedPackage + "!/assets/ab/" + fileName;
}

std::string ZipVfsReader::Read(std::string&) { return m_zipEntry->Read(); }
