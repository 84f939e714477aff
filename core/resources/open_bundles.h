// The one switch between the two ways in which the game gets its assets. Until it is turned they come straight
// from the folders of the sources, as developers want it.
#pragma once

#include <string>

// From now on everything comes from bundles: pictures, sounds, layouts and tables. What lies in `downloads` hides
// what lies in `packaged`. For the start of a program: it runs some frames. Raises when there are no bundles.
void OpenBundles(const std::string& downloads, const std::string& packaged);
