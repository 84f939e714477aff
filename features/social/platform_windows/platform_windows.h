// Windows of what the platform and its server offer beside the game.
#pragma once

#include <string>

void AddRewardWindows();
void AddServiceWindows();
void AddPlatformButtons();

// The page of another game that this one recommends.
void ShowDaoKeApp(const std::string& address);
// How far a page stays from the edges of the screen, in the design's units.
struct PageMargins {
  int32_t Left, Top, Right, Bottom;
};
void ShowDaoKeApp(const PageMargins& margins, const std::string& address);
