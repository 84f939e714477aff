/*
 * Passes each request to the first driver that says it has the file. These answers may be
 * remembered by the drivers, so ClearFileExistCache must be called after files were added or
 * removed.
 */
#include "core/vfs/vfs_system.h"

void VfsSystem::AddVfsDriver(std::unique_ptr<IVfsDriver> driver) { m_vfsDriver.push_back(std::move(driver)); }

IVfsDriver* VfsSystem::DriverOf(const std::string& fileName, std::string& errInfo) {
  for (const auto& driver : m_vfsDriver) {
    if (driver->IsFileExist(fileName, errInfo)) return driver.get();
  }
  return nullptr;
}

bool VfsSystem::IsFileExist(const std::string& fileName, std::string& errInfo) {
  return DriverOf(fileName, errInfo);
}

std::unique_ptr<IVfsFileReader> VfsSystem::OpenReader(const std::string& fileName, std::string& errInfo) {
  IVfsDriver* driver = DriverOf(fileName, errInfo);
  if (!driver) {
    // DriverOf doesn't clear `errInfo`, so text that the caller left in it would also end up
    // behind this prefix.
    errInfo = "file not exist: " + errInfo;
    return nullptr;
  }
  // Set before the call, so that a driver that fails can replace it with its reason.
  errInfo = "io-" + std::string(driver->FullName());
  return driver->OpenReader(fileName, errInfo);
}

std::string VfsSystem::GetWWWPath(const std::string& fileName, Hash128& hash128) {
  hash128 = {};
  std::string ignored;
  IVfsDriver* driver = DriverOf(fileName, ignored);
  return driver ? driver->GetWWWPath(fileName, hash128) : "";
}

void VfsSystem::ClearFileExistCache() {
  for (const auto& driver : m_vfsDriver) driver->ClearFileExistCache();
}

void VfsSystem::Destroy() {
  for (const auto& driver : m_vfsDriver) driver->Destroy();
}
