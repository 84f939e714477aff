// For walks that try the buttons of windows, each window by its sample and for a new player.
#pragma once

#include <string>

#include "program/window_samples.h"

class StandInWorld;

// Battles have no way to the main screen, and their samples change them without commands. Offers of help end with
// the server's answer, and the stand-in server doesn't know them.
bool HasWayHome(std::string_view sample);

// Taps like Pointer::Tap. False when a player couldn't do that: the node is gone, hidden or covered.
bool TryTap(const std::string& button);

// The topmost window that takes taps: tips and guides lie above it. Null when there is none.
UIWindow* WindowInReach();
bool IsInReach(std::string_view window);

class SampleVisits {
 public:
  SampleVisits(StandInWorld& world, uint32_t firstAccount);

  SamplePlayer Player;
  uint32_t Account() const { return m_account; }

  // Opens the window for a new and rich player, because the one before may have used up what it needs. False when
  // nothing lies over the main screen then.
  bool Open(std::string_view sample);
  // Opens it once more for the same player.
  bool OpenAgain(std::string_view sample);
  void Wait(float seconds);

 private:
  uint32_t m_account;
};
