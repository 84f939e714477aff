// Makes the bundle file system of each platform. Downloaded files hide installed ones. Folders end in "/".
#pragma once

#include <memory>
#include <string>

#include "core/vfs/vfs_system.h"

// `installed` is what came with the game: a folder, or the installed package file of a phone. The first function
// reads only that, the second one reads downloads before it.
std::unique_ptr<VfsSystem> VfsCreateInstalledSystem(const std::string& installed);
std::unique_ptr<VfsSystem> VfsCreateAbSystem(const std::string& downloads, const std::string& installed);

// `package` is the installed package file. A second package that lies beside it is read, too.
std::unique_ptr<VfsSystem> VfsAndroidCreateAbSystem(const std::string& downloads, const std::string& package);
std::unique_ptr<VfsSystem> VfsWindowsCreateAbSystem(const std::string& downloads, const std::string& dataPath);
std::unique_ptr<VfsSystem> VfsIphoneCreateAbSystem(const std::string& downloads, const std::string& packagedData);
std::unique_ptr<VfsSystem> VfsWebGLCreateAbSystem(std::unique_ptr<IVfsDriver> webDriver);
