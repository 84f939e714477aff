// What every client is told when it starts, also the one that players get.
#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

struct Options {
  bool Headless = false;
  // Begins as on a new device and leaves alone what belongs to the player, so that it always shows the same. No
  // run without a window keeps anything.
  bool KeepsNothing = false;
  bool Help = false;
  bool ShowsLog = false;
  int32_t Frames = 0;   // 0: until the player leaves; without a window a few seconds
  int32_t Width = 563;  // three quarters of the design's size
  int32_t Height = 1000;
  bool FitsScreen = true;         // a window has only the shape of it, and is as large as there is room
  std::vector<std::string> Taps;  // paths of nodes, one every half second
  std::string Shot;               // where the last picture goes; empty: nowhere
  std::string Bundles;            // a folder with packed assets; empty: the sources' own folders
  std::string Settings;           // a file with keys and addresses of this deployment
  std::string Log;                // the file of the log
};

extern const char* const kOptionsHelp;

// The value that follows an option; raises when there is none.
using OptionValue = std::function<std::string()>;
// True when it knows the option.
using MoreOptions = std::function<bool(std::string_view name, const OptionValue& value)>;

// Raises when neither this nor `more` knows one.
void ReadOptions(std::span<const char* const> arguments, Options& options, const MoreOptions& more = nullptr);
