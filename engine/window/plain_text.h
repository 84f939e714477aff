// Typed text that no input method sees: its list of choices would show a password to everybody.
#pragma once

#include <string>

union SDL_Event;

namespace plain_text {
// From now on typed text comes as usual, or by events of the window system. Ends with SDL_StopTextInput.
void Start();
// The text in an event of the window system.
std::string In(const SDL_Event& event);
}  // namespace plain_text
