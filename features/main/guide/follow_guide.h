// For walks of new players.
#pragma once

class Walker;

// Does what the tutorial asks for, from the first step of a battle to the end of its guide.
bool FollowGuide(Walker& player);
// Fights on until the next guide begins, in a later stage, and follows it.
bool FightUntilGuide(Walker& player);
// Begins the waves early and then makes them faster, where the tutorial points.
bool BeginFast(Walker& player);
// Tells the tutorial that the player knows the game already.
bool SkipGuide(Walker& player);
// On the main screen a hand shows where boxes wait. Once the player has tapped there, he sees it no more.
bool FollowHand(Walker& player);
// The player's first chips come with the second chapter: he is shown how to wish.
bool LearnToWish(Walker& player);
// A player who is new on his farm takes the gift that waits there.
bool BeginFarm(Walker& player);
// The player is shown on his farm how to sow, to manure, and to change how the farm looks.
bool LearnToFarm(Walker& player);
