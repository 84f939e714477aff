// A player whose line breaks in the moment in which something happens between a battle and the server.
#pragma once

class StandInWorld;

// At each of the first moments, for each thing that battles ask of the server: beginning, going on, ending, giving
// up, paying. Begins and ends at the login. False when he doesn't get what he has asked for, or pays more.
bool BreakLinesInBattle(StandInWorld& world);
