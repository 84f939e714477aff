// The walk-through of the game without a window, in plain lines: from nothing to a role in the game, out again,
// and in as somebody else.
#pragma once

// The settings name a game server, or none: then the stand-in of this machine serves. True when all went well.
bool WalkGame();
