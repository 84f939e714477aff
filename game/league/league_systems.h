// The league's buildings: for each its function and the window behind it. Taps in the town, jumps, challenge
// entries, red points and the way back from a battle ask here, and nowhere else.
#pragma once

#include <cstdint>
#include <string_view>

namespace ResDef {
enum class FuncType : int32_t;
}

// ILeagueUI.ClickSceneItem names one of them.
enum class LeagueTitleType : int32_t {
  Lobby,
  Manager,
  Build,
  Shop,
  KanYiDao,  // the discount store
  Mission,
  KeJi,  // research
  Activity,
  Saray,  // wages
  Boss
};

// The function is open, the player is in a league, and its level is high enough.
bool IsLeagueSystemOpen(ResDef::FuncType function, bool showsTip);
void OpenLeagueSystem(LeagueTitleType building);  // opens its window, or the player reads why not
// Only members of a league have that window: it closes when the player has left, or was sent away.
void CloseWithoutLeague(std::string_view window);
