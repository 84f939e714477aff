// The one switch between the two ways in which the game gets its assets. Without it they come straight from the
// folders of the sources, as developers want it.
#pragma once

#include <string>

#include "base/routine.h"

// From now on everything comes from bundles: pictures, sounds, layouts and tables. What lies in `downloads` hides
// what lies in `packaged`. Takes some frames; raises when there are no bundles.
Routine OpenBundles(std::string downloads, std::string packaged);
