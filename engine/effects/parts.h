// Makes the components of this room known to layout texts.
#pragma once

void RegisterEffectParts();
