#pragma once

#include <string>

namespace console {
// From now on the console's lines go to a new file, which takes the place of an old one. While another program
// writes to that, the new one gets a number: "client-2.log". Answers its path; empty when there can't be one: then
// nothing changes.
std::string PrintTo(const std::string& path);
}  // namespace console
