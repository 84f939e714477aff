// Registers the components of this room, so that layout texts can name them. Stage::Open calls it; each higher
// room has such a function, too.
#pragma once

void RegisterUiParts();
