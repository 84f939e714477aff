// How a player sees that he has got something: numbers count, and things fly to their counter.
#pragma once

#include <string_view>

#include "base/delegate.h"
#include "engine/scene/node.h"

class Text;

// Counts from one number to the other. `write` makes the text of each number on the way; without it, plain digits.
void CountTo(Text& text, int64_t from, int64_t to, Delegate<std::string(int64_t)> write = {});

// Lets `count` copies of the picture fly from the middle of one node to that of another, which pulses. They fly
// above all windows, and arrive even if `from` is gone meanwhile. `arrived` is called for each of them.
void FlyTo(std::string_view picture, int32_t count, const Node& from, Node& to, Delegate<void()> arrived = {});
