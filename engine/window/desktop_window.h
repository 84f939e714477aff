// The window of the program, or, on a machine without a display, a window that exists only in memory. Its OpenGL
// ES 3 context is current while it lives.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/pixels/area.h"
#include "engine/window/composed_text.h"
#include "engine/window/input_state.h"

struct Bitmap;
struct SDL_Window;
class PlainText;
class WaylandSight;

class DesktopWindow {
 public:
  enum class Place {
    Screen,
    FitsScreen,  // in the shape of the given size, as large as the screen can show it
    Memory
  };

  // The size is in units of the desktop, which are several pixels on fine screens. Raises a GameError when no
  // window can be opened.
  DesktopWindow(const std::string& title, int32_t width, int32_t height, Place place);
  ~DesktopWindow();
  DesktopWindow(const DesktopWindow&) = delete;
  DesktopWindow& operator=(const DesktopWindow&) = delete;

  // Whether this machine has a screen to open windows on.
  static bool HasScreen();
  // Shows why the program ends, also before it has a window, and waits until the player has read it.
  static void ShowProblem(const std::string& text);

  void SetIcon(const Bitmap& icon);

  // Begins a new frame of `input`, and fills in what has happened since the last one.
  void Read(InputState& input);
  // Returns when there is something to read, or after so many seconds.
  void AwaitEvent(double seconds);
  // The letters that the player is composing with an input method, and hasn't accepted yet.
  const ComposedText& Composed() const { return m_composed; }
  // Shows what was drawn, and waits for the screen.
  void Present();

  int32_t PixelWidth() const;
  int32_t PixelHeight() const;

  // 1: Present waits for the screen; 0: it doesn't.
  static int32_t SwapInterval();

  // Where the player writes, in pixels from the bottom left corner: an input method shows its choices there, and a
  // phone its keyboard. Without a place no typed characters arrive. Nothing shows what is secret.
  void SetTyping(const std::optional<Area>& place, bool isSecret = false);

 private:
  // Leaves m_context empty if the driver has no OpenGL ES 3.
  void Open(const std::string& title, int32_t width, int32_t height, Place place);
  float PixelsPerUnit() const;
  Vec2 PixelsFromTop(float x, float y) const;

  SDL_Window* m_window = nullptr;
  void* m_context = nullptr;
  std::optional<Area> m_typingAt;
  std::unique_ptr<PlainText> m_secret;  // while a password is typed
  ComposedText m_composed;
  std::unique_ptr<WaylandSight> m_sight;
};
