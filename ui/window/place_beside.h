// Where the box of a small window stands when it tells of something that was tapped: below that, but always on the
// screen.
#pragma once

#include "engine/scene/node.h"

void PlaceBeside(Node& window, Node& box, const Node& tapped);
