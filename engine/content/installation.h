// Where the files lie that came with the program, wherever it was installed and whoever starts it.
#pragma once

#include <string>

namespace Installation {
// "share/merge-defence" beside the folder of the program; for a program that isn't installed, its build folder.
const std::string& Folder();
// The program. Once the package was updated this is the new one, though the old one still runs.
std::string Program();
// Whether there is such a new one.
bool IsReplaced();
}  // namespace Installation
