/*
 * Gathers a batch of assets and preloads it in a coroutine, either through AssetBundleLoader or,
 * in the simulator, by waiting a second and noting the entries as loaded. The order of calls is
 * BeginPreload, AddPreloadAsset for each asset, then EndPreload, which hands the list over and
 * returns an oper whose `fin` turns true when the coroutine ends. Later questions go to the loader
 * in one helper, and to two dictionaries of its own in the simulator.
 */
#include "core/resources/web/webgl_helper_imp.h"

#include "core/file/vq_file_util.h"
#include "core/json/json_text.h"
#include "core/resources/asset_bundle_loader.h"
#include "engine/platform/platform.h"

namespace {
using Items = PreloadCollector::Items;
using Oper = Ref<WebGLHelperPreloadAsyncOper>;

// Sets `fin` however the load ends, because windows wait for it.
class FinishAtEnd {
 public:
  explicit FinishAtEnd(Oper oper) : m_oper(std::move(oper)) {}
  ~FinishAtEnd() { m_oper->fin = true; }
  // A copy would set `fin` in its own destructor, perhaps while the load still runs.
  FinishAtEnd(const FinishAtEnd&) = delete;
  FinishAtEnd& operator=(const FinishAtEnd&) = delete;

 private:
  Oper m_oper;
};

// Hands the loader's question to the caller as a WebGLPreloadFailOper, and the answer back.
AssetBundleLoader::LoadFailed Ask(AssetBundleLoader* loader, const IWebGLHelper::LoadFailed& onLoadFailed) {
  if (!onLoadFailed) return {};
  // `[=]` copies onLoadFailed, although it is a reference here, because the loader may ask long
  // after this call has returned.
  return AssetBundleLoader::LoadFailed::Fn(
      loader, [=](Ref<AssetBunderLoaderFailOper> question, const std::string& path) {
        auto asked = MakeRef<WebGLPreloadFailOper>();
        asked->m_path = path;
        // The lambda holds `question` itself, so the answer can come after the handler has
        // returned.
        asked->m_onAction =
            Delegate<void(bool)>::Fn(loader, [question](bool retry) { question->ConfirmRetry(retry); });
        onLoadFailed(asked);
      });
}

// A coroutine keeps its by-value parameters in its frame. References to the caller's objects could
// dangle after the first suspension.
Routine Preload(Items items, int32_t maxCountOnce, IWebGLHelper::LoadFailed onLoadFailed, Oper oper) {
  FinishAtEnd finish(oper);
  AssetBundleLoader* loader = AssetBundleLoader::Instance().Get();
  Routine load = loader->PreloadWebGLResList(items, maxCountOnce, {}, Ask(loader, onLoadFailed));
  co_await std::move(load);
}

Routine Pretend(ZundaResourceWebGLHelpSimImp* helper, Items items, Oper oper) {
  FinishAtEnd finish(oper);
  co_await WaitRealSeconds(1);
  // `fin` is set only after this loop, so whoever waits for it finds the entries in place.
  for (const auto& item : items) helper->AddPreloaded(item);
}
}  // namespace

void PreloadCollector::AddPreloadAsset(Text groupKey, AssetBundleLoadFromType sourceType, Text fromSource,
                                       int32_t useCount, bool needLoadObject) {
  auto item = MakeRef<AssetPreloadResWebGLItem>();
  item->m_fromType = sourceType;
  item->m_resPath = fromSource;
  item->m_useCount = useCount;
  item->m_ownGroupKey = {groupKey};
  item->m_needLoadPrefab = needLoadObject;
  m_listAssetList.push_back(item);
}

Oper WebGLHelperImp::EndPreload(int32_t maxCountOnce, LoadFailed onLoadFailed) {
  if (m_listAssetList.empty()) return nullptr;
  auto oper = MakeRef<WebGLHelperPreloadAsyncOper>();
  // The exchange leaves an empty list behind, so a second EndPreload can't load the same batch
  // again.
  StartRoutine(nullptr, "WebGLHelperImp",
               Preload(std::exchange(m_listAssetList, {}), maxCountOnce, std::move(onLoadFailed), oper));
  return oper;
}

void WebGLHelperImp::ClearPreloadAsset(Text groupKey) {
  AssetBundleLoader::Instance()->ClearWebGLPreload(groupKey);
}
bool WebGLHelperImp::IsCurrInPreload(Text resPath) {
  return AssetBundleLoader::Instance()->IsCurrInPreload(resPath);
}
int32_t WebGLHelperImp::GetPreloadResourceCount() {
  return AssetBundleLoader::Instance()->GetPreloadResourceCount();
}

Oper ZundaResourceWebGLHelpSimImp::EndPreload(int32_t, LoadFailed) {
  if (m_listAssetList.empty()) return nullptr;
  auto oper = MakeRef<WebGLHelperPreloadAsyncOper>();
  StartRoutine(nullptr, "ZundaResourceWebGLHelpSimImp", Pretend(this, std::exchange(m_listAssetList, {}), oper));
  return oper;
}

// The slot is created null for a new path and then takes the item itself. For a known path the
// group is joined, but the use count is replaced: 2 followed by 5 gives 5, not 7. A scene and a
// resource with the same path stay separate.
void ZundaResourceWebGLHelpSimImp::AddPreloaded(const Ref<AssetPreloadResWebGLItem>& item) {
  bool isScene = item->m_fromType == AssetBundleLoadFromType::FromScene;
  Ref<AssetPreloadResWebGLItem>& known =
      (isScene ? m_dictCurrPreloadScene : m_dictCurrPreloadResource)[item->m_resPath];
  if (!known) {
    known = item;
    return;
  }
  known->AddToGroup(item->m_ownGroupKey);
  known->m_useCount = item->m_useCount;
}

bool ZundaResourceWebGLHelpSimImp::PreloadStartupWebGLResList() {
  const std::string path = Platform::Get().DataFolder() + "/../output/ab_webgl/ab/preload_webgl_editor.bytes";
  JsonValue list;
  std::string error;
  Items items;
  // The entries go into the local list first, so a list that fails halfway leaves the dictionaries
  // as they were.
  if (!ReadJson(VqFileUtil::ReadFile(path), list, error) || !ReadStartupPreloads(list, items)) return false;
  for (const auto& item : items) AddPreloaded(item);
  return true;
}

void ZundaResourceWebGLHelpSimImp::ClearPreloadAsset(Text groupKey) {
  for (Preloaded* all : {&m_dictCurrPreloadResource, &m_dictCurrPreloadScene}) {
    // The entries that remain are collected in a new dictionary, because removing from `all` would
    // disturb the loop over it.
    Preloaded left;
    for (const auto& [path, item] : *all) {
      item->RmvFromGroup(groupKey);
      if (item->IsInAnyGroup()) left[path] = item;
    }
    *all = std::move(left);
  }
}

bool ZundaResourceWebGLHelpSimImp::IsCurrInPreload(Text resPath) {
  // A path that contains "Level/Water" counts as loaded without an entry. Scene entries are not
  // consulted.
  return resPath.find("Level/Water") != resPath.npos || m_dictCurrPreloadResource.Contains(resPath);
}
