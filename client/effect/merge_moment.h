// The moment in which two plants become one: they flash, the next level jumps out of the light, and its number
// lands last. On the board and in windows alike.
#pragma once

#include "engine/scene/node.h"

struct MergeMoment {
  Handle<Node> Figure;
  Handle<Node> Mark;   // the plate with its level; may be none
  Handle<Node> Light;  // where the light is shown
  float Width = 1;     // of the figure there
  void Play() const;
};
