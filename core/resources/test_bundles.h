// For tests: writes bundles into a folder of their own, opens them, and lets frames pass.
#pragma once

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "base/file.h"
#include "core/bundle/asset_bundle_util.h"
#include "core/cipher/fast_xxtea.h"
#include "core/log/b_logger.h"
#include "core/resources/asset_bundle_loader.h"
#include "core/resources/asset_bundle_pool.h"
#include "core/resources/open_bundles.h"
#include "core/resources/resources_imp.h"
#include "core/resources/x_resource.h"
#include "core/settings/game_core_config.h"
#include "core/settings/settings.h"
#include "core/vfs/zip_writer.h"
#include "engine/frame/frame.h"

// Keeps the lines of the framework's log.
struct LogLines : BIDLogHandler {
  List<std::string> Lines;
  LogLines() {
    BLogger::SetLogHandler(this);
    BLogger::SetLevel(31);
  }
  void Log(const BLogEvent& event) override { Lines.push_back(event.Message); }
  int32_t Count(std::string_view part) const {
    return static_cast<int32_t>(std::count_if(
        Lines.begin(), Lines.end(), [&](const std::string& line) { return line.find(part) != line.npos; }));
  }
};

struct TestBundles : testing::Test {
  std::string Folder = testing::TempDir() + "bundles_" + std::to_string(getpid()) + "/";
  LogLines& Log = *new LogLines;
  ResourcesImp& Service = *new ResourcesImp;

  TestBundles() {
    Settings::Read("bundle_key = key-of-this-test");
    AssetBundleUtil::m_abHashMd5 = false;
    VqResources::RegistImp(&Service);
  }
  ~TestBundles() override { std::filesystem::remove_all(Folder); }

  void Put(const std::string& name, const std::string& bytes) { ASSERT_TRUE(ReplaceFile(Folder + name, bytes)); }
  void PutBundle(const std::string& name, const List<PackedFile>& files, bool encipher = false) {
    std::string bytes = WriteZip(files);
    if (encipher) {
      FastXXTEA::DoxxV2(BytesOf(bytes), 0, static_cast<int32_t>(bytes.size()), AssetBundleUtil::GetEncodeKey());
    }
    Put(name + ".ab", bytes);
  }

  // Four bundles, each with a text "t/NAME": a needs b and c, b needs d.
  void PutChain() {
    for (std::string name : {"a", "b", "c", "d"}) PutBundle(name, {{"t/" + name + ".txt", "text of " + name}});
    PutBundle("zadoz_shader", {});
    Put("resources.bytes", R"({"a":["t_a"],"b":["t_b"],"c":["t_c"],"d":["t_d"]})");
    Put("deps.bytes", R"({"a":["b","c"],"b":["d"]})");
  }
  void Open() {
    OpenBundles(Folder + "downloads", Folder);
    ASSERT_TRUE(AssetBundleLoader::Instance()->IsInited());
  }
  void Run(int frames, float seconds = 0.02f) {
    for (int i = 0; i < frames; ++i) Frame::Run(seconds);
  }
  static bool IsLoaded(const std::string& bundle) { return AssetBundlePool::Instance()->Contains(bundle); }
  static std::string TextOf(const Ref<Asset>& asset) {
    Ref<TextAsset> text = AssetAs<TextAsset>(asset);
    return text ? text->Text() : "none";
  }
};
