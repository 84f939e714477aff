#include "engine/window/plain_text.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_syswm.h>
#include <X11/Xutil.h>
#include <xkbcommon/xkbcommon.h>

#include <string_view>

// An input method gets the keys of a Wayland window when SDL_StartTextInput has called it, and those of an X
// window whenever text is told.
void plain_text::Start() {
  // A newer SDL that stands in for SDL 2 has such patch numbers. It tells text only when SDL_StartTextInput is
  // called.
  constexpr uint8_t kStandIn = 50;
  SDL_version version;
  SDL_GetVersion(&version);
  const std::string_view system = version.patch < kStandIn ? SDL_GetCurrentVideoDriver() : "";
  if (system == "x11") {
    SDL_EventState(SDL_SYSWMEVENT, SDL_ENABLE);
  } else if (system == "wayland") {
    SDL_EventState(SDL_TEXTINPUT, SDL_ENABLE);
  } else {
    SDL_StartTextInput();
  }
}

std::string plain_text::In(const SDL_Event& event) {
  const SDL_SysWMmsg& message = *event.syswm.msg;
  if (message.subsystem != SDL_SYSWM_X11 || message.msg.x11.event.type != KeyPress) return "";
  XKeyEvent key = message.msg.x11.event.xkey;
  KeySym letter = NoSymbol;
  char text[8] = "";
  XLookupString(&key, nullptr, 0, &letter, nullptr);
  xkb_keysym_to_utf8(static_cast<xkb_keysym_t>(letter), text, sizeof text);
  const bool isShortcut = key.state & ControlMask;
  return isShortcut || SDL_iscntrl(text[0]) ? "" : text;
}
