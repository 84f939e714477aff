// The time to load an asset that is cached already, and one whose bundle has to be loaded first.
#include <benchmark/benchmark.h>

#include "base/file.h"
#include "core/resources/open_bundles.h"
#include "core/resources/resources_imp.h"
#include "core/resources/x_resource.h"
#include "core/settings/settings.h"
#include "core/vfs/zip_writer.h"

namespace {
const std::string kCached = "cached/text";
const std::string kLoaded = "loaded/text";

void Open() {
  static bool isOpen = false;
  if (std::exchange(isOpen, true)) return;
  const std::string folder = "/tmp/resources_bench";
  Settings::Read("bundle_key = key-of-this-test");
  ReplaceFile(folder + "/a.ab", WriteZip({{kCached + ".txt", "a"}}));
  ReplaceFile(folder + "/b.ab", WriteZip({{kLoaded + ".txt", std::string(100'000, 'b')}}));
  ReplaceFile(folder + "/zadoz_shader.ab", WriteZip({}));
  ReplaceFile(folder + "/resources.bytes", R"({"a":["cached_text"],"b":["loaded_text"]})");
  VqResources::RegistImp(new ResourcesImp);
  OpenBundles(folder + "/downloads", folder);
  XResCacheMgr::Instance().RegCacheResPath({"cached/"});
}

void CachedAsset(benchmark::State& state) {
  Open();
  for (auto _ : state) benchmark::DoNotOptimize(VqResources::LoadResourceAsset<TextAsset>(kCached));
}
BENCHMARK(CachedAsset);

void AssetFromDisk(benchmark::State& state) {
  Open();
  for (auto _ : state) {
    benchmark::DoNotOptimize(VqResources::LoadResourceAsset<TextAsset>(kLoaded));
    VqResources::UnloadUnusedAb(false);
  }
}
BENCHMARK(AssetFromDisk);
}  // namespace
