// Downloaded assets come as 7z archives with one file each.
#pragma once

#include <optional>
#include <string>

// The file of that name, whatever else the archive holds. Nothing when it is missing, damaged or longer than
// `mostBytes`.
std::optional<std::string> UnpackFile(const std::string& archive, const std::string& name, size_t mostBytes);
