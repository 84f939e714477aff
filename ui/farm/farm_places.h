// Who stands in front of whom on a farm. Lands and decorations enter with the order in which they are drawn: the
// lower they stand, the higher it is. Figures ask wherever they walk.
#pragma once

#include "engine/scene/node.h"

// Called again when the order changes. A thing that is hidden or destroyed counts no more.
void EnterFarm(Handle<Node> thing, int32_t order);

// The order for a figure at that place of the world: before what is behind the figure, and behind the rest.
int32_t FarmOrderAt(Vec3 place);
