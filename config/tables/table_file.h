// Opens the files of the config tables. The one place that the resource service takes over.
#pragma once

#include <optional>
#include <string>

namespace TableFile {

// "Config/ResBin/MonsterCfg" below the build's content folder. None when there is no such file.
std::optional<std::string> Read(const std::string& path);

// Replaces that, for tests that bring their own tables. Null: the files again.
using Source = std::optional<std::string> (*)(const std::string& path);
void SetSource(Source source);

}  // namespace TableFile
