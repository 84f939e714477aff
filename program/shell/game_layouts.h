// The layout texts of all rooms and the components that they may name.
#pragma once

#include <string>

// Reads them from the folders of the sources, or, with all other assets, from the packed ones in `bundles`.
void OpenGameLayouts(const std::string& bundles = "");
// Reads only those of the start-up, which opens the packed assets in `bundles` itself.
void OpenStartupLayouts(const std::string& bundles);
