// The file system of each platform: what was downloaded first, then what was installed. Folders end in "/".
#pragma once

#include <memory>
#include <string>

#include "core/vfs/vfs_system.h"

// What came with the game: a folder, or the installed package file of a phone. Alone, or behind what was
// downloaded.
std::unique_ptr<VfsSystem> VfsCreateInstalledSystem(const std::string& installed);
std::unique_ptr<VfsSystem> VfsCreateAbSystem(const std::string& downloads, const std::string& installed);

// `package` is the installed package file; the second one lies beside it.
std::unique_ptr<VfsSystem> VfsAndroidCreateAbSystem(const std::string& downloads, const std::string& package);
std::unique_ptr<VfsSystem> VfsWindowsCreateAbSystem(const std::string& downloads, const std::string& dataPath);
std::unique_ptr<VfsSystem> VfsIphoneCreateAbSystem(const std::string& downloads, const std::string& packagedData);
std::unique_ptr<VfsSystem> VfsWebGLCreateAbSystem(std::unique_ptr<IVfsDriver> webDriver);
