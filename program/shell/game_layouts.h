// The layout texts of all rooms and the components that they may name.
#pragma once

#include <string>

// From the folders of the sources, or with everything else from the packed assets in the folder `bundles`.
void OpenGameLayouts(const std::string& bundles = "");
// Only the start screen, which opens the packed assets in the folder `bundles` itself.
void OpenStartupLayouts(const std::string& bundles);
