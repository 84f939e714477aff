// A player who taps whatever he finds, while levels, items, letters and new days come in between. He finds what
// nobody thought of: requests that break the protocol, handlers that raise, windows without a way out.
#pragma once

#include <cstdint>
#include <string>

class Node;
class Walker;

// From the main screen and back to it. A seed brings the same taps again until something hangs on the real clock,
// such as the time between two adverts. False, after saying why, at the first fault: the lines above it tell the
// last taps.
bool TapAtRandom(Walker& player, int32_t seed, int32_t taps);

// As Pointer::Tap and the option --tap take it: rows have equal names, and the first is often a hidden template.
std::string PathOf(const Node& node);
