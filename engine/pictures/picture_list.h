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
  std::string Icon;   // of a box: a picture in its middle
  Margins Edges;      // of a stretched picture, in its pixels
  std::string Other;  // of a second name
};

// A wrong line is reported to the console with its number and left out.
std::vector<PictureLine> ReadPictureList(std::string_view text);
