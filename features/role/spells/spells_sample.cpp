#include "program/window_samples.h"
#include "ui/window/open_window.h"

namespace {
template <int32_t... Numbers>
bool Open(const char* window, bool isFull) {
  return static_cast<bool>(OpenWindow(window, {Numbers...}, isFull));
}
const WindowSample kSamples[] = {
    {"AoShuMainUI/battle", [](SamplePlayer&) { return Open<1>("AoShuMainUI", true); }},
    {"AoShuMainUI/handbook", [](SamplePlayer&) { return Open<2>("AoShuMainUI", true); }},
    {"AoShuDetailsUI", [](SamplePlayer&) { return Open<1, 1>("AoShuDetailsUI", false); }},
    {"AoShuDetailsUI/locked", [](SamplePlayer&) { return Open<2, 0>("AoShuDetailsUI", false); }},
};
}  // namespace
