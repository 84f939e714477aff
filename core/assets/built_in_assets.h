// Assets straight from the folders of the game's sources: what developers work with, before anything is packed.
#pragma once

#include <string>

#include "base/list.h"
#include "core/assets/asset.h"

struct BuiltInAssets {
  // None when there is no such asset, or one of another type.
  static Ref<Asset> Load(const std::string& path, AssetType type);
  static Ref<Shader> FindShader(const std::string& name);
};

// All files below the folder, sorted: "art/gold.png".
List<std::string> FilesBelow(const std::string& folder);
