#pragma once

#include <string>

namespace console {
// From now on the console's lines go to a new file. An older one stays beside it until the next time, with the
// name "client.log.before". While another program still writes to it, the new file gets a number: "client-2.log".
// Returns the path; empty, and nothing changed, when no file can be opened.
// An error that comes in every frame would fill the disk: after a thousand of a kind the file gets only each
// thousandth.
std::string PrintTo(const std::string& path);
}  // namespace console
