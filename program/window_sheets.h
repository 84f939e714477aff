// Draws all windows with something in them (program/window_samples.h), each with its name, at three sizes.
#pragma once

#include <string>

class Client;
class StandInWorld;

// Draws the windows whose names begin with `beginning` into files in `folder`, and prints their names. Without
// `standIn` the player logs in to real servers.
void MakeWindowSheets(Client& client, StandInWorld* standIn, const std::string& folder,
                      const std::string& beginning);
