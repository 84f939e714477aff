// Frames in which the game stands still, though time goes on for others.
#pragma once

// Call it in place of Frame::Run: a whole frame runs, but for the game no time passes, or only the part `played`
// of it. For OutsideTime all of it does.
void StandStill(float seconds, float played = 0);

// Real seconds, also while the game stands still: for whatever doesn't wait for it, such as a server.
double OutsideTime();
