// The options of every client, also of the one that players get.
#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

struct Options {
  bool Headless = false;
  // Begins as on a new device, and saves nothing, so that every run shows the same. Runs without a window never
  // save anything.
  bool KeepsNothing = false;
  bool RunsUnseen = false;  // without a window where there is no display, which else is an error
  bool Help = false;
  bool ShowsLog = false;
  int32_t Frames = 0;   // 0: until the player leaves; without a window for a few seconds
  int32_t Width = 563;  // three quarters of the design's size
  int32_t Height = 1000;
  bool FitsScreen = true;         // a window has only the shape of this size, and fills the screen
  std::vector<std::string> Taps;  // paths of nodes, one every half second
  std::string Shot;               // the file for the last picture; empty: none
  std::string Bundles;            // a folder with packed assets; empty: the folders of the sources
  std::string Settings;           // a file with keys and addresses of the deployment
  std::string Log;                // the file of the log
};

extern const char* const kOptionsHelp;

// Returns the value that follows an option, and raises when there is none.
using OptionValue = std::function<std::string()>;
// For further options: true when `name` is one of them.
using MoreOptions = std::function<bool(std::string_view name, const OptionValue& value)>;

// Raises a GameError for an option that neither this function nor `more` knows.
void ReadOptions(std::span<const char* const> arguments, Options& options, const MoreOptions& more = nullptr);
