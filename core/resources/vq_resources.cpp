/*
 * Answers requests for assets and scene objects by passing them on to the registered service, or
 * to an empty one that finds nothing. Loads that must answer at once first ask IsCanSyncLoad and
 * give null when it refuses. Loads over several frames skip that question, since they can wait for
 * a fetch. The loads for text and curves build on the general ones and turn a null asset into an
 * empty optional.
 */
#include "core/resources/vq_resources.h"

#include "core/log/b_logger.h"
#include "core/resources/web/vq_webgl_helper.h"
#include "core/service/vq_platform.h"
#include "core/strings/string_utility.h"

namespace {
struct NoResources : IResources {
  void DestroyObject(Handle<Object>, float) override {}
  Ref<Shader> FindShader(Path) override { return nullptr; }
  Handle<Node> AllocGameObject(Path, Node*, const Pose&, bool) override { return nullptr; }
  void AllocGameObjectAsync(Path, ObjectLoaded, Handle<Node>, const Pose&, bool, Ref<BAsyncOper>) override {}
  std::optional<std::string> LoadStreamAsset(Path) override { return {}; }
  Ref<Asset> LoadResourceAsset(Path, AssetType, bool) override { return nullptr; }
  // Calls back at once with null, so that a caller waiting for the answer can go on.
  void LoadResourceAssetAsync(Path, AssetType, AssetLoaded onLoaded, Ref<BAsyncOper>) override {
    onLoaded(nullptr);
  }
  void PreloadResourceAssetAsync(Path, Delegate<void()> onLoaded, Ref<BAsyncOper>) override { onLoaded(); }
};

std::optional<AnimationCurve> CurveOf(const Ref<AnimCurveAsset>& asset) {
  return asset ? std::optional(asset->m_curve) : std::nullopt;
}
}  // namespace

// Gives a usable service even while m_imp is null, so the forwarding methods need no check of
// their own. The empty service is static because a reference to it leaves the method.
IResources& VqResources::Service() {
  static NoResources none;
  return m_imp ? *m_imp : none;
}

bool VqResources::IsCanSyncLoad(Path resPath) {
  // Refuses just one case: an editor in web mode, without asset bundles, asking for a path that
  // isn't in the preload. One true condition is enough to allow the load, and the preload is asked
  // last.
  if (!VqPlatform::IsEditorPlatform() || !VqPlatform::IsWebGLMode() || GameCoreConfig::UseAssetBundle ||
      VqWebGLHelper::IsCurrInPreload(resPath)) {
    return true;
  }
  BLogger::ReportFatal(
      "---Sync load resource failed: {0}, "
      "需要预载入preload或者请检查是否导出AB，生成/out/ab_webgl/ab/preload_webgl.bytes配置文件---",
      resPath);
  return false;
}

Ref<Asset> VqResources::LoadResourceAsset(Path path, AssetType type) {
  return IsCanSyncLoad(path) ? Service().LoadResourceAsset(path, type, true) : nullptr;
}

// An asset without text gives an empty string, a missing or refused one gives nullopt, so callers
// can tell the two apart.
std::optional<std::string> VqResources::LoadTextResource(Path path) {
  Ref<TextAsset> text = LoadResourceAsset<TextAsset>(path);
  return text ? std::optional(text->Text()) : std::nullopt;
}

std::optional<AnimationCurve> VqResources::LoadAnimationCurve(Path path) {
  return CurveOf(LoadResourceAsset<AnimCurveAsset>(path));
}

void VqResources::LoadResourceAssetAsync(Path path, AssetType type, IResources::AssetLoaded onLoaded,
                                         Ref<BAsyncOper> oper) {
  Service().LoadResourceAssetAsync(path, type, std::move(onLoaded), std::move(oper));
}

void VqResources::LoadAnimationCurveAsync(Path path, Delegate<void(std::optional<AnimationCurve>)> loaded,
                                          Ref<BAsyncOper> oper) {
  // `loaded` is captured by value, as the answer may come after this call has returned.
  auto pass = [loaded](Ref<AnimCurveAsset> asset) { loaded(CurveOf(asset)); };
  LoadResourceAssetAsync<AnimCurveAsset>(path, Delegate<void(Ref<AnimCurveAsset>)>::Fn(&m_imp, pass),
                                         std::move(oper));
}

void VqResources::PreloadResourceAssetAsync(Path path, Delegate<void()> onLoaded, Ref<BAsyncOper> oper) {
  Service().PreloadResourceAssetAsync(path, std::move(onLoaded), std::move(oper));
}

std::optional<std::string> VqResources::LoadStreamTextAsset(Path path) {
  std::optional<std::string> bytes = LoadStreamAsset(path);
  return bytes ? std::optional(StringUtility::UTF8BytesToString(*bytes)) : std::nullopt;
}

Handle<Node> VqResources::AllocGameObject(Path resPath, Node* parent, const Pose& pose) {
  return IsCanSyncLoad(resPath) ? Service().AllocGameObject(resPath, parent, pose, true) : nullptr;
}

void VqResources::SetPersistPoolMaxCount(int32_t count) { GameCoreConfig::PersistCachePoolCount = count; }
