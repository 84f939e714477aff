// Tells what belongs together, however late the server tells it: what comes while this stays the same.
#pragma once

#include <cstdint>

// How often the game has asked the server for something in this run, without heartbeats.
uint32_t RequestCount();
