// The systems, modules and controllers of the game in the order in which they start, are updated and forget the
// player. Rooms add them (core/singleton/game_parts.h).
#pragma once

#include <span>
#include <vector>

#include "base/found.h"
#include "core/singleton/game_parts.h"

class IUiController;

// The functions InGame_...() of all rooms that add something to the game. The build writes the list.
std::span<const Found<void()>> RoomsInGame();

std::vector<GameParts<ILogicSys>::Entry> GameSystems();
std::vector<GameParts<IDataCenterModule>::Entry> GameModules();
// The controllers, which open the windows of their features.
std::vector<GameParts<IUiController>::Entry> GameControllers();
