// What the client is told when it starts.
#pragma once

#include <span>
#include <string>
#include <vector>

struct Options {
  bool Headless = false;
  bool Help = false;
  bool ShowsLog = false;
  bool Developer = false;  // opens the doors for developers
  int32_t Frames = 0;      // 0: until the player leaves
  int32_t Width = 563;     // three quarters of the design's size
  int32_t Height = 1000;
  std::string Open;               // the window to begin with
  int32_t Level = 0;              // at which a newcomer begins; 0: as it fits the other options
  std::vector<std::string> Taps;  // paths of nodes, one every half second
  std::string Shot;               // where the last picture goes; empty: nowhere
  std::string Walk;               // the only feature that an unattended player walks through; empty: all
  int32_t Seed = 1;               // of the walk that taps at random
  std::string Sheets;             // a folder for pictures of all windows whose names begin as Open does
  std::string Bundles;            // a folder with packed assets; empty: the sources' own folders
  int32_t Caster = 0, Skill = 0;  // who shows which skill, by its look; 0: the game itself
  // The game begins as players have it, with the start-up.
  bool StartsUp() const { return !Bundles.empty() && Skill == 0 && Open.empty() && Sheets.empty(); }
  // Nobody says what to look at, so the client plays by itself and tells it.
  bool WalksThrough() const {
    return Headless && Frames == 0 && Skill == 0 && Open.empty() && Taps.empty() && Shot.empty() && Sheets.empty();
  }
  // Keys and addresses of this deployment.
  std::string Settings = "content/sample_deployment.txt";
};

extern const char* const kOptionsHelp;

// Raises when it doesn't know one.
Options ReadOptions(std::span<const char* const> arguments);
