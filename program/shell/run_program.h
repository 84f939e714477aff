// What all clients do around the game: they open the log, find the device, and report how the program ends.
#pragma once

#include <functional>

#include "program/shell/options.h"

class DesktopPlatform;

enum class Ending : int32_t { Good, Bad, BeginsAnew };

// `read` fills the options; `play` is called with the device of this machine. Returns the exit code.
int RunProgram(char** arguments, Options& options, const std::function<void()>& read,
               const std::function<Ending(DesktopPlatform&)>& play);
