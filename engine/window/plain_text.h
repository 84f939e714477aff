// Typed text that no input method sees: its list of choices would show a password to everybody.
#pragma once

#include <string>

struct _XIC;
struct _XIM;
struct SDL_Window;
union SDL_Event;

class PlainText {
 public:
  // From now on typed text comes as usual, or by events of the window system.
  explicit PlainText(SDL_Window* window);
  ~PlainText();
  PlainText(const PlainText&) = delete;
  PlainText& operator=(const PlainText&) = delete;

  // The text in an event of the window system.
  std::string In(const SDL_Event& event);

 private:
  void ReadFromX(SDL_Window* window);

  _XIM* m_method = nullptr;
  _XIC* m_keys = nullptr;
};
