// For tests: puts events into the queue as the window system does when players press, tap and write.
#pragma once

#include <SDL2/SDL.h>

inline void PushText(const char* text) {
  SDL_Event event{};
  event.type = SDL_TEXTINPUT;
  SDL_strlcpy(event.text.text, text, sizeof event.text.text);
  SDL_PushEvent(&event);
}

// Letters that are being composed with an input method.
inline void PushComposed(const char* text, int32_t caret) {
  SDL_Event event{};
  event.type = SDL_TEXTEDITING;
  event.edit.start = caret;
  SDL_strlcpy(event.edit.text, text, sizeof event.edit.text);
  SDL_PushEvent(&event);
}

inline void PushKey(uint32_t type, SDL_Keycode key, uint16_t held = 0, bool repeats = false) {
  SDL_Event event{};
  event.type = type;
  event.key.keysym.sym = key;
  event.key.keysym.mod = held;
  event.key.repeat = repeats;
  SDL_PushEvent(&event);
}
