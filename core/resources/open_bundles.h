// The switch between the two ways in which the game gets its assets. Until it is turned they come straight from
// the folders of the sources, as developers want it.
#pragma once

#include <string>

#include "base/routine.h"

// What lies in the folder `downloads` hides what lies in `packaged`, a folder or the installed package of a phone.
void SetBundleFolders(const std::string& downloads, const std::string& packaged);
// Reads the index of the bundles over some frames. Afterwards pictures, sounds and layouts come from them; without
// an index AssetBundleLoader stays uninitialised and nothing changes.
Routine LoadBundles();

// Both at once, for the start of a program: it runs some frames. Raises when there are no bundles.
void OpenBundles(const std::string& downloads, const std::string& packaged);
