#include "client/main/game_layouts.h"

#include "engine/effects/parts.h"
#include "engine/layout/layouts.h"
#include "engine/ui/parts.h"

// A room with components of its own adds its function here.
void OpenGameLayouts() {
  RegisterUiParts();
  RegisterEffectParts();
  for (const char* folder : {"client", "features", "minigame", "ui", "content"}) Layouts::AddFolder(folder);
}
