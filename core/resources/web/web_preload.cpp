// How AssetBundleLoader fetches bundles ahead of time in web builds, and keeps them for the groups that need them.
#include "core/bundle/asset_bundle_depend.h"
#include "core/bundle/asset_bundle_util.h"
#include "core/log/b_logger.h"
#include "core/resources/asset_bundle_loader.h"
#include "core/resources/asset_bundle_pool.h"
#include "core/resources/x_res_cache_mgr.h"
#include "core/settings/game_core_config.h"
#include "engine/frame/clock.h"

namespace {
using Item = AssetPreloadResWebGLItem;
// The name under which the preload tables hold their bundles in the pool. AddRef and DecRef have
// to pass the same one, or a release wouldn't match its hold.
const std::string kFromPreload = "__from_preload";

// A resource is looked up in the dependency table, and the answer may be empty if no bundle owns
// it. Other sources are taken as scenes, whose bundle name is the hash of the normalised path.
std::string GetPreloadAssetBundleName(const Item& item) {
  if (item.m_fromType == AssetBundleLoadFromType::FromResource) {
    return AssetBundleDepend::Instance().GetOwnerAbHashPathFromResourcePath(item.m_resPath);
  }
  return AssetBundleUtil::GetPathHash(AssetBundleUtil::NormalScenePath(item.m_resPath));
}

// Touches just the nodes that wait for an answer, so bundles still loading aren't disturbed by it.
void SetAllLoadFailedNodeStatus(const List<Ref<AsyncLoadNode>>& nodes, AsyncLoadNodeState state) {
  for (const Ref<AsyncLoadNode>& node : nodes) {
    if (node->m_state == AsyncLoadNodeState::StateWaitConfirmRetry) node->m_state = state;
  }
}

// Carries out the player's answer. If there is none in time, it counts as "no".
void TakeAnswer(AssetBunderLoaderFailOper& question, const List<Ref<AsyncLoadNode>>& nodes) {
  switch (question.Status()) {
    case AssetBundleFailOperStatus::StatuInit: return;
    case AssetBundleFailOperStatus::StatuWaitConfirm:
      // Within the time limit the question stays open and the nodes keep waiting.
      if (Clock::SinceStart() <= question.StatusTime() + GameCoreConfig::WebGLAssetBundleFailConfirmTimeout)
        return;
      SetAllLoadFailedNodeStatus(nodes, AsyncLoadNodeState::StateCancelRetry);
      break;
    case AssetBundleFailOperStatus::StatusConfrimRetry:
      SetAllLoadFailedNodeStatus(nodes, AsyncLoadNodeState::StateConfirmRetry);
      BLogger::Warning("confirm retry failed loading");
      break;
    case AssetBundleFailOperStatus::StatusConfirmCancel:
      SetAllLoadFailedNodeStatus(nodes, AsyncLoadNodeState::StateCancelRetry);
      BLogger::Warning("confirm cancel failed loading");
      break;
  }
  // Closes the question. Otherwise the old answer would also be applied to bundles that fail in a
  // later frame.
  question.SetStatus(AssetBundleFailOperStatus::StatuInit);
}
}  // namespace

// The list and the delegates are taken by value because the routine goes on over many frames,
// after the caller's own may be gone.
Routine AssetBundleLoader::PreloadWebGLResList(PreloadItems listItem, int32_t maxPreloadCountOnce,
                                               Delegate<void(int32_t, int32_t)> progress,
                                               LoadFailed onLoadFailed) {
  if (!GameCoreConfig::UseAssetBundle) co_return;
  OpenAbStack stack;
  LoadingQueue queue(*this);
  PreloadItems items = CollectAllAssetBundle(stack, listItem, queue.Nodes);
  // Taken before the loop, because finished nodes leave the queue: with 3 at the start and 1 left,
  // progress reports 2 of 3.
  int32_t total = queue.Nodes.Count();
  QueueRules rules;
  rules.MaxCount = maxPreloadCountOnce;
  // Without a callback nobody could answer, so no question object is made and TakeAnswer is
  // skipped.
  if (onLoadFailed) rules.OnFailOper = MakeRef<AssetBunderLoaderFailOper>();
  rules.OnLoadFailed = onLoadFailed;
  while (!queue.Nodes.empty()) {
    // The answer is applied before the queue is checked, so that the check in this same frame
    // already sees the new states.
    if (rules.OnFailOper) TakeAnswer(*rules.OnFailOper, queue.Nodes);
    CheckLoadingQueue(stack, queue.Nodes, rules);
    progress(total - queue.Nodes.Count(), total);
    co_await NextFrame();
  }
  // The bundles stay bound to the load until these records hold them.
  for (const Ref<Item>& item : items) {
    if (item->m_needLoadPrefab) CachePreloaded(*item);
  }
  for (const Ref<Item>& item : items) AddLoadedPreloadResource(item);
}

