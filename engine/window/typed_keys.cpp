/*
 * Translates editing keys to their control characters in typed text, by a plain switch without
 * state.
 */
#include "engine/window/typed_keys.h"

char typed::Of(Key key) {
  switch (key) {
    case Key::Home: return kHome;
    case Key::End: return kEnd;
    case Key::Left: return kLeft;
    case Key::Right: return kRight;
    case Key::Up: return kUp;
    case Key::Down: return kDown;
    case Key::Backspace: return kBackspace;
    case Key::Delete: return kDelete;
    case Key::Tab: return kTab;
    case Key::Enter: return kEnter;
    case Key::Escape: return kEscape;
    // Space, the letters and the F keys end here.
    default: return 0;
  }
}
