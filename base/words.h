// What players write, within the texts of the game. There '<' and '[' begin tags, pictures and links. So that
// nobody changes by his name what others read, a '\r' stands behind them in all that comes from the server: it
// isn't drawn.
#pragma once

#include <string>
#include <string_view>

namespace words {
std::string AsLetters(std::string text);
// And back again, for services outside of the game. Messages and input fields do it by themselves.
std::string AsWritten(std::string text);
// Without the blanks at its ends, also those of Chinese keyboards.
std::string_view Trimmed(std::string_view text);
}  // namespace words
