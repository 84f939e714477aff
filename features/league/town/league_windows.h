// The league's windows that its own files open.
#pragma once

#include "features/league/town/league_ui.h"
#include "ui/window/ui_window_widget.h"

// Covers the town of a player without a league: he looks for one, or founds it.
Handle<UIWindowWidget> ShowLeagueList(UIWindowBase& page, Handle<Node> place);

void ShowCreateLeague();
void AddLeagueWindows();
