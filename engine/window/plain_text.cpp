#include "engine/window/plain_text.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_syswm.h>
#include <X11/Xutil.h>

#include <clocale>
#include <string_view>

// An input method gets the keys of a Wayland window when SDL_StartTextInput has called it, and those of an X
// window whenever text is told.
PlainText::PlainText(SDL_Window* window) {
  // A newer SDL that stands in for SDL 2 has such patch numbers. It tells text only when SDL_StartTextInput is
  // called.
  constexpr uint8_t kStandIn = 50;
  SDL_version version;
  SDL_GetVersion(&version);
  const std::string_view system = version.patch < kStandIn ? SDL_GetCurrentVideoDriver() : "";
  if (system == "x11") ReadFromX(window);
  if (m_keys) {
    SDL_EventState(SDL_SYSWMEVENT, SDL_ENABLE);
  } else if (system == "wayland") {
    SDL_EventState(SDL_TEXTINPUT, SDL_ENABLE);
  } else {
    SDL_StartTextInput();
  }
}

PlainText::~PlainText() {
  SDL_EventState(SDL_SYSWMEVENT, SDL_DISABLE);
  SDL_StopTextInput();
  if (m_keys) XDestroyIC(m_keys);
  if (m_method) XCloseIM(m_method);
}

// X's own method shows nothing. It is needed where an accent is a key of its own: there ^ is typed with two keys.
void PlainText::ReadFromX(SDL_Window* window) {
  SDL_SysWMinfo info;
  SDL_VERSION(&info.version);
  if (!SDL_GetWindowWMInfo(window, &info)) return;
  const std::string before = std::setlocale(LC_CTYPE, nullptr);
  std::setlocale(LC_CTYPE, "");
  XSetLocaleModifiers("@im=none");
  m_method = XOpenIM(info.info.x11.display, nullptr, nullptr, nullptr);
  std::setlocale(LC_CTYPE, before.c_str());
  if (m_method) {
    m_keys = XCreateIC(m_method, XNInputStyle, XIMPreeditNothing | XIMStatusNothing, XNClientWindow,
                       info.info.x11.window, XNFocusWindow, info.info.x11.window, nullptr);
  }
  if (m_keys) XSetICFocus(m_keys);
}

std::string PlainText::In(const SDL_Event& event) {
  const SDL_SysWMmsg& message = *event.syswm.msg;
  if (!m_keys || message.subsystem != SDL_SYSWM_X11) return "";
  XEvent told = message.msg.x11.event;
  // When the window is entered, SDL puts its own method before this one.
  if (told.type == FocusIn) {
    XUnsetICFocus(m_keys);
    XSetICFocus(m_keys);
  }
  if (told.type != KeyPress) return "";
  char text[32] = "";
  Xutf8LookupString(m_keys, &told.xkey, text, sizeof text - 1, nullptr, nullptr);
  const bool isShortcut = told.xkey.state & ControlMask;
  return isShortcut || SDL_iscntrl(static_cast<unsigned char>(text[0])) ? "" : text;
}
