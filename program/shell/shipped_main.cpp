// The client that players get: the game, with a few options for whoever installs it.
#include <cstdio>

#include "base/file.h"
#include "base/format.h"
#include "core/settings/settings.h"
#include "engine/content/content.h"
#include "engine/content/installation.h"
#include "engine/platform/desktop_platform.h"
#include "engine/web/curl_web.h"
#include "program/shell/client.h"
#include "program/shell/run_program.h"

namespace {
// Checks the files that the start needs. Without them the player would see an empty window, and never learn why.
void RequireInstallation() {
  for (const char* file : {"content/Config.bytes", "content/Config/ResBin/StartupTextConfig",
                           "content/art/pictures.txt", "content/fonts/bold.otf", "content/fonts/regular.otf",
                           "client/startup/release_scene.ui", "client/startup/startup.ui"}) {
    const std::string path = Installation::Folder() + "/" + file;
    try {
      OpenedFile readable(path);
    } catch (const GameError& error) {
      throw GameError(Format("{0}: {1}", path, error.what()));
    }
  }
  for (const char* key : {"bundle_key", "text_cipher_key"}) Settings::Get(key);
}
}  // namespace

int main(int count, char** arguments) {
  const std::string& installed = Installation::Folder();
  Options options;
  options.Bundles = installed + "/ab";
  options.Settings = installed + "/deployment.txt";
  options.Log = DesktopPlatform::PlayersFolder() + "/client.log";
  const auto read = [&] {
    ReadOptions({arguments + 1, static_cast<size_t>(count - 1)}, options);
    if (options.Help) std::fputs(kOptionsHelp, stdout);
  };
  return RunProgram(arguments, options, read, [&](DesktopPlatform& platform) {
    RequireInstallation();
    Content::SetFolder(installed + "/content");
    Web::Use(MakeCurlWeb());
    const bool beginsAnew = Client(options, platform, "SceneRelease").Run();
    Web::Use(nullptr);
    return beginsAnew ? Ending::BeginsAnew : Ending::Good;
  });
}
