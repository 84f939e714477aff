// The parts of the game in their order: who starts first, is updated first and forgets the player first.
#pragma once

#include <span>

#include "client/app/game_app.h"
#include "client/data/data_center_sys.h"

std::span<const GameApp::SystemEntry> GameSystems();
std::span<const DataCenterSys::ModuleOf> GameModules();
