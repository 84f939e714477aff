#pragma once

#include <string>
#include <string_view>
#include <vector>

// All names in content/art/pictures.txt that begin so, in order of the alphabet, such as the frames of a figure.
std::vector<std::string> PictureNames(std::string_view beginning);
