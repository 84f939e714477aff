// Frames in which the game stands still, or falls behind, though time goes on for others.
#pragma once

// Call it in place of Frame::Run: a whole frame runs, but of its seconds the game plays only `played`. At 0 it
// stands still. For OutsideTime all of them pass.
void RunFrame(float seconds, float played);

// Real seconds, also while the game stands still: for whatever doesn't wait for it, such as a server.
double OutsideTime();
