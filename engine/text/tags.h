// Reads the tags of a text. Shape calls it before it places the letters.
#pragma once

#include "engine/text/shape.h"

// Appends the letters of the text with their marks, not placed yet. Line ends are letters with the code '\n'.
void ReadLetters(std::string_view text, bool tags, TextShape& result);
