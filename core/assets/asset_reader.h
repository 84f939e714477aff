// Makes assets from files of the game. The ending of the file's name decides which kind of asset it becomes.
#pragma once

#include <string>
#include <string_view>

#include "core/assets/asset.h"

// The path of an asset: "art/gold" for the file "art/gold.png".
std::string_view WithoutEnding(std::string_view file);
// The part behind the last "/".
std::string_view LastPart(std::string_view path);

// `file` is the name within the content folder. Null, and a line in the log, when the bytes make no sense.
Ref<Asset> ReadAsset(const std::string& file, std::string bytes);
// The layout of this path as an asset; null when there is none.
Ref<Asset> FindTemplate(const std::string& path);
