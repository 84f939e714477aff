// The client for developers: the game with stand-ins for its servers, samples for its windows, and a player who
// walks through it by himself.
#include <cstdio>
#include <filesystem>
#include <optional>
#include <random>

#include "base/file.h"
#include "client/skill_preview/skill_stage.h"
#include "core/package/developer.h"
#include "core/settings/settings.h"
#include "engine/content/installation.h"
#include "engine/frame/frame.h"
#include "engine/pictures/picture.h"
#include "engine/web/curl_web.h"
#include "program/game_walk.h"
#include "program/shell/client.h"
#include "program/shell/run_program.h"
#include "program/stand_in_world.h"
#include "program/walk_in.h"
#include "program/window_samples.h"
#include "program/window_sheets.h"
#include "program/workshop_options.h"
#include "tools/stand_in_server/odds.h"
#include "ui/window/ui_sys.h"

namespace {
// This client is never installed: its tables lie where it was built, the rest where its sources are.
void RequireWorkshop() {
  namespace fs = std::filesystem;
  const std::string tables = Installation::Folder() + "/content/Config/ResBin";
  if (!fs::exists(tables)) {
    throw GameError("there are no tables in " + tables +
                    ", nor in a folder above the program: start it where it was built");
  }
  if (!fs::exists("content/art")) {
    throw GameError("there is no content in " + fs::current_path().string() +
                    ": start the program from the folder of its sources");
  }
}

// Players who log in to look at windows have learnt the game already, and are so far that all functions are open.
void BeginRoles(stand_in::GameServer& server, const WorkshopOptions& options) {
  // Walks and pictures repeat exactly, but each game has prizes of its own.
  if (!options.Headless && !options.ShowsWindows()) stand_in::Luck().seed(std::random_device()());
  if (options.Level != 0) {
    server.BeginRoles({.Level = static_cast<uint16_t>(options.Level), .IsNewcomer = true});
  } else if (options.ShowsWindows()) {
    server.BeginRoles({.Level = kLevelOfSamples});
  } else if (!options.Headless) {
    server.TeachNewRoles();
    server.Command("calendar 1");
  }
}

// Brings a player into the game, or only to the login if real servers are asked.
void EnterGame(bool isServedHere) {
  Walker player;
  if (isServedHere) {
    if (!WalkIn(player)) throw GameError("the player didn't get into the game");
  } else {
    for (int i = 0; i < 60; ++i) Frame::Run(1 / 60.0f);  // time for the windows of the login to open
    UISys::Mgr().CloseAllWindow(true);
  }
}

// Returns true when the game wants to start anew, such as after an update.
bool PlayGame(const WorkshopOptions& options, DesktopPlatform& platform) {
  std::optional<StandInWorld> standIn;
  if (Settings::Has("stand_in")) {
    standIn.emplace(OpenedFile(Settings::Get("stand_in")).ReadAll());
    BeginRoles(standIn->Server(), options);
  } else {
    Web::Use(MakeCurlWeb());
  }
  const bool startsUp = !options.Bundles.empty() && options.Skill == 0 && !options.ShowsWindows();
  const char* scene = options.Skill != 0 ? "SceneSkillEditor" : startsUp ? "SceneRelease" : "SceneMain";
  Client client(options, platform, scene);
  if (standIn && options.Headless) client.Hurry();
  if (options.ShowsWindows()) EnterGame(standIn.has_value());
  if (!options.Sheets.empty()) {
    MakeWindowSheets(client, standIn ? &*standIn : nullptr, options.Sheets, options.Open);
    return false;
  }
  if (!options.Open.empty() && !SamplePlayer(standIn ? &standIn->Server() : nullptr).Open(options.Open)) {
    throw GameError(options.Open + " doesn't open");
  }
  return client.Run();
}

Ending Play(const WorkshopOptions& options, DesktopPlatform& platform) {
  Developer::IsOn = options.Developer;
  Developer::EditsSkills = options.Skill != 0;
  SkillStage::Caster = static_cast<uint32_t>(options.Caster);
  SkillStage::SkillDispId = options.Skill;
  Pictures::NamesMissing = options.Developer;
  if (options.WalksThrough()) {
    return WalkGame(options.Bundles, options.Walk, options.Seed, options.Request) ? Ending::Good : Ending::Bad;
  }
  return PlayGame(options, platform) ? Ending::BeginsAnew : Ending::Good;
}
}  // namespace

int main(int count, char** arguments) {
  WorkshopOptions options;
  const auto read = [&] {
    options = ReadWorkshopOptions({arguments + 1, static_cast<size_t>(count - 1)});
    if (!options.Help) return RequireWorkshop();
    std::fputs(kOptionsHelp, stdout);
    std::fputs(kWorkshopHelp, stdout);
  };
  return RunProgram(arguments, options, read, [&](DesktopPlatform& platform) { return Play(options, platform); });
}
