/*
 * Clones the start screen from its layout, puts it into the scene and hands it to the start-up.
 */
#include "client/startup/game_launcher.h"

#include "client/startup/text_id_binder.h"
#include "client/startup/zadoz_startup.h"
#include "core/log/b_logger.h"
#include "core/resources/vq_resources.h"

void GameLauncher::Start() {
  Ref<GameObjectAsset> screen = VqResources::LoadResourceAsset<GameObjectAsset>("Startup/ZAdozStartRoot");
  if (!screen) return BLogger::Error("ZAdozStartRoot is null");
  Node* root = screen->Template->Clone(nullptr);
  root->Name = "ZAdozStartRoot";
  // The screen enters the scene first, so that the start-up begins on a live root.
  root->EnterScene(true);
  ZAdozStartup::RunByHybrid(*root);
}

void InGame_startup() {
  RegisterComponent<GameLauncher>();
  RegisterComponent<StartupUITextIDBinder>();
}
