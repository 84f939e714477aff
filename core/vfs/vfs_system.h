// Finds bundles and index files by their bare names. Each driver stands for a place where files lie. The first
// driver that has the file answers, so a downloaded file hides the one that came with the game.
//
// A missing file or text is always an empty one here, and `errInfo` says why. A file that exists is never empty.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

// The version of a bundle for the engine's web cache.
struct Hash128 {
  uint64_t High = 0;
  uint64_t Low = 0;
  friend bool operator==(const Hash128&, const Hash128&) = default;
};

class IVfsFileReader {
 public:
  virtual ~IVfsFileReader() = default;  // closes the file
  virtual std::string Read(std::string& errInfo) = 0;
};

class IVfsDriver {
 public:
  virtual ~IVfsDriver() = default;
  virtual std::unique_ptr<IVfsFileReader> OpenReader(const std::string& fileName, std::string& errInfo) = 0;
  virtual void ClearFileExistCache() {}
  virtual bool IsFileExist(const std::string& fileName, std::string& errInfo) = 0;
  virtual void Destroy() {}
  // An address from which the engine can load the file. The hash is 0 except on the web.
  virtual std::string GetWWWPath(const std::string& fileName, Hash128& hash128) = 0;
  virtual std::string_view FullName() const = 0;
};

class VfsSystem {
 public:
  // The new driver is asked after all others.
  void AddVfsDriver(std::unique_ptr<IVfsDriver> driver);

  bool IsFileExist(const std::string& fileName, std::string& errInfo);
  // Only the first driver that has the file is asked, even if it can't open it then. On success `errInfo` is "io-"
  // and the driver's name.
  std::unique_ptr<IVfsFileReader> OpenReader(const std::string& fileName, std::string& errInfo);
  std::string GetWWWPath(const std::string& fileName, Hash128& hash128);
  void ClearFileExistCache();
  void Destroy();

 private:
  IVfsDriver* DriverOf(const std::string& fileName, std::string& errInfo);

  std::vector<std::unique_ptr<IVfsDriver>> m_vfsDriver;
};
