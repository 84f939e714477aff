// Windows that only members of a league have. They close when the player has left, or was sent away.
#pragma once

#include "game/league/league_systems.h"
#include "ui/window/window_classes.h"

template <class... T>
void RegisterLeagueWindows() {
  RegisterWindows<T...>();
  (CloseWithoutLeague(TypeName<T>()), ...);
}
