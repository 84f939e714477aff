// How well letters of one colour can be read on another one.
#pragma once

#include "engine/scene/vectors.h"

// From 1 to 21; letters need 4.5.
float Contrast(Color a, Color b);
