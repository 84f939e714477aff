// The way from a battle to the main screen, and to the page of the mode that was played.
#pragma once

#include "config/rows/challenge.h"

// `jumpId`: the page that the player has asked for; 0: that of the mode.
void LeaveBattleShowGameMainUI(ResDef::ChapterType mode, int32_t jumpId);
