// Frames in which the game stands still, though time goes on for others.
#pragma once

// In place of Frame::Run: all the same happens, but nothing moves. The seconds pass outside only.
void StandStill(float seconds);

// Real seconds, those among them: for what others wait for, such as a server.
double OutsideTime();
