#pragma once

#include <string>

namespace console {
// From now on the console's lines go to a new file. False when there can't be one: then nothing changes.
bool PrintTo(const std::string& path);
}  // namespace console
