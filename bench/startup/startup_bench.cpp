// How soon the login is there, and what it costs while the player reads.
#include <benchmark/benchmark.h>

#include <filesystem>

#include "base/console.h"
#include "base/count_allocations.h"
#include "base/file.h"
#include "core/resources/vq_resources.h"
#include "core/settings/settings.h"
#include "engine/frame/frame.h"
#include "engine/platform/recording_platform.h"
#include "engine/scene/scene.h"
#include "engine/text/font.h"
#include "engine/ui/stage.h"
#include "program/shell/base_lib_mgr.h"
#include "program/shell/game_layouts.h"
#include "program/stand_in_world.h"

namespace {
// From the first scene to the login window, as players have it: from packed assets, at 60 frames a second, with
// the answers of this machine's stand-ins. The first start on a device is the longest one.
void BM_StartToLogin(benchmark::State& state) {
  console::SetPrinting(false);
  std::string folder = std::filesystem::temp_directory_path() / "start_bench";
  std::filesystem::remove_all(folder);
  RecordingPlatform::Install().Folder = folder;
  for (auto _ : state) {
    Settings::Open("content/sample_deployment.txt");
    StandInWorld standIn(OpenedFile(Settings::Get("stand_in")).ReadAll());
    LoadFonts();
    Stage::Open();
    OpenStartupLayouts(PACKED_ASSETS);
    BaseLibMgr::InitLib();
    VqResources::LoadScene("SceneRelease", false);
    double frames = 0;
    for (; !Scene::Find("MainLoginUI"); ++frames) Frame::Run(1.0f / 60);
    state.counters["frames"] = frames;
  }
}
BENCHMARK(BM_StartToLogin)->Iterations(1)->Unit(benchmark::kMillisecond);

void BM_LoginFrame(benchmark::State& state) {
  for (int32_t i = 0; i < 100; ++i) Frame::Run(1.0f / 60);
  size_t before = allocations;
  for (auto _ : state) Frame::Run(1.0f / 60);
  state.counters["allocations"] = static_cast<double>(allocations - before);
}
BENCHMARK(BM_LoginFrame);
}  // namespace
