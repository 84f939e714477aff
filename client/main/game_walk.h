// The walk-through of the game without a window, in plain lines: from nothing to a role in the game, out again,
// and in as somebody else. Everything is done by tapping and typing.
#pragma once

// True when all went well. Without the setting stand_in the account, with its login_key, plays on real servers.
bool WalkGame();
