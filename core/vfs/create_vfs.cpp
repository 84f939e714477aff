/*
 * Puts a VfsSystem together from folder, zip and web drivers. The order of the AddVfsDriver calls
 * is the order in which the places are searched, so it decides which copy of a file wins. Two
 * functions look at the installed path to choose between package and folder, while the platform
 * functions take their layout for granted. The caller owns the result, which owns its drivers.
 */
#include "core/vfs/create_vfs.h"

#include <filesystem>

#include "core/log/b_logger.h"
#include "core/vfs/local_driver.h"
#include "core/vfs/zip_driver.h"

namespace {
// Both paths must end in "/" here. The callers add it to the installed folder, but pass
// `downloads` on as it came.
std::unique_ptr<VfsSystem> TwoFolders(const std::string& downloads, const std::string& installed) {
  auto files = std::make_unique<VfsSystem>();
  files->AddVfsDriver(std::make_unique<VfsLocalFsDriver>(downloads));
  files->AddVfsDriver(std::make_unique<VfsLocalFsDriver>(installed));
  return files;
}

void AddPackages(VfsSystem& files, const std::string& package) {
  // "/app/base.apk" gives "/app/split_init_pack.apk". Without a slash, npos + 1 wraps to 0 and the
  // bare file name remains.
  std::string splitPackage = package.substr(0, package.rfind('/') + 1) + "split_init_pack.apk";
  BLogger::Info("Init driver splitPackPath: {0}", splitPackage);
  files.AddVfsDriver(std::make_unique<ZipVfsDriver>(package, package));
  // Asked after the main package, which therefore wins when both have a file. If there is no
  // second package, this driver has no names and finds nothing. Its addresses name the main
  // package, too.
  files.AddVfsDriver(std::make_unique<ZipVfsDriver>(splitPackage, package));
}

bool IsPackage(const std::string& installed) {
  std::error_code error;
  // With the error code, a path that is missing or can't be looked at gives false instead of an
  // exception, and is then treated as a folder.
  return std::filesystem::is_regular_file(installed, error);
}
}  // namespace

std::unique_ptr<VfsSystem> VfsCreateInstalledSystem(const std::string& installed) {
  auto files = std::make_unique<VfsSystem>();
  if (IsPackage(installed)) {
    AddPackages(*files, installed);
  } else {
    files->AddVfsDriver(std::make_unique<VfsLocalFsDriver>(installed + "/"));
  }
  return files;
}

std::unique_ptr<VfsSystem> VfsCreateAbSystem(const std::string& downloads, const std::string& installed) {
  return IsPackage(installed) ? VfsAndroidCreateAbSystem(downloads, installed)
                              : TwoFolders(downloads, installed + "/");
}

std::unique_ptr<VfsSystem> VfsAndroidCreateAbSystem(const std::string& downloads, const std::string& package) {
  auto files = std::make_unique<VfsSystem>();
  files->AddVfsDriver(std::make_unique<VfsLocalFsDriver>(downloads));
  AddPackages(*files, package);
  return files;
}

std::unique_ptr<VfsSystem> VfsWindowsCreateAbSystem(const std::string& downloads, const std::string& dataPath) {
  // The bundles lie beside the data folder, not in it: "game/data" leads to "game/ab_enc/ab/".
  return TwoFolders(downloads, dataPath + "/../ab_enc/ab/");
}

std::unique_ptr<VfsSystem> VfsIphoneCreateAbSystem(const std::string& downloads, const std::string& packagedData) {
  return TwoFolders(downloads, packagedData + "/ab/");
}

std::unique_ptr<VfsSystem> VfsWebGLCreateAbSystem(std::unique_ptr<IVfsDriver> webDriver) {
  auto files = std::make_unique<VfsSystem>();
  files->AddVfsDriver(std::move(webDriver));
  return files;
}
