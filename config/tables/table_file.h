// Opens the files of config tables. The resource service replaces it when the game runs from bundles.
#pragma once

#include <optional>
#include <string>

namespace TableFile {

// The file "Config/ResBin/MonsterCfg" below the build's content folder. Nothing when it doesn't exist.
std::optional<std::string> Read(const std::string& path);

// Replaces the files by another source, for tests with tables of their own. Null: the files again.
using Source = std::optional<std::string> (*)(const std::string& path);
void SetSource(Source source);

}  // namespace TableFile
