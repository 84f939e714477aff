#pragma once

#include <cstdint>

class Walker;

// From the main screen into a battle, until there is something to plant.
bool BeginBattle(Walker& player);
// Plants and merges what waits, and takes offered skills, for so long or until the battle is over. A slow player
// does so every few seconds.
void Fight(Walker& player, float seconds, float pace = 1);
// Fights until the battle is won or lost, and comes back to the main screen. False when the player can't.
bool FightToTheEnd(Walker& player, float pace, bool& isWon);
inline bool FightBattle(Walker& player, float seconds) {
  return BeginBattle(player) && (Fight(player, seconds), true);
}
// Drags the first waiting thing of that kind onto a cell. False when it stays where it was.
bool DragItem(Walker& player, int32_t itemId, int32_t cell);
// Fights until the battle is won, and comes back to the main screen.
bool Win(Walker& player);
// Plants nothing until it is lost, and comes back to the main screen.
bool Lose(Walker& player);
