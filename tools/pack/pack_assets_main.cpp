// pack_assets FOLDER BUILT SETTINGS: packs the game's assets into the folder. BUILT is the content that the build
// made, such as config tables, SETTINGS are those of the deployment. Run it where the sources lie.
#include <cstdio>
#include <filesystem>

#include "base/console.h"
#include "base/file.h"
#include "base/format.h"
#include "core/bundle/asset_bundle_util.h"
#include "core/settings/settings.h"
#include "tools/pack/packer.h"
#include "tools/pack/seal_text.h"

namespace {
void Write(const std::string& folder, const List<PackedFile>& files) {
  std::filesystem::remove_all(folder);  // bundles that are no longer made
  for (const PackedFile& file : files) {
    if (!ReplaceFile(folder + "/" + file.Name, file.Bytes, Readers::Everybody)) {
      throw GameError("can't write " + file.Name);
    }
  }
}

void Pack(const std::string& folder, const std::string& built, const std::string& settings) {
  Settings::Open(settings);
  AssetBundleUtil::m_abHashMd5 = false;
  AssetBunldeEffectCommRule rules;
  rules.Init(false, false);
  Packer packer(rules);
  for (const std::string& content : {std::string("content"), built}) packer.AddContent(content);
  for (const char* sources : {"client", "features", "ui", "program"}) packer.AddLayouts(sources);
  packer.AddFile("Config/PlatformInfo.txt", SealText("content/make/platform_info.json"));
  Write(folder, packer.Pack());
}
}  // namespace

int main(int count, char** arguments) {
  if (count != 4) {
    std::fputs("pack_assets FOLDER BUILT SETTINGS\n", stderr);
    return 1;
  }
  return Guarded("pack_assets", [&] { Pack(arguments[1], arguments[2], arguments[3]); }) ? 0 : 1;
}
