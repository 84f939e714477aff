// Texts may mark a part with a colour of the colour table: "<cid=3>gold</cid>". Marks lie on one line and don't
// nest.
#pragma once

#include <functional>
#include <string>
#include <string_view>

// Puts what `paint` makes of the colour's number (its digits) and the text between in place of each mark.
std::string ReplaceColourMarks(std::string_view text,
                               const std::function<std::string(std::string_view colour, std::string_view)>& paint);
