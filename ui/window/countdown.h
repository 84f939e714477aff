// A text that counts down to a moment of the server's clock:
//
//   Countdown::Show(m_textTime, mail->ExpireTime, [](int32_t secondsLeft) { return G::R(21210077, secondsLeft);
//   });
//
// It goes on by itself until the time is over, when the text shows what there is to say at 0. Where another day or
// week follows, it asks for the end again and again, and goes on with the next one.
#pragma once

#include <functional>

#include "engine/ui/text.h"

class Countdown : public Component {
 public:
  using TextOf = std::function<std::string(int32_t secondsLeft)>;
  using EndOf = std::function<uint32_t()>;

  // In place of what the text has counted before. Without a time (0) it is empty.
  static void Show(Handle<Text> text, uint32_t until, TextOf textOf) {
    const auto end = [until] { return until; };
    Show(text, end, std::move(textOf));
  }
  static void Show(Handle<Text> text, EndOf end, TextOf textOf);
  void Update() override;

 private:
  Handle<Text> m_text;
  TextOf m_textOf;
  EndOf m_end;
  int64_t m_shown = -1;  // seconds left
};
