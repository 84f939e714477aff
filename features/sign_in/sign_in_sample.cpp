/*
 * Adds samples that open the welfare window at page 1 or page 2.
 */
#include "core/service/upcalls.h"
#include "program/window_samples.h"

template <int32_t Page>
static bool OpenPage(SamplePlayer&) {
  return Upcall<IUiUpcalls>().ShowWindow("WelfareMainUI", false, {Page, 0});
}

static const WindowSample kSamples[] = {
    {"WelfareMainUI", &OpenPage<1>},
    {"WelfareMainUI/every_day", &OpenPage<2>},
};