// Loads the asset from its fetched bundle and puts it into the resource cache, if the cache rules
// ask for that path.
void AssetBundleLoader::CachePreloaded(const Item& item) {
  XResCacheMgr& cache = XResCacheMgr::Instance();
  ResourceCacheConfig rules;
  if (!cache.IsNeedCache(item.m_resPath, rules)) return;
  std::string owner = GetPreloadAssetBundleName(item);
  Ref<AssetBundle> bundle = GetAssetBundle(owner);
  // The bundle can be absent here, for instance after the player gave up on it. The other items
  // are still handled.
  if (!bundle) {
    return BLogger::Warning("GetAssetBundle failed, res path: {0}, prefab:{1}", item.m_resPath, owner);
  }
  Ref<Asset> asset = bundle->LoadAsset(GetResourceFileName(item.m_resPath), IsAsset<Asset>);
  if (asset) cache.AddCache(item.m_resPath, asset, LoadFromType::FROM_ASSETBUNDLE, rules.m_cacheTime, false);
}

Routine AssetBundleLoader::PreloadStartupWebGLResList(Delegate<void(int32_t, int32_t)> process,
                                                      int32_t maxPreloadCountOnce) {
  // The empty last argument means that no question is asked when a bundle fails during the start.
  return PreloadWebGLResList(AssetBundleDepend::Instance().GetWebGLPreloadResouceList(), maxPreloadCountOnce,
                             std::move(process), {});
}

AssetBundleLoader::PreloadItems AssetBundleLoader::CollectAllAssetBundle(OpenAbStack& stack,
                                                                         const PreloadItems& listItem,
                                                                         Nodes& queue) {
  PreloadItems found;
  // Shared by all items, so a bundle that several of them need is queued once.
  std::unordered_set<std::string> seen;
  for (const Ref<Item>& item : listItem) {
    std::string owner = GetPreloadAssetBundleName(*item);
    if (owner.empty()) {
      BLogger::EditorWarning("Find preload assetbundle failed: {0}", item->m_resPath);
      continue;
    }
    // Items without a bundle were skipped above, so the later steps don't meet them.
    found.push_back(item);
    CollectBundles(stack, owner, owner + ":" + item->m_resPath, seen, queue);
  }
  return found;
}

void AssetBundleLoader::AddLoadedPreloadResource(const Ref<Item>& item) {
  PreloadDict& table = GetCurrPreloadDict(item->m_fromType);
  // A known path gets the new group but no second reference, since its entry is released just
  // once. The use count is replaced, not summed: 3 left and 2 announced gives 2.
  if (Ref<Item> known = table.Get(item->m_resPath)) {
    known->AddToGroup(item->m_ownGroupKey);
    known->m_useCount = item->m_useCount;
    return;
  }
  std::string owner = GetPreloadAssetBundleName(*item);
  if (owner.empty()) return BLogger::ReportFatal("invalid preload ab path: {0}", item->m_resPath);
  // Recorded only if the pool accepts the reference. A bundle that was given up therefore doesn't
  // count as preloaded.
  if (AssetBundlePool::Instance()->AddRef(owner, kFromPreload)) table[item->m_resPath] = item;
}

void AssetBundleLoader::CheckClearLoadedPreload(AssetBundleLoadFromType fromType, Text fromSource) {
  PreloadDict& table = GetCurrPreloadDict(fromType);
  Ref<Item> item = table.Get(fromSource);
  // Counts down a limited number of uses: 2 becomes 1 and the item stays, then 1 becomes 0 and it
  // is released. Counts of 0 or below aren't touched here.
  if (!item || item->m_useCount < 1 || --item->m_useCount > 0) return;
  AssetBundlePool::Instance()->DecRef(GetPreloadAssetBundleName(*item), kFromPreload);
  table.Remove(item->m_resPath);
}

// Takes the group off the preloaded resources and releases those that no other group needs and
// whose count is negative. Items with a count of 0 or more lose the group but stay.
void AssetBundleLoader::ClearWebGLPreload(Text groupKey) {
  PreloadItems unused;
  for (const auto& [path, item] : m_dictCurrPreloadResource) {
    item->RmvFromGroup(groupKey);
    if (!item->IsInAnyGroup() && item->m_useCount < 0) unused.push_back(item);
  }
  // A second loop, because removing entries while walking the table would disturb the walk.
  for (const Ref<Item>& item : unused) {
    AssetBundlePool::Instance()->DecRef(GetPreloadAssetBundleName(*item), kFromPreload);
    m_dictCurrPreloadResource.Remove(item->m_resPath);
  }
}

bool AssetBundleLoader::IsWebGLPreloaded(AssetBundleLoadFromType fromType, Text fromSource) const {
  return const_cast<AssetBundleLoader*>(this)->GetCurrPreloadDict(fromType).Contains(fromSource);
}

std::string AssetBundleLoader::GetAllPreloadDebugInfo(AssetBundleLoadFromType fromType) const {
  std::string text;
  // The cast is needed because GetCurrPreloadDict isn't const; the table is just read. A line
  // looks like "t/a,use count:-1,GroupCount:1", followed by the names of its groups.
  for (const auto& [path, item] : const_cast<AssetBundleLoader*>(this)->GetCurrPreloadDict(fromType)) {
    text += Format("{0},use count:{1},GroupCount:{2}\n", path, item->m_useCount, item->m_ownGroupKey.Count());
    for (const std::string& group : item->m_ownGroupKey) text += "\t-" + group + "\n";
  }
  return text;
}
