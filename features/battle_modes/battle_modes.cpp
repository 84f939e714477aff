// What only some modes show in the window of a battle.
#include "features/battle_hud/battle_hud.h"

void InGame_battle_modes() {}
