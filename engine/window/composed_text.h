// What an input method makes of the letters so far. It belongs to no text yet.
#pragma once

#include <cstdint>
#include <string>

struct ComposedText {
  std::string Text;   // valid UTF-8
  int32_t Caret = 0;  // stands behind so many of its letters
  friend bool operator==(const ComposedText&, const ComposedText&) = default;
};
