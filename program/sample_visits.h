// For walks that try the buttons of windows, each window by its sample and for a new player.
#pragma once

#include <string>
#include <vector>

#include "program/window_samples.h"

class StandInWorld;

// Battles have no way to the main screen, and their samples change them without commands. Offers of help end with
// the server's answer, and the stand-in server doesn't know them.
bool HasWayHome(std::string_view sample);

// Whether players meet the window in the game: not at the login, nor only as developers.
bool IsOfGame(std::string_view sample);

// Taps like Pointer::Tap. False when a player couldn't do that: the node is gone, hidden or covered.
bool TryTap(const std::string& button);

// The buttons and switches of the window that the player deals with, in the order in which he tries them: those
// that close it come last. Of rows that repeat their buttons there are two.
std::vector<std::string> ButtonsInReach();

class SampleVisits {
 public:
  SampleVisits(StandInWorld& world, uint32_t firstAccount);

  SamplePlayer Player;
  uint32_t Account() const { return m_account; }

  // Opens the window for a new and rich player, because the one before may have used up what it needs. False when
  // nothing lies over the main screen then.
  bool Open(std::string_view sample) {
    Enter();
    return OpenAgain(sample);
  }
  void Enter();  // with the new player, to the main screen
  // Opens it once more for the same player.
  bool OpenAgain(std::string_view sample);
  // Closes what has opened above the window. False when the window itself is gone.
  bool BringToReach(std::string_view window);

 private:
  uint32_t m_account;
};
