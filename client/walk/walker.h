// Plays the game as a player does: finds buttons, taps them, types and reads. Each feature has a walk, which
// begins and ends on the main screen. The build finds it by the name of its file, mail_walk.cpp:
//
//   bool Walk_mail(Walker& player) {
//     return player.TapMain(FuncType::FUNC_TYPE_MAIL) && player.Tap("MailUI/m_rectContainer/m_btnBack");
//   }
#pragma once

#include <cstdio>
#include <functional>
#include <string>

#include "base/format.h"
#include "base/list.h"
#include "config/rows/function.h"
#include "engine/window/input_state.h"

class Node;

class Walker {
 public:
  // Taps as soon as a player could. False, after printing why, when that isn't possible for half a minute.
  bool Tap(std::string_view path);
  bool Tap(const Node& node);  // for rows that all have the same name
  bool TapText(std::string_view place,
               std::string_view words);  // the text to tap, in the window or part `place`
  // Taps the tab or button of the main screen for this function, also one that is hidden behind "more".
  bool TapMain(ResDef::FuncType function);
  // Taps the button with this text on the role page, also if it has to be scrolled into view.
  bool TapRole(std::string_view words);
  bool Type(std::string_view path, const std::string& text);
  void Press(Key key);
  void Drag(Vec2 from, Vec2 to, float hold = 0);  // `hold`: seconds before it moves
  // Waits for the window, and closes it by a tap beside it.
  bool TapBeside(std::string_view window);
  // Waits for a tip with this text. False when none comes.
  bool Read(const std::string& text);
  // Plays frames until `holds` answers true; false when that takes too long. They are faster than real ones.
  bool Until(const std::function<bool()>& holds, float patience = kPatience);
  // Plays frames for so many seconds. Always true, so that it fits between taps.
  bool Wait(float seconds);

  static bool IsOpen(std::string_view window);
  template <class... A>
  static void Say(std::string_view format, const A&... values) {
    std::puts(Format(format, values...).c_str());
    std::fflush(stdout);
  }

 private:
  static constexpr float kPatience = 30;

  void PlayFrame();
  void LookAtTips();
  bool TapWith(const std::function<void()>& tap);

  std::string m_tip;         // that is shown now
  List<std::string> m_tips;  // all since the last Read
};
