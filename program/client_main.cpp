#include <unistd.h>

#include <cstdio>
#include <cstdlib>

#include "base/console.h"
#include "core/resources/vq_resources.h"
#include "core/service/key_store.h"
#include "core/settings/settings.h"
#include "engine/frame/frame.h"
#include "engine/platform/desktop_platform.h"
#include "program/base_lib_mgr.h"
#include "program/client.h"
#include "program/game_walk.h"
#include "program/options.h"
#include "program/walk_in.h"
#include "program/window_samples.h"
#include "program/window_sheets.h"
#include "ui/window/ui_sys.h"

// With a player in the game, where the stand-ins of this machine let him in.
static void EnterGame() {
  Walker player;
  if (Settings::Has("stand_in")) {
    WalkIn(player);
  } else {
    for (int i = 0; i < 60; ++i) Frame::Run(1 / 60.0f);  // the windows of the login come by themselves
    UISys::Mgr().CloseAllWindow(true);
  }
}

// True: the game wants to begin anew.
static bool Play(const Options& options) {
  Client client(options);
  BaseLibMgr::InitLib();
  if (options.Headless) VqKeyStore::RegistImp(nullptr);  // nothing of such a run is kept
  VqResources::LoadScene(options.StartsUp() ? "SceneRelease" : "SceneMain", false);
  if (!options.Open.empty() || !options.Sheets.empty()) EnterGame();
  if (!options.Sheets.empty()) {
    MakeWindowSheets(client, options.Sheets, options.Open);
    return false;
  }
  if (!options.Open.empty()) SamplePlayer(client.StandIn()).Open(options.Open);
  return client.Run();
}

// Ends the program when it doesn't know them.
static Options OptionsOf(int count, char** arguments) {
  try {
    return ReadOptions({arguments + 1, static_cast<size_t>(count - 1)});
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n--help names all options\n", error.what());
    std::exit(1);
  }
}

int main(int count, char** arguments) {
  Options options = OptionsOf(count, arguments);
  try {
    if (options.Help) {
      std::fputs(kOptionsHelp, stdout);
      return 0;
    }
    if (options.WalksThrough()) {
      Settings::Open(options.Settings);
      Platform::Use(std::make_unique<DesktopPlatform>());
      return WalkGame(options.Bundles) ? 0 : 1;
    }
    if (Play(options) && !options.Headless) execv("/proc/self/exe", arguments);
    return 0;
  } catch (const std::exception& error) {
    console::WriteException("client", error);
    return 1;
  }
}
