#include "program/window_samples.h"
#include "ui/plant_item/plant_item_style1.h"
#include "ui/window/open_window.h"

template <int32_t... kAsked>
static bool Ask(SamplePlayer&) {
  return static_cast<bool>(OpenWindow("PlantTipUI", {kAsked...}));
}
static const WindowSample kSamples[] = {{"PlantTipUI", &Ask<101, 0, 5, 0, 1>},
                                        {"PlantTipUI/skin", &Ask<101, 0, 5, 41, 1>},
                                        {"PlantTipUI/pet", &Ask<0, 2>}};
