// For walks that win a battle.
#pragma once

class Walker;

// Looks at all that the main screen shows of it: the plant to keep, new functions and skills, the new level.
bool SeeWhatBattleBrought(Walker& player);
