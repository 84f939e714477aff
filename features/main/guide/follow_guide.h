// For walks of new players.
#pragma once

class Walker;

// Does what the tutorial asks for, from the first step of a battle to the end of its guide.
bool FollowGuide(Walker& player);
// Fights on until the next one, in a later stage, and follows it.
bool FightUntilGuide(Walker& player);
// Begins the waves early and then makes them faster, where the tutorial points.
bool BeginFast(Walker& player);
// Says that he knows the game already.
bool SkipGuide(Walker& player);
// On the main screen a hand shows where boxes wait. Whoever has tapped there sees it no more.
bool FollowHand(Walker& player);
// His first chips come with the second chapter.
bool LearnToWish(Walker& player);
// A new farmer takes the gift that waits there.
bool BeginFarm(Walker& player);
// On his farm he is shown how to sow, to manure, and to change how it looks.
bool LearnToFarm(Walker& player);
