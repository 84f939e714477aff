#include "engine/window/desktop_window.h"

#include <GLES3/gl3.h>
#include <SDL2/SDL.h>
#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/lsan_interface.h>
#endif

#include <algorithm>
#include <csignal>
#include <cstdlib>
#include <memory>

#include "base/error.h"
#include "base/text.h"
#include "engine/pixels/bitmap.h"
#include "engine/window/plain_text.h"
#include "engine/window/typed_keys.h"
#include "engine/window/wayland_sight.h"

namespace {
struct KeyCode {
  SDL_Keycode Code;
  Key Name;
};
constexpr KeyCode kKeys[] = {{SDLK_ESCAPE, Key::Escape},
                             {SDLK_AC_BACK, Key::Escape},  // the back button of a phone
                             {SDLK_RETURN, Key::Enter},
                             {SDLK_KP_ENTER, Key::Enter},
                             {SDLK_SPACE, Key::Space},
                             {SDLK_TAB, Key::Tab},
                             {SDLK_BACKSPACE, Key::Backspace},
                             {SDLK_DELETE, Key::Delete},
                             {SDLK_HOME, Key::Home},
                             {SDLK_END, Key::End},
                             {SDLK_LEFT, Key::Left},
                             {SDLK_RIGHT, Key::Right},
                             {SDLK_UP, Key::Up},
                             {SDLK_DOWN, Key::Down},
                             {SDLK_F1, Key::F1},
                             {SDLK_F2, Key::F2},
                             {SDLK_F5, Key::F5},
                             {SDLK_a, Key::A},
                             {SDLK_d, Key::D},
                             {SDLK_s, Key::S},
                             {SDLK_w, Key::W},
                             {SDLK_c, Key::C},
                             {SDLK_v, Key::V},
                             {SDLK_x, Key::X},
                             {SDLK_k, Key::K}};

std::string Pasted() {
  std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), &SDL_free);
  std::string pasted = text ? utf::FromBytes(text.get()) : "";
  std::erase_if(pasted, [](char each) { return typed::IsKey(static_cast<unsigned char>(each)); });
  return pasted;
}

void Press(Key key, const SDL_KeyboardEvent& event, InputState& input) {
  input.Held.set(static_cast<size_t>(key));
  if (!event.repeat) input.Pressed.set(static_cast<size_t>(key));
  if (input.Control && key == Key::V) {
    input.Typed += Pasted();
  } else if (input.Control && key == Key::C) {
    input.Typed += typed::kCopy;
  } else if (const char edits = typed::Of(key)) {
    input.Typed += edits;
  }
}

// Keys belong to the input method while letters are composed, though some systems tell the program, too.
void ReadKey(const SDL_KeyboardEvent& event, bool isComposing, InputState& input) {
  input.Control = event.keysym.mod & (KMOD_CTRL | KMOD_GUI);
  for (const KeyCode& known : kKeys) {
    if (known.Code != event.keysym.sym) continue;
    if (event.type == SDL_KEYUP) {
      input.Held.reset(static_cast<size_t>(known.Name));
      input.Released.set(static_cast<size_t>(known.Name));
    } else if (!isComposing) {
      Press(known.Name, event, input);
    }
  }
}

void AddTouch(InputState& input, int64_t finger, Touch::Phase what, Vec2 at) {
  input.Touches.push_back({finger, what, at});
  input.Pointer = at;
}

void ReadWindowEvent(uint8_t event, InputState& input) {
  switch (event) {
    case SDL_WINDOWEVENT_FOCUS_GAINED: input.Focused = true; break;
    case SDL_WINDOWEVENT_FOCUS_LOST:
      // No event tells when a key is let go in another window: it would count as held for ever.
      input.Focused = false;
      input.Held.reset();
      AddTouch(input, kMouseFinger, Touch::Phase::Cancelled, input.Pointer);
      break;
    case SDL_WINDOWEVENT_MINIMIZED: input.Paused = true; break;
    case SDL_WINDOWEVENT_RESTORED: input.Paused = false; break;
    default: break;
  }
}

// By this name desktops find the program's entry in their menu, with its title and picture.
constexpr const char* kEntry = "merge-defence";

// Wayland comes before X, because there X windows are blurred on fine screens. A system that the player has chosen
// by a variable comes before both. Without a window to be seen, no window system is needed.
void ChooseSystem(bool isSeen) {
#ifdef __SANITIZE_ADDRESS__
  // Window systems and graphics drivers keep memory that they never free. They are unloaded before the checker
  // could see that it is theirs.
  __lsan_disable();
#endif
  if (!isSeen) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
#ifdef __linux__
  if (isSeen) SDL_SetHint(SDL_HINT_VIDEODRIVER, "wayland,x11");
  SDL_setenv("SDL_VIDEO_WAYLAND_WMCLASS", kEntry, 0);
  SDL_setenv("SDL_VIDEO_X11_WMCLASS", kEntry, 0);
  // Else SDL would count in pixels on fine screens, and the window would be half as large as others.
  SDL_SetHintWithPriority("SDL_VIDEO_WAYLAND_SCALE_TO_DISPLAY", "0", SDL_HINT_OVERRIDE);
#endif
}

