// Where the files lie that came with the program, wherever it was installed and whoever starts it.
#pragma once

#include <string>

namespace Installation {
// "share/merge-defence" beside the program's own folder. Programs that were only built have the folder of their build.
const std::string& Folder();
}  // namespace Installation
