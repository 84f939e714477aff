#include <unistd.h>

#include <cstdio>
#include <filesystem>
#include <optional>

#include "base/console.h"
#include "base/console_file.h"
#include "base/file.h"
#include "client/battle/core/battle_bin_mgr.h"
#include "client/skill_preview/skill_stage.h"
#include "core/package/developer.h"
#include "core/resources/vq_resources.h"
#include "core/service/key_store.h"
#include "core/settings/settings.h"
#include "engine/frame/frame.h"
#include "engine/pictures/picture.h"
#include "engine/platform/desktop_platform.h"
#include "engine/window/desktop_window.h"
#include "program/base_lib_mgr.h"
#include "program/client.h"
#include "program/game_walk.h"
#include "program/options.h"
#include "program/walk_in.h"
#include "program/window_samples.h"
#include "program/window_sheets.h"
#include "ui/window/ui_sys.h"

namespace {
// With a player in the game, where the stand-ins of this machine let him in.
void EnterGame() {
  Walker player;
  if (Settings::Has("stand_in")) {
    if (!WalkIn(player)) throw GameError("the player didn't get into the game");
  } else {
    for (int i = 0; i < 60; ++i) Frame::Run(1 / 60.0f);  // the windows of the login come by themselves
    UISys::Mgr().CloseAllWindow(true);
  }
}

// True: the game wants to begin anew.
bool Play(const Options& options, DesktopPlatform& platform) {
  Client client(options, platform);
  BaseLibMgr::InitLib();
  if (options.Headless) VqKeyStore::RegistImp(nullptr);  // nothing of such a run is kept
  const char* scene = options.Skill != 0 ? "SceneSkillEditor" : options.StartsUp() ? "SceneRelease" : "SceneMain";
  VqResources::LoadScene(scene, false);
  if (!options.Open.empty() || !options.Sheets.empty()) EnterGame();
  if (!options.Sheets.empty()) {
    MakeWindowSheets(client, options.Sheets, options.Open);
    return false;
  }
  if (!options.Open.empty() && !SamplePlayer(client.StandIn()).Open(options.Open)) {
    throw GameError(options.Open + " doesn't open");
  }
  return client.Run();
}

// What nobody has said, but this machine and the other options decide.
void Complete(Options& options) {
  constexpr int32_t kUnattendedFrames = 300;
  if (!options.Bundles.empty() && !std::filesystem::exists(options.Bundles + "/root.bytes")) {
    throw GameError("there are no packed assets in " + options.Bundles);
  }
  if (!options.Headless && !DesktopWindow::HasScreen()) {
    std::puts("There is no display: the client runs without a window.");
    options.Headless = true;
  }
  bool endsByItself = options.Frames > 0 || options.WalksThrough() || !options.Headless;
  if (!endsByItself) options.Frames = kUnattendedFrames;
}

// Beside the program. Empty when there can't be one.
std::string OpenLog() {
  std::error_code ignored;
  std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe", ignored);
  std::string path = (program.parent_path() / "client.log").native();
  return console::PrintTo(path) ? path : "";
}

int Start(const Options& options, char** arguments) {
  Developer::IsOn = options.Developer;
  Developer::EditsSkills = options.Skill != 0;
  SkillStage::Caster = static_cast<uint32_t>(options.Caster);
  SkillStage::SkillDispId = options.Skill;
  Pictures::NamesMissing = options.Developer;
  // An unattended run touches nothing that belongs to the player.
  std::optional<ScratchFolder> scratch;
  if (options.Headless) scratch.emplace();
  auto made = std::make_unique<DesktopPlatform>(scratch ? scratch->Path() : DesktopPlatform::PlayersFolder());
  DesktopPlatform& platform = *made;
  Platform::Use(std::move(made));
  if (options.WalksThrough()) {
    Settings::Open(options.Settings);
    return WalkGame(options.Bundles, options.Walk, options.Seed) ? 0 : 1;
  }
  if (Play(options, platform) && !options.Headless) execv("/proc/self/exe", arguments);
  return 0;
}
}  // namespace

int main(int count, char** arguments) {
  std::string log;
  int result = 1;
  try {
    Options options = ReadOptions({arguments + 1, static_cast<size_t>(count - 1)});
    if (options.Help) {
      std::fputs(kOptionsHelp, stdout);
      return 0;
    }
    Complete(options);
    if (!options.ShowsLog) log = LogSaveMgr::FullFileName = OpenLog();
    result = Start(options, arguments);
  } catch (const std::exception& error) {
    if (!log.empty()) console::WriteException("client", error);
    std::fprintf(stderr, "%s\n", error.what());
  }
  if (!log.empty()) std::printf("The log: %s\n", log.c_str());
  return result;
}
