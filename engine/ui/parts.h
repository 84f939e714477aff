// Makes the components of this room known to layout texts. Stage::Open does it; each room above has such a
// function.
#pragma once

void RegisterUiParts();
