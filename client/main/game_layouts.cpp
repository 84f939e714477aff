/*
 * Registers the layout parts, then adds the five folders that hold layouts.
 */
#include "client/main/game_layouts.h"

#include "engine/layout/layouts.h"
#include "ui/window/layout_parts.h"

void OpenGameLayouts() {
  RegisterLayoutParts();
  for (const char* folder : {"client", "features", "minigame", "ui", "content"}) Layouts::AddFolder(folder);
}
