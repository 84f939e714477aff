#include "program/shell/game_layouts.h"

#include "base/file.h"
#include "config/tables/table_file.h"
#include "core/assets/built_in_assets.h"
#include "core/resources/open_bundles.h"
#include "core/resources/x_resource.h"
#include "engine/content/content.h"
#include "engine/layout/layouts.h"
#include "engine/platform/platform.h"
#include "game/update/release_util.h"
#include "program/shell/game_lists.h"

// Runs before the first layout is read, because rooms also register components for layouts.
static void AddRooms() {
  for (const auto& room : RoomsInGame()) room.Call();
}

void OpenGameLayouts(const std::string& bundles) {
  AddRooms();
  if (!bundles.empty()) {
    OpenBundles(Platform::Get().DataFolder() + "/StreamingAssets/ab", bundles);
    TableFile::SetSource(&XResource::LoadTable);
    return;
  }
  for (const char* folder : {"client", "features", "ui", "program", "content"}) Layouts::AddFolder(folder);
}

void OpenStartupLayouts(const std::string& bundles) {
  AddRooms();
  ReleaseUtil::PackageDir = bundles;
  // These layouts lie beside the content, both in an installation and in the sources. Bundles know them by the
  // same names.
  const std::string folder = "client/startup/";
  const std::string here = Content::Path("../" + folder);
  for (const std::string& file : FilesBelow(here)) {
    if (file.ends_with(".ui")) Layouts::AddText(folder + file, OpenedFile(here + file).ReadAll());
  }
}
