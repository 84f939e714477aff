// Assets that are read from the folders of the sources: for developers, who work without packed bundles.
#pragma once

#include <string>

#include "base/list.h"
#include "core/assets/asset.h"

struct BuiltInAssets {
  // Null when there is no such asset, or one of another type.
  static Ref<Asset> Load(const std::string& path, AssetType type);
  static Ref<Shader> FindShader(const std::string& name);
};

// The names of all files below the folder, sorted: "art/gold.png".
List<std::string> FilesBelow(const std::string& folder);