// The largest window of this shape that fits the screen. A tenth is left for its frame, and for bars of the
// desktop.
SDL_Rect LargestOnScreen(int32_t width, int32_t height) {
  SDL_Rect free{};
  if (SDL_GetDisplayUsableBounds(0, &free)) return {SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height};
  const double scale = 0.9 * std::min(1.0 * free.w / width, 1.0 * free.h / height);
  const int w = static_cast<int>(width * scale), h = static_cast<int>(height * scale);
  return {free.x + (free.w - w) / 2, free.y + (free.h - h) / 2, w, h};
}

[[noreturn]] void Fail(const char* what) { throw GameError(std::string(what) + ": " + SDL_GetError()); }

// Some X servers know no OpenGL ES 3, and neither do old graphics cards. Then the driver is asked without the
// server, and at last the processor draws.
constexpr const char* kOtherDrivers[] = {SDL_HINT_VIDEO_X11_FORCE_EGL, "LIBGL_ALWAYS_SOFTWARE"};

// SDL chooses its driver when the program first needs a window system, so that has to end in between.
void TakeOtherDriver(const char* driver) {
  SDL_setenv(driver, "1", 1);
  while (SDL_WasInit(SDL_INIT_VIDEO)) SDL_QuitSubSystem(SDL_INIT_VIDEO);
  // Some X servers restart when their last program leaves, and refuse the next one meanwhile.
  for (int tries = 20; SDL_InitSubSystem(SDL_INIT_VIDEO); SDL_Delay(50)) {
    if (--tries == 0) Fail("no window system");
  }
}
}  // namespace

bool DesktopWindow::HasScreen() {
#ifdef __linux__
  if (!std::getenv("DISPLAY") && !std::getenv("WAYLAND_DISPLAY")) return false;
#endif
  ChooseSystem(true);
  // A window system that a variable names may not answer. Then SDL takes one that shows nothing.
  if (SDL_InitSubSystem(SDL_INIT_VIDEO)) return false;
  std::string_view driver = SDL_GetCurrentVideoDriver();
  bool isSeen = driver != "offscreen" && driver != "dummy";
  // The connection stays open: some X servers restart when their last program leaves, and refuse the next one
  // meanwhile.
  if (!isSeen) SDL_QuitSubSystem(SDL_INIT_VIDEO);
  return isSeen;
}

void DesktopWindow::ShowProblem(const std::string& text) {
  // Else SDL keeps the wish to end for a loop that isn't running any more.
  for (int wish : {SIGINT, SIGTERM}) std::signal(wish, SIG_DFL);
  SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "Merge and defend", text.c_str(), nullptr);
}

DesktopWindow::DesktopWindow(const std::string& title, int32_t width, int32_t height, Place place) {
  ChooseSystem(place != Place::Memory);
  SDL_SetHint(SDL_HINT_APP_NAME, title.c_str());  // shown by programs that list who makes sounds
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // a finger doesn't also count as a mouse
  SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
  SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");  // long composed texts arrive whole
  SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");   // the click that comes back to the window counts
  // Else some desktops switch off the effects of all windows while this one is open.
  SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
  if (SDL_InitSubSystem(SDL_INIT_VIDEO)) Fail("no window system");
  Open(title, width, height, place);
  for (const char* driver : kOtherDrivers) {
    if (m_context) break;
    SDL_DestroyWindow(m_window);
    TakeOtherDriver(driver);
    Open(title, width, height, place);
  }
  if (!m_context) Fail(m_window ? "no OpenGL ES 3" : "no window");
  SDL_GL_SetSwapInterval(place == Place::Memory ? 0 : 1);
  SDL_StopTextInput();
  m_sight = std::make_unique<WaylandSight>(m_window);
}

void DesktopWindow::Open(const std::string& title, int32_t width, int32_t height, Place place) {
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
  constexpr uint32_t kFlags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
  SDL_Rect at{SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height};
  if (place == Place::FitsScreen) at = LargestOnScreen(width, height);
  m_window = SDL_CreateWindow(title.c_str(), at.x, at.y, at.w, at.h, kFlags);
  m_context = m_window ? SDL_GL_CreateContext(m_window) : nullptr;
}

DesktopWindow::~DesktopWindow() {
  m_secret = nullptr;
  m_sight = nullptr;
  SDL_GL_DeleteContext(m_context);
  SDL_DestroyWindow(m_window);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void DesktopWindow::SetIcon(const Bitmap& icon) {
  std::vector<uint8_t> pixels = icon.Pixels;
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), icon.Width, icon.Height, 32,
                                                            icon.Width * 4, SDL_PIXELFORMAT_RGBA32);
  SDL_SetWindowIcon(m_window, surface);
  SDL_FreeSurface(surface);
}

