// Letters that the player is composing with an input method. They belong to no text yet.
#pragma once

#include <cstdint>
#include <string>

struct ComposedText {
  std::string Text;   // valid UTF-8
  int32_t Caret = 0;  // how many of the letters stand before the caret
  friend bool operator==(const ComposedText&, const ComposedText&) = default;
};
