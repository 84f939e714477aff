// The parts of the game in their order: who starts first, is updated first and forgets the player first. Rooms add
// them (core/singleton/game_parts.h).
#pragma once

#include <span>
#include <vector>

#include "base/found.h"
#include "core/singleton/game_parts.h"

class IUiController;

// The functions InGame_...() of all rooms that add something to the game; the build lists them.
std::span<const Found<void()>> RoomsInGame();

std::vector<GameParts<ILogicSys>::Entry> GameSystems();
std::vector<GameParts<IDataCenterModule>::Entry> GameModules();
// They open the windows of their features.
std::vector<GameParts<IUiController>::Entry> GameControllers();