void DesktopWindow::Read(InputState& input) {
  input.NextFrame();
  input.ScreenSize = {static_cast<float>(PixelWidth()), static_cast<float>(PixelHeight())};
  if (!SDL_IsTextInputActive()) m_composed = {};
  SDL_Event event;
  while (SDL_PollEvent(&event)) {
    switch (event.type) {
      case SDL_QUIT: input.Quit = true; break;
      case SDL_APP_WILLENTERBACKGROUND:
        input.Paused = true;
        return;  // later events are read when the program is back
      case SDL_APP_DIDENTERFOREGROUND: input.Paused = false; break;
      case SDL_WINDOWEVENT:
        // Some input methods don't tell that they have stopped composing.
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) m_composed = {};
        ReadWindowEvent(event.window.event, input);
        break;
      case SDL_KEYDOWN:
      case SDL_KEYUP: ReadKey(event.key, !m_composed.Text.empty(), input); break;
      case SDL_TEXTINPUT:
        m_composed = {};
        input.Typed += utf::FromBytes(event.text.text);
        break;
      case SDL_SYSWMEVENT:
        if (m_secret) input.Typed += m_secret->In(event);
        break;
      case SDL_TEXTEDITING: m_composed = {utf::FromBytes(event.edit.text), event.edit.start}; break;
      case SDL_TEXTEDITING_EXT:
        m_composed = {utf::FromBytes(event.editExt.text), event.editExt.start};
        SDL_free(event.editExt.text);
        break;
      case SDL_MOUSEWHEEL: input.Wheel = input.Wheel + Vec2{event.wheel.preciseX, event.wheel.preciseY}; break;
      case SDL_MOUSEMOTION: {
        Vec2 at = PixelsFromTop(static_cast<float>(event.motion.x), static_cast<float>(event.motion.y));
        if (event.motion.state & SDL_BUTTON_LMASK) AddTouch(input, kMouseFinger, Touch::Phase::Moved, at);
        input.Pointer = at;
        break;
      }
      case SDL_MOUSEBUTTONDOWN:
      case SDL_MOUSEBUTTONUP: {
        if (event.button.button != SDL_BUTTON_LEFT) break;
        Vec2 at = PixelsFromTop(static_cast<float>(event.button.x), static_cast<float>(event.button.y));
        bool down = event.type == SDL_MOUSEBUTTONDOWN;
        AddTouch(input, kMouseFinger, down ? Touch::Phase::Began : Touch::Phase::Ended, at);
        break;
      }
      case SDL_FINGERDOWN:
      case SDL_FINGERMOTION:
      case SDL_FINGERUP: {
        auto what = event.type == SDL_FINGERDOWN ? Touch::Phase::Began
                    : event.type == SDL_FINGERUP ? Touch::Phase::Ended
                                                 : Touch::Phase::Moved;
        AddTouch(input, event.tfinger.fingerId, what,
                 Vec2{event.tfinger.x, 1 - event.tfinger.y} * input.ScreenSize);
        break;
      }
      default: break;
    }
  }
  if (m_sight->Knows()) input.Paused = !m_sight->IsSeen();
}

void DesktopWindow::AwaitEvent(double seconds) { SDL_WaitEventTimeout(nullptr, static_cast<int>(seconds * 1000)); }

void DesktopWindow::Present() {
  m_sight->AwaitCall();
  // A window in memory has no screen that makes the driver work: frames would pile up.
  glFlush();
  SDL_GL_SwapWindow(m_window);
}

int32_t DesktopWindow::PixelWidth() const {
  int width = 0;
  SDL_GL_GetDrawableSize(m_window, &width, nullptr);
  return width;
}

int32_t DesktopWindow::PixelHeight() const {
  int height = 0;
  SDL_GL_GetDrawableSize(m_window, nullptr, &height);
  return height;
}

int32_t DesktopWindow::SwapInterval() { return SDL_GL_GetSwapInterval(); }

void DesktopWindow::SetTyping(const std::optional<Area>& place, bool isSecret) {
  if (place && place != m_typingAt) {
    const float pixels = PixelsPerUnit();
    const Vec2 size = place->Size() * (1 / pixels);
    const float top = (static_cast<float>(PixelHeight()) - place->Max.y) / pixels;
    const SDL_Rect rect{static_cast<int>(place->Min.x / pixels), static_cast<int>(top),
                        std::max(static_cast<int>(size.x), 1), static_cast<int>(size.y)};
    SDL_SetTextInputRect(&rect);
  }
  if (place.has_value() != m_typingAt.has_value() || isSecret != (m_secret != nullptr)) {
    SDL_StopTextInput();
    m_secret = nullptr;
    m_composed = {};
    if (isSecret) {
      m_secret = std::make_unique<PlainText>(m_window);
    } else if (place) {
      SDL_StartTextInput();
    }
  }
  m_typingAt = place;
}

// The window's positions are in its own units, which are larger than pixels on fine screens.
float DesktopWindow::PixelsPerUnit() const {
  int height = 1;
  SDL_GetWindowSize(m_window, nullptr, &height);
  return static_cast<float>(PixelHeight()) / static_cast<float>(std::max(height, 1));
}

Vec2 DesktopWindow::PixelsFromTop(float x, float y) const {
  const float pixels = PixelsPerUnit();
  return {x * pixels, static_cast<float>(PixelHeight()) - y * pixels};
}
