#pragma once

#include <string>

// A new random identifier, such as 3f2c9a10-....
std::string MakeGuid();
