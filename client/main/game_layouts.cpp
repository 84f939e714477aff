#include "client/main/game_layouts.h"

#include "engine/effects/parts.h"
#include "engine/layout/layouts.h"
#include "engine/ui/parts.h"
#include "ui/button/parts.h"

// A room with components of its own adds its function here.
void OpenGameLayouts() {
  RegisterUiParts();
  RegisterEffectParts();
  RegisterButtonParts();
  for (const char* folder : {"client", "features", "minigame", "ui", "content"}) Layouts::AddFolder(folder);
}
