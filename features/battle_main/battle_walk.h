#pragma once

class Walker;

// From the main screen into a battle, until there is something to plant.
bool BeginBattle(Walker& player);
// Plants and merges what waits, and takes offered skills, for so long or until the battle is over.
void Fight(Walker& player, float seconds);
inline bool FightBattle(Walker& player, float seconds) {
  return BeginBattle(player) && (Fight(player, seconds), true);
}
