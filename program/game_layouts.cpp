/*
 * Registers the classes that layouts are built from, then says where the layouts lie: in bundles
 * if any are named, otherwise in the folders of the sources.
 */
#include "program/game_layouts.h"

#include "client/startup/game_launcher.h"
#include "config/tables/table_file.h"
#include "core/resources/open_bundles.h"
#include "core/resources/x_resource.h"
#include "engine/layout/layouts.h"
#include "engine/platform/platform.h"
#include "game/update/release_util.h"
#include "program/main_scene.h"
#include "ui/window/layout_parts.h"

static void RegisterParts() {
  RegisterLayoutParts();
  RegisterStartupParts();
  RegisterMainScenes();
}

void OpenGameLayouts(const std::string& bundles) {
  RegisterParts();
  if (!bundles.empty()) {
    OpenBundles(Platform::Get().DataFolder() + "/StreamingAssets/ab", bundles);
    // With bundles the tables are read through XResource too, and no source folder is added.
    TableFile::SetSource([](const std::string& path) { return XResource::LoadBin(path, false); });
    return;
  }
  // These paths are relative, so the program has to run in the folder of its sources.
  for (const char* folder : {"client", "features", "ui", "program", "content"}) Layouts::AddFolder(folder);
}

void OpenStartupLayouts(const std::string& bundles) {
  RegisterParts();
  ReleaseUtil::PackageDir = bundles;
  Layouts::AddFolder("client/startup");
}
