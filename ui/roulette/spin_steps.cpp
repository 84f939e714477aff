/*
 * Builds the paths of the light as lists of cell and wait, without a timer or a window.
 * SlowingRing borrows the stepping of RouletteUIHelper, RandomLaps reshuffles the list of
 * EvenLaps, and FloorLaps works out its own pace. Cell counts below 1 give an empty list.
 */
#include "ui/roulette/spin_steps.h"

#include <random>

#include "ui/roulette/roulette_ui_helper.h"

List<SpinStep> SlowingRing(int32_t cells, int32_t from, int32_t to) {
  return RouletteUIHelper(cells, from, to, {}, {}, {}, {}, false).Plan();
}

List<SpinStep> EvenLaps(int32_t cells, int32_t to, float seconds) {
  constexpr int32_t kLaps = 2;
  List<SpinStep> steps;
  if (cells < 1) return steps;
  // For 12 cells and target 7 this adds 31 steps, the last on cell 6; the target follows as number
  // 32.
  for (int32_t i = 0; i < kLaps * cells + to; ++i) steps.push_back({i % cells, seconds});
  steps.push_back({to, 0});
  return steps;
}

List<SpinStep> RandomLaps(int32_t cells, int32_t to, float seconds) {
  static std::mt19937 random{std::random_device{}()};
  List<SpinStep> steps = EvenLaps(cells, to, seconds);
  for (size_t i = 1; i + 1 < steps.size() && cells > 1; ++i) {
    // Moving on by 1 to cells - 1 never lands on the same cell again. One cell alone leaves no
    // such range, so the loop skips it. The first and last steps keep their cells.
    const int32_t on = std::uniform_int_distribution<int32_t>(1, cells - 1)(random);
    steps[i].Cell = (steps[i - 1].Cell + on) % cells;
  }
  return steps;
}

List<SpinStep> FloorLaps(int32_t cells, int32_t from, int32_t to) {
  constexpr int32_t kFastPasses = 2;  // after the light has come to the first cell so often, it gets slower
  constexpr float kFast = 0.02f, kSlower = 0.01f, kRest = 0.12f;
  List<SpinStep> steps;
  // A target outside the ring would never be met, and the loop below would not end.
  if (to < 0 || to >= cells) return steps;
  float wait = kFast;
  int32_t passes = 0;
  for (int32_t cell = from < cells ? from : 0;; cell = (cell + 1) % cells) {
    // The pace starts anew at 0.01 s here and grows by 0.01 s with each further cell.
    if (cell == 0 && ++passes == kFastPasses) wait = 0;
    if (passes >= kFastPasses) wait += kSlower;
    // The wait comes before a cell is lit: so long does the cell before it shine.
    if (!steps.empty()) steps.back().Wait = wait;
    steps.push_back({cell, kRest});
    // With 4 cells, from 0 to 2, the third arrival at cell 0 opens the stop, and the list ends
    // after 11 steps. The last keeps kRest, as no later cell overwrites it.
    if (passes > kFastPasses && cell == to) return steps;
  }
}
