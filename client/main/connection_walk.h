// The walk-through of the connection, in plain lines: connect, log in, get the role, stay in touch; with the
// stand-in server of this machine also a damaged frame and the return.
#pragma once

// The settings name a game server, or none: then the stand-in serves. True when the role got in.
bool WalkConnection();
