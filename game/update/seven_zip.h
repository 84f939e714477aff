// Downloaded assets come as 7z archives with one file each.
#pragma once

#include <optional>
#include <string>
#include <string_view>

// The file of that name, whatever else the archive holds. Nothing when it is missing, damaged or larger than any
// file of the game.
std::optional<std::string> UnpackFile(const std::string& archive, const std::string& name);
// Makes such an archive, as the update server offers it. Raises when it can't be done.
std::string ArchiveOf(const std::string& name, std::string_view bytes);
