#pragma once

class Walker;

// Begins a battle on the main screen, plants and merges what waits, and takes offered skills, for so long or until
// the battle is over.
bool FightBattle(Walker& player, float seconds);
