// The window that people see, or, without a display, one that only exists in memory. Its OpenGL ES 3 context is
// current while it lives.
#pragma once

#include <memory>
#include <string>

#include "engine/window/input_state.h"

struct SDL_Window;

class DesktopWindow {
 public:
  enum class Place { Screen, Memory };

  // Raises a GameError when there is no such window.
  DesktopWindow(const std::string& title, int32_t width, int32_t height, Place place);
  ~DesktopWindow();
  DesktopWindow(const DesktopWindow&) = delete;
  DesktopWindow& operator=(const DesktopWindow&) = delete;

  // Whether this machine has a screen to open windows on.
  static bool HasScreen();

  // Begins a new frame of the input and fills in what happened since.
  void Read(InputState& input);
  // Shows what was drawn; waits for the screen.
  void Present();

  int32_t PixelWidth() const;
  int32_t PixelHeight() const;

  // 1: each picture waits for the screen, 0: it doesn't.
  static int32_t SwapInterval();

  // While on, typed characters arrive, and a device shows its keyboard.
  void SetTyping(bool on);

 private:
  Vec2 PixelsFromTop(float x, float y) const;

  SDL_Window* m_window = nullptr;
  void* m_context = nullptr;
};
