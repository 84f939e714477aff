// A player who taps at random, while levels, items, letters and new days come in between. That finds what nobody
// has thought of: requests that break the protocol, handlers that raise, windows without a way out.
#pragma once

#include <cstdint>
#include <string>

class Node;
class Walker;

// Begins and ends on the main screen. The same seed brings the same taps, until something depends on the time
// at which it begins, such as the day of the week. At the first fault it prints why, and answers false: the lines
// before tell the last taps.
bool TapAtRandom(Walker& player, int32_t seed, int32_t taps);

// Whether a button leads out of the game: a player who has chosen a closed server can't come back.
bool LeadsOut(std::string_view path);

// The path of a node for Pointer::Tap and --tap. Equal names get a number: the first is often a template.
std::string PathOf(const Node& node);
