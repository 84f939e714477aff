// For walks that win a battle.
#pragma once

class Walker;

// Looks at all news after a battle: the plant to keep, new functions and skills, the new level.
bool SeeWhatBattleBrought(Walker& player);
