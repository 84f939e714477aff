#pragma once

class Walker;

// Begins a battle on the main screen, plants what waits, wins and comes back.
bool WalkBattle(Walker& player);
