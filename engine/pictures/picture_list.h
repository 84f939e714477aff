// The lines of content/art/pictures.txt.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/pictures/box.h"

struct PictureLine {
  enum class Kind { Box, Stretch, Same };
  Kind What = Kind::Box;
  std::string Name;
  BoxStyle Style;     // of a box
  std::string Icon;   // a picture in its middle
  std::string Scene;  // a drawing over its whole body
  Margins Edges;      // of a stretched picture, in its pixels
  Margins Outside;
  float PixelsPerUnit = 1;
  Color Letters = BoxStyle::kNone;  // the colour of letters that stand on it
  Color LetterLine = BoxStyle::kNone;
  std::string Other;  // the picture that a second name means
};

// A wrong line is left out, and reported to the console with its number.
std::vector<PictureLine> ReadPictureList(std::string_view text);
