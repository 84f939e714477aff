// load_asset FOLDER PATH: loads one asset from the bundles in the folder, and prints the files that it came from.
#include <cstdio>

#include "base/console.h"
#include "core/bundle/asset_bundle_depend.h"
#include "core/resources/asset_bundle_www_loader.h"
#include "core/resources/open_bundles.h"
#include "core/resources/resources_imp.h"
#include "core/settings/settings.h"
#include "ui/window/layout_parts.h"

namespace {
void Start(const std::string& folder) {
  Settings::Open("content/sample_deployment.txt");
  RegisterLayoutParts();
  VqResources::RegistImp(new ResourcesImp);
  OpenBundles(folder + "/downloads", folder);
}

bool Show(const std::string& path) {
  AssetBundleDepend& index = AssetBundleDepend::Instance();
  Ref<Asset> asset = VqResources::LoadResourceAsset(path, IsAsset<Asset>);
  std::printf("%s: %s\n", path.c_str(), asset ? asset->Name.c_str() : "there is no such asset");
  if (!asset) return false;
  for (const std::string& bundle : index.GetAssetAllDeps(index.GetOwnerAbHashPathFromResourcePath(path))) {
    std::printf("  %s\n", AssetBundleWWWLoader::LocationOf(bundle).c_str());
  }
  return true;
}
}  // namespace

int main(int count, char** arguments) {
  if (count != 3) {
    std::fputs("load_asset FOLDER PATH\n", stderr);
    return 1;
  }
  bool found = false;
  Guarded("load_asset", [&] {
    Start(arguments[1]);
    found = Show(arguments[2]);
  });
  return found ? 0 : 1;
}
