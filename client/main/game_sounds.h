// Gives buttons and windows their sounds, which they know by numbers.
#pragma once

void OpenGameSounds();
