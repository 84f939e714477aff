#include "core/resources/open_bundles.h"

#include "core/bundle/asset_bundle_file_mgr.h"
#include "core/bundle/asset_bundle_util.h"
#include "core/resources/asset_bundle_loader.h"
#include "core/settings/game_core_config.h"
#include "core/vfs/create_vfs.h"
#include "engine/content/content.h"
#include "engine/frame/frame.h"

void SetBundleFolders(const std::string& downloads, const std::string& packaged) {
  AssetBundleUtil::m_abHashMd5 = false;
  AssetBundleUtil::SetExternAssetBundleDir(downloads + "/");
  AssetBundleFileMgr& files = AssetBundleFileMgr::Instance();
  files.RegCustomCreateVfs(
      VfsCreateSystem::Fn(&files, [=] { return VfsCreateAbSystem(downloads + "/", packaged); }));
  files.Init();
}

Routine LoadBundles() {
  GameCoreConfig::UseAssetBundle = true;
  AssetBundleLoader* loader = AssetBundleLoader::Instance().Get();
  Routine init = loader->Init(true, nullptr);
  co_await std::move(init);
  if (loader->IsInited()) Content::UseSource(Content::Source::Of<&AssetBundleLoader::ReadPackedFile>(loader));
}

void OpenBundles(const std::string& downloads, const std::string& packaged) {
  SetBundleFolders(downloads, packaged);
  if (!AssetBundleLoader::IsAssetBundleExist(AssetBundleUtil::GetShaderBundlePath())) {
    throw GameError("there are no bundles in " + packaged);
  }
  Handle<Task> load = StartRoutine(AssetBundleLoader::Instance().Get(), "LoadBundles", LoadBundles());
  while (load) Frame::Run(0);
}
