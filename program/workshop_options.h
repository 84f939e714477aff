// What only the developers' client is told when it starts.
#pragma once

#include "program/shell/options.h"

struct WorkshopOptions : Options {
  WorkshopOptions();

  bool Developer = false;         // opens the doors for developers
  std::string Open;               // the window to begin with
  int32_t Level = 0;              // at which a newcomer begins; 0: as it fits the other options
  std::string Walk;               // the only feature that an unattended player walks through; empty: all
  int32_t Seed = 1;               // of the walk that taps at random
  std::string Sheets;             // a folder for pictures of all windows whose names begin as Open does
  int32_t Caster = 0, Skill = 0;  // who shows which skill, by its look; 0: the game itself

  bool ShowsWindows() const { return !Open.empty() || !Sheets.empty(); }
  // Nobody says what to look at, so the client plays by itself and tells it.
  bool WalksThrough() const {
    return Headless && Frames == 0 && Skill == 0 && !ShowsWindows() && Taps.empty() && Shot.empty();
  }
};

extern const char* const kWorkshopHelp;

// Raises when it doesn't know one.
WorkshopOptions ReadWorkshopOptions(std::span<const char* const> arguments);
