// The player's way from the login to the main screen.
#pragma once

#include "client/walk/walker.h"

// The first time on this device, with the account that the settings name.
bool WalkIn(Walker& player);
// Back at the login, as somebody who has read the agreement.
bool WalkInAgain(Walker& player, const std::string& account);
// Back to the login.
bool WalkOut(Walker& player);
// As a new player, up to the name of his role, which he then gives.
bool WalkToName(Walker& player, const std::string& account);
bool GiveName(Walker& player);
// As a new player, who makes a role and finds himself in his first battle.
bool WalkIntoFirstBattle(Walker& player, const std::string& account);
// With the role of a player who hasn't learnt the game yet.
bool WalkIntoBattle(Walker& player, const std::string& account);
