// Reads bundles and their index files from random bytes. The first byte chooses what the rest is taken for.
#include "base/console.h"
#include "core/bundle/asset_bundle_depend.h"
#include "core/bundle/asset_bundle_file_mgr.h"
#include "core/resources/asset_bundle_loader.h"
#include "engine/frame/frame.h"

namespace {
// Feeds the input to the real readers through a file system that knows a single file, whose name
// and bytes lie in presentFile and presentBytes. Both must be set before an index is read; a
// bundle is opened straight from the bytes.
const std::string kIndexFiles[] = {"resources.bytes", "deps.bytes", "resources_dir.bytes", "never_expire.bytes",
                                   "shader_path_info.bytes"};
std::string presentFile;
std::string presentBytes;

struct PresentReader : IVfsFileReader {
  std::string Read(std::string&) override { return presentBytes; }
};

// A file system with one file, the one that is tried.
struct PresentDriver : IVfsDriver {
  // The name doesn't matter here: IsFileExist alone decides which file seems to be there.
  std::unique_ptr<IVfsFileReader> OpenReader(const std::string&, std::string&) override {
    return std::make_unique<PresentReader>();
  }
  bool IsFileExist(const std::string& fileName, std::string&) override { return fileName == presentFile; }
  std::string GetWWWPath(const std::string& fileName, Hash128&) override { return fileName; }
  std::string_view FullName() const override { return "PresentDriver"; }
};

std::unique_ptr<VfsSystem> MakeFiles() {
  auto files = std::make_unique<VfsSystem>();
  files->AddVfsDriver(std::make_unique<PresentDriver>());
  return files;
}

void ReadIndex(const std::string& name) {
  presentFile = name;
  AssetBundleDepend& index = AssetBundleDepend::Instance();
  // Init works over frames, so frames are run until the handle turns empty. The queries below then
  // walk through what was read.
  Handle<Task> load = StartRoutine(nullptr, "index", index.Init());
  while (load) Frame::Run(0);
  for (const char* bundle : {"a", "b", ""}) index.GetAssetAllDeps(bundle);
  index.GetOwnerAbHashPathFromResourcePath("a/b");
}

void ReadBundle() {
  Ref<AssetBundle> bundle = AssetBundle::Open("bundle", presentBytes);
  // Bytes that are no bundle give null. Otherwise all assets are loaded, so that their contents
  // are read too.
  if (bundle) bundle->LoadAllAssets(IsAsset<Asset>);
}
}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  // Set up once per process; later inputs reuse the same file manager.
  static const bool isOpen = [] {
    console::SetPrinting(false);
    AssetBundleFileMgr::Instance().RegCustomCreateVfs(VfsCreateSystem::Plain<&MakeFiles>());
    return AssetBundleFileMgr::Instance().Init();
  }();
  if (size == 0 || !isOpen) return 0;
  // The choosing byte is left out, so an input of one byte tries an empty file.
  presentBytes.assign(data + 1, data + size);
  // With 5 index files the remainder is 0 to 5: a first byte of 7 gives 1, "deps.bytes", and 11
  // gives 5, the bundle.
  size_t choice = data[0] % (std::size(kIndexFiles) + 1);
  choice < std::size(kIndexFiles) ? ReadIndex(kIndexFiles[choice]) : ReadBundle();
  return 0;
}
