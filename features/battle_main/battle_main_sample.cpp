#include "features/battle_main/battle_walk.h"
#include "program/window_samples.h"

static const WindowSample kBattle("BattleMainUI", [](SamplePlayer& player) { return FightBattle(player, 21); });
