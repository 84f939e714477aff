// How a player sees that he has got something: numbers count, and things fly to their counter.
#pragma once

#include <string_view>

#include "base/delegate.h"
#include "engine/scene/node.h"

class Text;

// `write` makes the text of each number on the way; without it they stand as they are.
void CountTo(Text& text, int64_t from, int64_t to, Delegate<std::string(int64_t)> write = {});

// So many of the picture fly from the middle of one node to that of another, which pulses. Above all windows, and
// until the end even if `from` is gone. `arrived` is told of each.
void FlyTo(std::string_view picture, int32_t count, const Node& from, Node& to, Delegate<void()> arrived = {});
