// All components that the layouts of windows may name, in the game and in tests alike. A room with components of
// its own adds its function in the .cpp.
#pragma once

void RegisterLayoutParts();
