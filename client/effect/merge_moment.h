// The animation in which two plants become one, on the board and in windows: they flash, the plant of the next
// level jumps out of the light, and its level comes last.
#pragma once

#include "engine/scene/node.h"

struct MergeMoment {
  Handle<Node> Figure;
  Handle<Node> Mark;   // the plate with the plant's level; may be null
  Handle<Node> Light;  // the node on which the light is shown
  float Width = 1;     // the width of the figure
  void Play() const;
};
