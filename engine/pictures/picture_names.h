#pragma once

#include <string>
#include <string_view>
#include <vector>

// All that content/art/pictures.txt names so, in alphabetical order: the frames of a figure begin with its number.
std::vector<std::string> PictureNames(std::string_view beginning);
