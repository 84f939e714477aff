// Makes assets of the game's files. Which kind it is follows from the file's ending.
#pragma once

#include <string>
#include <string_view>

#include "core/assets/asset.h"

// "art/gold.png" is the asset "art/gold".
std::string_view WithoutEnding(std::string_view file);
// The part behind the last "/".
std::string_view LastPart(std::string_view path);

// `file` is its name inside the content folder. None, with a report, when the bytes make no sense.
Ref<Asset> ReadAsset(const std::string& file, std::string bytes);
// The template of a layout, or none.
Ref<Asset> FindTemplate(const std::string& path);
