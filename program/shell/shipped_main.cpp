// The client that players get: the game, and a few options for whoever installs it.
#include <cstdio>

#include "engine/web/curl_web.h"
#include "program/shell/client.h"
#include "program/shell/run_program.h"

int main(int count, char** arguments) {
  Options options;
  const auto read = [&] {
    ReadOptions({arguments + 1, static_cast<size_t>(count - 1)}, options);
    if (options.Help) std::fputs(kOptionsHelp, stdout);
  };
  return RunProgram(arguments, options, read, [&](DesktopPlatform& platform) {
    // Packed assets can't be read without the deployment's keys; the main scene tells the player what is missing.
    const bool startsUp = !options.Bundles.empty() && !options.Settings.empty();
    if (!startsUp) options.Bundles.clear();
    Web::Use(MakeCurlWeb());
    const bool beginsAnew = Client(options, platform, startsUp ? "SceneRelease" : "SceneMain").Run();
    Web::Use(nullptr);
    return beginsAnew ? Ending::BeginsAnew : Ending::Good;
  });
}
