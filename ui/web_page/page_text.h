// The words of a web page, with its headings, lists and links, in the tags of engine/text/shape.h.
#pragma once

#include <string>
#include <string_view>

#include "engine/text/colored.h"

inline constexpr Color kLinkColor = "2e7ad6"_rgb;

std::string PageText(std::string_view html);
