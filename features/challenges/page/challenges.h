// The parts that the tab of challenges adds to the game.
#pragma once

void AddModeStrips();
void AddModeRedPoints();
