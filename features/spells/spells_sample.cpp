#include "core/service/upcalls.h"
#include "program/window_samples.h"

namespace {
template <int32_t... Numbers>
bool Open(const char* window, bool isFull) {
  return Upcall<IUiUpcalls>().ShowWindow(window, isFull, {Numbers...});
}
const WindowSample kSamples[] = {
    {"AoShuMainUI/battle", [](SamplePlayer&) { return Open<1>("AoShuMainUI", true); }},
    {"AoShuMainUI/handbook", [](SamplePlayer&) { return Open<2>("AoShuMainUI", true); }},
    {"AoShuDetailsUI", [](SamplePlayer&) { return Open<1, 1>("AoShuDetailsUI", false); }},
    {"AoShuDetailsUI/locked", [](SamplePlayer&) { return Open<2, 0>("AoShuDetailsUI", false); }},
};
}  // namespace
