// Breaks the line to the server in the moments in which a battle asks something of it.
#pragma once

class StandInWorld;

// Tries each of the first moments after each request of a battle: to begin, go on, end, give up, pay. Begins and
// ends at the login. False when the player doesn't get what he has asked for, or pays too much.
bool BreakLinesInBattle(StandInWorld& world);
