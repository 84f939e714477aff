// Plays the game as a player does: looks for buttons, taps them, types and reads. Each feature has its walk, which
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
  // As soon as the player can. False, after saying why, when he can't for half a minute.
  bool Tap(std::string_view path);
  bool Tap(const Node& node);  // one of many rows with the same name
  bool TapText(std::string_view place,
               std::string_view words);  // what reads so there: in a window, or a part of it
  // The tab or button of the main screen that leads to this function, also one that waits behind "more".
  bool TapMain(ResDef::FuncType function);
  // The button with that name on the role page, also one that lies further to the right.
  bool TapRole(std::string_view words);
  bool Type(std::string_view path, const std::string& text);
  void Press(Key key);
  void Drag(Vec2 from, Vec2 to, float hold = 0);  // over the screen, after so many seconds
  // Waits for a window that closes on a tap beside it, and does that.
  bool TapBeside(std::string_view window);
  // Whether a tip with that text comes up.
  bool Read(const std::string& text);
  // Frame after frame, until it holds or took too long. Time runs as fast as the stand-ins can follow.
  bool Until(const std::function<bool()>& holds, float patience = kPatience);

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

  std::string m_tip;         // on the screen
  List<std::string> m_tips;  // since the last Read
};
