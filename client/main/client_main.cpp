#include <cstdio>

#include "base/console.h"
#include "client/main/options.h"
#include "engine/frame/frame.h"
#include "engine/platform/desktop_platform.h"

namespace {
constexpr int32_t kWalkThroughFrames = 300;

void Run(const Options& options) {
  Platform::Use(std::make_unique<DesktopPlatform>());
  int32_t frames = options.Frames > 0 ? options.Frames : kWalkThroughFrames;
  for (int32_t i = 0; i < frames; ++i) Frame::Run(1.0f / 60);
}
}  // namespace

int main(int count, char** arguments) {
  try {
    Options options = ReadOptions({arguments + 1, static_cast<size_t>(count - 1)});
    if (options.Help) return std::fputs(kOptionsHelp, stdout) < 0;
    Run(options);
    return 0;
  } catch (const std::exception& error) {
    console::WriteException("client", error);
    return 1;
  }
}
