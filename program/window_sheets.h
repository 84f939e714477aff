// Pictures of all windows with something in them (program/window_samples.h), each with its name, at three sizes.
#pragma once

#include <string>

class Client;
class StandInWorld;

// Of the windows whose names begin so. Tells the files that it writes into the folder. Without a stand-in the
// network serves.
void MakeWindowSheets(Client& client, StandInWorld* standIn, const std::string& folder,
                      const std::string& beginning);
