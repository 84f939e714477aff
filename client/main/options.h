// What the client is told when it starts.
#pragma once

#include <span>
#include <string>

struct Options {
  bool Headless = false;
  bool Help = false;
  int32_t Frames = 0;  // 0: until the player leaves; headless: until the walk-through is over
  std::string Shot;    // where the last picture goes; empty: nowhere
  // Keys and addresses of this deployment.
  std::string Settings = "content/sample_deployment.txt";
};

extern const char* const kOptionsHelp;

// Raises when it doesn't know one.
Options ReadOptions(std::span<const char* const> arguments);
