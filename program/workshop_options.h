// Further options of the developers' client.
#pragma once

#include "program/shell/options.h"

struct WorkshopOptions : Options {
  WorkshopOptions();

  bool Developer = false;         // opens the console and other doors for developers
  std::string Open;               // the window to open at the start
  int32_t Level = 0;              // the level of new players; 0: as the other options need it
  std::string Walk;               // the only walk to take; empty: all
  int32_t Seed = 1;               // of walks that try things at random
  int32_t Request = 0;            // the only one that the silent walk tries; 0: all
  std::string Sheets;             // a folder for pictures of all windows whose names begin with Open
  int32_t Caster = 0, Skill = 0;  // shows this skill, by the model of its caster; 0: the normal game

  bool ShowsWindows() const { return !Open.empty() || !Sheets.empty(); }
  // Without a window and other options the client plays by itself, and prints what happens.
  bool WalksThrough() const {
    return Headless && Frames == 0 && Skill == 0 && !ShowsWindows() && Taps.empty() && Shot.empty();
  }
};

extern const char* const kWorkshopHelp;

// Raises a GameError for an unknown option.
WorkshopOptions ReadWorkshopOptions(std::span<const char* const> arguments);
