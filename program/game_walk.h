// The walk-through of the game without a window, in plain lines: from nothing to a role in the game, out again,
// and in as somebody else. Everything is done by tapping and typing.
#pragma once

#include <span>
#include <string>

#include "base/found.h"

class Walker;

// Those of all features; the build lists them.
std::span<const Found<bool(Walker&)>> Walks();

// True when all went well. Without the setting stand_in the account, with its login_key, plays on real servers.
// `bundles`: begins with the start-up, from the packed assets in that folder. `feature`: takes only the walk of
// that name; "taps" taps whatever it finds, by the seed.
bool WalkGame(const std::string& bundles = "", std::string_view feature = "", int32_t seed = 1);
