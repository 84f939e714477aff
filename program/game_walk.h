// Walks through the game without a window, and prints what it does: a player makes a role, plays, leaves, and logs
// in as somebody else. Everything happens by taps and typed text.
#pragma once

#include <span>
#include <string>

#include "base/found.h"

class Walker;

// The walks of all features. The build writes the list.
std::span<const Found<bool(Walker&)>> Walks();

// True when all went well. Without the setting stand_in the account of the settings plays on real servers.
// `bundles`: begins with the start-up, from the packed assets in that folder. `feature`: takes only the walk of
// that name; "taps" taps at random, by the seed; "features", "lines" and "troubles" are what a walk without a name
// takes one after another. `request`: the only kind that "silent" tries; 0: all.
bool WalkGame(const std::string& bundles = "", std::string_view feature = "", int32_t seed = 1,
              int32_t request = 0);
