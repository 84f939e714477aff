// Switches the game from the folders of the sources, which developers use, to packed
// bundles.
#pragma once

#include <string>

#include "base/routine.h"

// Files in `downloads` hide those in `packaged`, which is a folder or the installed package of a phone.
void SetBundleFolders(const std::string& downloads, const std::string& packaged);
// Reads the index of the bundles over some frames. From then on pictures, sounds and layouts come from bundles.
// Without an index nothing changes, and AssetBundleLoader::IsInited stays false.
Routine LoadBundles();

// SetBundleFolders and LoadBundles at once, for a program that starts: runs some frames. Raises without bundles.
void OpenBundles(const std::string& downloads, const std::string& packaged);
