#include "program/shell/run_program.h"

#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <filesystem>
#include <optional>

#include "base/console.h"
#include "base/console_file.h"
#include "base/file.h"
#include "client/battle/core/battle_bin_mgr.h"
#include "client/startup/zadoz_startup.h"
#include "core/settings/settings.h"
#include "engine/content/installation.h"
#include "engine/platform/desktop_platform.h"
#include "engine/window/desktop_window.h"

namespace {
// Returns the path of the log; empty when no file can be opened.
std::string OpenLog(const std::string& path) {
  std::error_code ignored;
  std::filesystem::create_directories(std::filesystem::path(path).parent_path(), ignored);
  return console::PrintTo(path);
}

void Prepare(Options& options) {
  if (!options.Bundles.empty() && !std::filesystem::exists(options.Bundles + "/root.bytes")) {
    throw GameError("there are no packed assets in " + options.Bundles);
  }
  if (!options.Headless && !DesktopWindow::HasScreen()) {
    if (!options.RunsUnseen) throw GameError("there is no display where the game could show its window");
    std::puts("There is no display: the client runs without a window.");
    options.Headless = true;
  }
  options.KeepsNothing |= options.Headless;
  if (!options.Settings.empty()) Settings::Open(options.Settings);
}

std::string unseenFolder;

// Whoever interrupts a run without a window ends it at once. Only another program can still clear up then.
void ClearUp(int) {
  execl("/bin/sh", "sh", "-c", "rm -rf \"$0\"; exit 130", unseenFolder.c_str(), nullptr);
  _exit(130);
}

void ClearUpIfInterrupted(const std::string& folder) {
  unseenFolder = folder;
  for (int wish : {SIGINT, SIGTERM}) {
    if (std::signal(wish, ClearUp) == SIG_IGN) std::signal(wish, SIG_IGN);
  }
}

Ending Play(const Options& options, const std::function<Ending(DesktopPlatform&)>& play) {
  std::optional<ScratchFolder> scratch;
  if (options.KeepsNothing) scratch.emplace();
  if (options.Headless) ClearUpIfInterrupted(scratch->Path());
  auto made = std::make_unique<DesktopPlatform>(scratch ? scratch->Path() : DesktopPlatform::PlayersFolder());
  DesktopPlatform& platform = *made;
  Platform::Use(std::move(made));
  return play(platform);
}
}  // namespace

int RunProgram(char** arguments, Options& options, const std::function<void()>& read,
               const std::function<Ending(DesktopPlatform&)>& play) {
  // Whoever reads the output of the game, or of a library in it, may leave at any moment: the game goes on.
  std::signal(SIGPIPE, SIG_IGN);
  std::string log;
  Ending ending = Ending::Bad;
  try {
    read();
    if (options.Help) return 0;
    Prepare(options);
    if (!options.ShowsLog) log = LogSaveMgr::FullFileName = OpenLog(options.Log);
    ending = Play(options, play);
    if (ending == Ending::BeginsAnew && !options.Headless) execv(Installation::Program().c_str(), arguments);
  } catch (const std::exception& error) {
    if (!log.empty()) console::WriteException("client", error);
    std::fprintf(stderr, "%s\n", error.what());
    // A player who has started the game from the desktop sees no terminal, so the error gets a window.
    if (!options.Headless && !isatty(STDERR_FILENO)) DesktopWindow::ShowProblem(error.what());
  }
  if (!log.empty()) std::printf("The log: %s\n", log.c_str());
  return ending == Ending::Bad || ZAdozStartup::HasFailed() ? 1 : 0;
}
