#include "core/resources/scene_loader.h"

#include "core/assets/asset_reader.h"
#include "core/bundle/asset_bundle_util.h"
#include "core/log/b_logger.h"
#include "core/resources/asset_bundle_loader.h"
#include "core/settings/game_core_config.h"
#include "engine/content/content.h"
#include "engine/scene/node.h"
#include "engine/scene/scene.h"

namespace {
std::string BundleOf(const std::string& sceneName) {
  std::string path = AssetBundleUtil::NormalScenePath(sceneName);
  if (AssetBundleUtil::RecordLoadFileFunc) AssetBundleUtil::RecordLoadFileFunc(path);
  return AssetBundleUtil::GetPathHash(path);
}

// A scene without a layout is empty.
void EnterScene(const std::string& sceneName) {
  Ref<GameObjectAsset> scene = AssetAs<GameObjectAsset>(FindTemplate(AssetBundleUtil::NormalScenePath(sceneName)));
  Scene::Clear();
  if (!scene) return Content::ReportMissing("scene", sceneName);
  Node* root = scene->Template->Clone(nullptr);
  root->Name = sceneName;
  root->EnterScene();
}
}  // namespace

bool SceneAssetLoader::LoadSceneAssetBundle(const std::string& sceneName, bool persist) {
  if (GameCoreConfig::RunWebGLMode()) {
    BLogger::Warning("not support sync load scene: {0}", sceneName);
    return false;
  }
  std::string bundle = BundleOf(sceneName);
  if (AssetBundleLoader::Instance()->SyncLoadAllDependAsset(bundle, AssetBundleLoadFromType::FromScene, sceneName,
                                                            persist)) {
    return true;
  }
  BLogger::Info("Load depends asset failed, scene path[{0}]", AssetBundleUtil::NormalScenePath(sceneName));
  return false;
}

Routine SceneAssetLoader::LoadSceneAssetBundleAsync(std::string sceneName, Delegate<void(float)> progress) {
  return AssetBundleLoader::Instance()->LoadAssetBundleAsync(BundleOf(sceneName), std::move(progress), {},
                                                             AssetBundleLoader::kFrameBudget, sceneName, true);
}

void ZundaSceneLoader::LoadScene(const std::string& sceneName, bool persist) {
  if (GameCoreConfig::UseAssetBundle) SceneAssetLoader::Instance().LoadSceneAssetBundle(sceneName, persist);
  EnterScene(sceneName);
}

Routine ZundaSceneLoader::LoadSceneAsync(std::string sceneName, Delegate<void(float)> sceneProgress,
                                         Delegate<void()> onLoaded) {
  float resPercent = 0;
  if (GameCoreConfig::UseAssetBundle) {
    resPercent = 0.5f;
    AssetBundleLoader* loader = AssetBundleLoader::Instance().Get();
    auto half = Delegate<void(float)>::Fn(loader, [=](float part) { sceneProgress(resPercent * part); });
    Routine bundles = SceneAssetLoader::Instance().LoadSceneAssetBundleAsync(sceneName, half);
    co_await std::move(bundles);
    sceneProgress(resPercent);
    co_await NextFrame();
  }
  co_await NextFrame();
  sceneProgress(resPercent);
  co_await NextFrame();
  EnterScene(sceneName);
  sceneProgress(1);
  onLoaded();
}
