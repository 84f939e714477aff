// The parts of the game in their order: who starts first, is updated first and forgets the player first.
#pragma once

#include <span>

#include "game/app/game_app.h"
#include "game/data/data_center_sys.h"

class UISys;

std::span<const GameApp::SystemEntry> GameSystems();
std::span<const DataCenterSys::ModuleOf> GameModules();

// The controllers that open the windows of their features, in the order in which they listen.
void RegisterGameControllers(UISys& uiSys);
// All classes of windows.
void RegisterGameWindows();
