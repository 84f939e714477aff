// A player whose line breaks in the moment in which a battle begins.
#pragma once

class StandInWorld;

// At each of the first moments, for each kind of battle that begins in its own way. Begins and ends at the login.
// False when he doesn't get into his battle.
bool BeginOverBrokenLines(StandInWorld& world);
