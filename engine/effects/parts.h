// Registers the components of this room, so that layout texts can name them.
#pragma once

void RegisterEffectParts();
