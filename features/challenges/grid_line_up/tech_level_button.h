// A button that tells how far the hybrids of a line-up have grown together, by the sum of their levels.
#pragma once

#include "engine/ui/button.h"
#include "engine/ui/text.h"

void ShowTechLevel(int32_t techSum, Handle<Button> button, Handle<Text> text);
