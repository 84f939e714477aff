// Ways of a player from the login to the main screen and back.
#pragma once

#include "client/walk/walker.h"

// Logs in for the first time on this device, with the account that the settings name.
bool WalkIn(Walker& player);
// Logs in again: the player has read the agreement before.
bool WalkInAgain(Walker& player, const std::string& account);
// Types the account at the login, and asks whether it is let in.
bool TypeAccount(Walker& player, const std::string& account);
// Logs out.
bool WalkOut(Walker& player);
// Logs in as a new player, up to the window in which GiveName gives his role a name.
bool WalkToName(Walker& player, const std::string& account);
bool GiveName(Walker& player);
// Logs in as a new player and makes a role: its first battle begins at once.
bool WalkIntoFirstBattle(Walker& player, const std::string& account);
// Logs in with a role that hasn't learnt the game yet, whose first battle begins at once.
bool WalkIntoBattle(Walker& player, const std::string& account);
