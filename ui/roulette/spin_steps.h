// How the light of a lucky draw runs, as plain lists for SpinCells: each cell, and how long it is lit. The last
// one is the cell that was hit. Nothing runs without cells.
#pragma once

#include "base/list.h"

struct SpinStep {
  int32_t Cell;  // the first one is 0
  float Wait;    // seconds that it is lit
};

// Around a ring: three turns at full speed, then slower until it stops.
List<SpinStep> SlowingRing(int32_t cells, int32_t from, int32_t to);
// Two laps from the first cell on, then on to the one that was hit, always at the same pace.
List<SpinStep> EvenLaps(int32_t cells, int32_t to, float seconds = 0.075f);
// As long as two laps of EvenLaps, but the light jumps from cell to cell before it stops.
List<SpinStep> RandomLaps(int32_t cells, int32_t to, float seconds = 0.25f);
// Fast until it has passed the first cell twice, then one slower lap; it rests where it stops.
List<SpinStep> FloorLaps(int32_t cells, int32_t from, int32_t to);
