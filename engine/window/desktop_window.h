// The window that people see, or, without a display, one that only exists in memory. Its OpenGL ES 3 context is
// current while it lives.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/pixels/area.h"
#include "engine/window/composed_text.h"
#include "engine/window/input_state.h"

struct Bitmap;
struct SDL_Window;
class WaylandSight;

class DesktopWindow {
 public:
  enum class Place {
    Screen,
    FitsScreen,  // in that shape, as large as people can see it whole
    Memory
  };

  // In units of the desktop, which are several pixels on fine screens. Raises a GameError when there is no such
  // window.
  DesktopWindow(const std::string& title, int32_t width, int32_t height, Place place);
  ~DesktopWindow();
  DesktopWindow(const DesktopWindow&) = delete;
  DesktopWindow& operator=(const DesktopWindow&) = delete;

  // Whether this machine has a screen to open windows on.
  static bool HasScreen();
  // For what ends the program before it has a window, or with it: shows the text until the player has read it.
  static void ShowProblem(const std::string& text);

  void SetIcon(const Bitmap& icon);

  // Begins a new frame of the input and fills in what happened since.
  void Read(InputState& input);
  // What the player writes with an input method and hasn't chosen yet.
  const ComposedText& Composed() const { return m_composed; }
  // Shows what was drawn; waits for the screen.
  void Present();

  int32_t PixelWidth() const;
  int32_t PixelHeight() const;

  // 1: each picture waits for the screen, 0: it doesn't.
  static int32_t SwapInterval();

  // Where the player writes, in pixels from the bottom left corner: what an input method offers is shown there.
  // Without a place no typed characters arrive; with one a device shows its keyboard.
  void SetTyping(const std::optional<Area>& place);

 private:
  float PixelsPerUnit() const;
  Vec2 PixelsFromTop(float x, float y) const;

  SDL_Window* m_window = nullptr;
  void* m_context = nullptr;
  std::optional<Area> m_typingAt;
  ComposedText m_composed;
  std::unique_ptr<WaylandSight> m_sight;
};
