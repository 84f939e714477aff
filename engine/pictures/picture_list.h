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
  Color Letters = BoxStyle::kNone;  // what letters look like that stand on it
  Color LetterLine = BoxStyle::kNone;
  std::string Other;  // of a second name
};

// A wrong line is reported to the console with its number and left out.
std::vector<PictureLine> ReadPictureList(std::string_view text);
