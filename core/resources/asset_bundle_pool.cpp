/*
 * Keeps the loaded bundles by name, with the set of those that have become unused. A load pushes
 * an entry and binds bundles to it, which holds them with a temporary reference; popping the entry
 * turns this into lasting references from each bundle to its dependencies. Dropping a reference
 * never unloads anything by itself: it only puts the name into the unused set, which
 * UnloadAllUnused works through later. Freeing a bundle gives back the references it holds, and so
 * may make further bundles unused.
 */
#include "core/resources/asset_bundle_pool.h"

#include "base/console.h"
#include "core/bundle/asset_bundle_depend.h"
#include "core/bundle/asset_bundle_util.h"
#include "core/log/b_logger.h"
#include "core/resources/asset_bundle_loader.h"
#include "core/resources/x_res_cache_mgr.h"
#include "core/time/game_tick_watcher.h"
#include "engine/frame/clock.h"

namespace {
// Both names begin with "_", so AddRef accepts them repeatedly. Two loads that run at the same
// time can each hold the same bundle with "__from_stack".
const std::string kFromStack = "__from_stack";
const std::string kFromNeverExpire = "__from_never_expire";

std::string Readable(const std::string& name) { return AssetBundleLoader::Instance()->MapMd5Name(name); }
}  // namespace

OpenAbStack::~OpenAbStack() {
  // An exception that left a destructor would end the program, so closing runs inside Guarded.
  Guarded("closing a load", [&] { Close(); });
}

AssetBundleInfo* AssetBundlePool::Find(Name name) const {
  const Ref<AssetBundleInfo>* info = m_allAssetBundle.Find(name);
  return info ? info->Get() : nullptr;
}

Ref<AssetBundle> AssetBundlePool::TryGetAssetBundle(Name name) {
  AssetBundleInfo* info = Find(name);
  if (!info) return nullptr;
  info->Refresh();
  return info->m_assetBundle;
}

// Together with the DecRef below this keeps the unused set in step with the counts. Changing a
// count on the info directly would bypass the set.
void AssetBundlePool::AddRef(AssetBundleInfo& info, Name source) {
  info.AddRef(source);
  m_unusedRefAbSet.erase(info.m_assetMd5Path);
}

void AssetBundlePool::DecRef(AssetBundleInfo& info, Name source) {
  info.DecRef(source);
  if (IsUnusedAb(info)) m_unusedRefAbSet.insert(info.m_assetMd5Path);
}

bool AssetBundlePool::AddRef(Name name, Name source) {
  AssetBundleInfo* info = Find(name);
  if (info) {
    AddRef(*info, source);
  } else {
    BLogger::Warning("Add refer failed, find abpath error: {0}", Readable(name));
  }
  return info;
}

void AssetBundlePool::DecRef(Name name, Name source) {
  if (AssetBundleInfo* info = Find(name)) DecRef(*info, source);
}

Ref<AssetBundleLoadStackItem> AssetBundlePool::PushAbStack() {
  m_listAllocStack.push_back(MakeRef<AssetBundleLoadStackItem>());
  return m_listAllocStack.back();
}

void AssetBundlePool::BindAbToStack(AssetBundleLoadStackItem& item, Name name) {
  // Takes one reference per name and entry, however often a load touches the bundle, because
  // PopAbStatck gives back exactly one for each listed name.
  if (!item.PushAssetBundle(name)) return;
  AssetBundleInfo* info = Find(name);
  BLogger::Assert(info);
  if (info) AddRef(*info, kFromStack);
}

void AssetBundlePool::PopAbStatck(const Ref<AssetBundleLoadStackItem>& item) {
  // An entry that was popped before is no longer in the list, so an explicit Close followed by the
  // destructor gives the references back only once.
  if (!m_listAllocStack.Remove(item)) return;
  for (const std::string& name : item->m_listAbPath) {
    if (AssetBundleInfo* info = Find(name)) {
      // Dependencies are referenced before the temporary reference is dropped. If B was bound
      // before A, which needs it, B enters the unused set for a moment and leaves it again when A
      // is handled; nothing is unloaded in between.
      RefToAllDependAb(*info);
      DecRef(*info, kFromStack);
    } else {
      BLogger::Warning("PopAbStatck faield, get asetbundle failed: {0}", Readable(name));
    }
  }
  item->Reset();
}

void AssetBundlePool::RefToAllDependAb(AssetBundleInfo& info) {
  const List<std::string>* needed = AssetBundleDepend::Instance().GetAssetDeps(info.m_assetMd5Path);
  if (!needed) return;
  for (const std::string& name : *needed) {
    Ref<AssetBundleInfo> other = m_allAssetBundle.Get(name);
    // Skips a dependency that isn't loaded; a later pop that lists this bundle can still add it.
    // The check of m_listAddRefer keeps that repetition from adding a source twice, which would be
    // reported as fatal. A reference to itself would keep the count from ever reaching zero.
    if (!other || other.Get() == &info || info.m_listAddRefer.Contains(other)) continue;
    info.m_listAddRefer.push_back(other);
    AddRef(*other, info.m_assetMd5Path);
  }
}

void AssetBundlePool::DecAllDependRef(AssetBundleInfo& info) {
  for (const Ref<AssetBundleInfo>& other : std::exchange(info.m_listAddRefer, {})) {
    // A bundle that was unloaded by force counts no references any more.
    if (other->m_assetBundle) DecRef(*other, info.m_assetMd5Path);
  }
}

void AssetBundlePool::BindAssetsToPool(AssetBundleLoadStackItem& item, Name name, const Ref<AssetBundle>& bundle,
                                       bool persist, Name debugFrom) {
  if (!bundle) return BLogger::Warning("BindAssetsToPool failed. AssetBundle is null, abPath: {0}", name);
  AssetBundleInfo* info = Find(name);
  if (info) {
    BLogger::Assert(info->m_assetBundle == bundle);
  } else {
    auto made = MakeRef<AssetBundleInfo>(name, bundle, debugFrom);
    info = made.Get();
    m_allAssetBundle[name] = made;
    // Needs the entry in m_allAssetBundle made just above, because BindAbToStack looks the bundle
    // up by name.
    BindAbToStack(item, name);
    if (AssetBundleDepend::Instance().IsNeverExpireAb(name)) {
      AddRef(*info, kFromNeverExpire);
      m_neverExpireAssetBundleList.push_back(name);
    }
  }
  info->Refresh();
  // Persistence is only ever switched on here. Binding a loaded bundle again can still make it
  // persistent, but never takes that away.
  if (!info->m_persist && (persist || IsNeedPersistAb(name))) {
    info->m_persist = true;
    m_persitAssetBundle.insert(name);
  }
}

bool AssetBundlePool::IsAssetBundleDependLoad(Name name) const {
  AssetBundleInfo* info = Find(name);
  return info && info->m_persitAndLoadAllDep;
}

void AssetBundlePool::MarkAssetBundleDependLoad(Name name) {
  AssetBundleInfo* info = Find(name);
  // A bundle that is persistent merely through the persist argument gets no mark, so later loads
  // walk its dependencies again.
  if (info && IsNeedPersistAb(name)) info->m_persitAndLoadAllDep = true;
}

void AssetBundlePool::RegPersistAssetBundlePath(const List<std::string>& names) {
  for (const std::string& name : names) {
    for (const std::string& needed : AssetBundleDepend::Instance().GetAssetAllDeps(name)) {
      if (!m_mapNeedPersistPath.Contains(needed)) m_mapNeedPersistPath.push_back(needed);
    }
  }
}

bool AssetBundlePool::IsNeedPersistAb(Name name) const {
  if (name == AssetBundleUtil::GetShaderBundlePath()) return true;
  // Compares beginnings, not whole names: a registered "ab/12" also covers "ab/123".
  return std::any_of(m_mapNeedPersistPath.begin(), m_mapNeedPersistPath.end(),
                     [&](const std::string& beginning) { return name.starts_with(beginning); });
}

void AssetBundlePool::FreeAssetBundle(Ref<AssetBundleInfo> info) {
  // A null bundle means that this info was freed already, so a second call does nothing.
  if (!info->m_assetBundle) return;
  // Has to run while the info still lists its dependencies. It may add their names to
  // m_unusedRefAbSet, so a caller must not be iterating over that set.
  DecAllDependRef(*info);
  Ptr<IWebRequestABHandle> handler = AssetBundleLoader::Instance()->CustomHandler();
  Ref<AssetBundle> bundle = std::exchange(info->m_assetBundle, nullptr);
  handler ? handler->UnloadAssetBundle(bundle, false) : bundle->Unload();
  m_persitAssetBundle.erase(info->m_assetMd5Path);
  m_allAssetBundle.Remove(info->m_assetMd5Path);
  m_unusedRefAbSet.erase(info->m_assetMd5Path);
}

void AssetBundlePool::ForgetNeverExpire() {
  for (const std::string& name : std::exchange(m_neverExpireAssetBundleList, {})) {
    AssetBundleInfo* info = Find(name);
    // After a forced unload and a new load, a name stands in the list twice but has one reference.
    // The check lets the second pass over it go by without a report.
    if (info && info->ReferedBy().Contains(kFromNeverExpire)) DecRef(*info, kFromNeverExpire);
  }
}

void AssetBundlePool::UnloadAllUnused(bool needClearNeverExpireAb) {
  BTickWatcher watch;
  if (needClearNeverExpireAb) ForgetNeverExpire();
  int32_t freed = 0;
  // Freeing a bundle may leave bundles unused on which it depended, so this goes on until there are none.
  while (!m_unusedRefAbSet.empty()) {
    List<Ref<AssetBundleInfo>> unused;
    // Taking the set out first leaves an empty one to collect what this round makes unused. If A
    // needs B, B needs C, and only A is unused, three rounds free A, B and C in turn.
    for (const std::string& name : std::exchange(m_unusedRefAbSet, {})) {
      Ref<AssetBundleInfo> info = m_allAssetBundle.Get(name);
      if (!info) continue;
      if (IsUnusedAb(*info)) {
        unused.push_back(info);
      } else {
        BLogger::Warning("ab is used, maybe bug: {0}", Readable(name));
      }
    }
    for (const Ref<AssetBundleInfo>& info : unused) FreeAssetBundle(info);
    freed += unused.Count();
  }
  BLogger::Info("------------unloadunused pool used time: {0}, abCount[{1}]--------------", watch.ElapseTime(),
                freed);
}

void AssetBundlePool::UnloadBinAssetBundle(Name name) {
  if (!Find(name)) return;
  m_waitUnloadAbList.push_back(name);
  // One frame number serves all waiting names, so each call moves it forward for the earlier ones
  // too.
  m_unloadWaitLastFrame = Clock::FrameCount();
}

void AssetBundlePool::ForceUnloadBinAssetBundle(Name name) {
  if (Ref<AssetBundleInfo> info = m_allAssetBundle.Get(name)) FreeAssetBundle(info);
}

void AssetBundlePool::ForceUnloadAll() {
  ForgetNeverExpire();
  // Collected first, because FreeAssetBundle removes entries from the dictionary that the loop
  // walks. The shader bundle stays loaded.
  List<Ref<AssetBundleInfo>> all;
  for (const auto& [name, info] : m_allAssetBundle) {
    if (name != AssetBundleUtil::GetShaderBundlePath()) all.push_back(info);
  }
  for (const Ref<AssetBundleInfo>& info : all) FreeAssetBundle(info);
}

void AssetBundlePool::PushAssetBundlePreloadTask(const Ref<AbResDepAssetData>& task) {
  if (AssetBundleInfo* info = Find(task->m_ownAbPath)) info->PushPreloadTask(task);
}

// Must be called before FreeAssetBundle, which sets m_assetBundle to null.
void AssetBundlePool::LoadAllForUnload(const AssetBundleInfo& info) {
  for (const Ref<AbResDepAssetData>& asset : info.m_needPreloadAsset) {
    info.m_assetBundle->LoadAsset(asset->m_assetName, asset->m_assetType);
  }
}

void AssetBundlePool::MarkAssetBundleUnloadHot(Name name) {
  if (AssetBundleInfo* info = Find(name)) info->m_unloadHot = true;
}

// Hands out a reference to the member, so the next call overwrites the numbers that a caller still
// holds by reference.
const AssetBundlePoolStat& AssetBundlePool::GetStat() {
  m_stat.assetBundleCount = m_allAssetBundle.Count();
  m_stat.loadingResourceCount = AssetBundleLoader::Instance()->GetAsyncLoadingResourceCount();
  m_stat.noClearnAssetBundleCout = static_cast<int32_t>(m_persitAssetBundle.size());
  m_stat.prefabCacheCount = XResCacheMgr::Instance().GetCacheCount();
  m_stat.abLoadingStackCount = m_listAllocStack.Count();
  m_stat.abUnusedCount = static_cast<int32_t>(m_unusedRefAbSet.size());
  return m_stat;
}

List<std::string> AssetBundlePool::GetAllPersistAssetBundle() const {
  return {m_persitAssetBundle.begin(), m_persitAssetBundle.end()};
}

std::string AssetBundlePool::GetAllAssetBundleDebugInfo() const {
  std::string texts[2];  // of other bundles, and of persistent ones
  int32_t counts[2] = {0, 0};
  for (const auto& [name, info] : m_allAssetBundle) {
    // The flag serves as index: false gives 0, the other bundles, and true gives 1, the persistent
    // ones, which are printed first.
    std::string& text = texts[info->m_persist];
    ++counts[info->m_persist];
    text += Format("{0},ref count:{1},persist:{2},unused set:{3}, from:{4}\n", name, info->RefCnt(),
                   info->m_persist, m_unusedRefAbSet.contains(name), info->m_debugFrom);
    for (const std::string& source : info->ReferedBy()) text += "\t-" + source + "\n";
  }
  return texts[1] + "--------------------------persistCount:" + NumberText(counts[1]) + "\n" + texts[0] +
         "--------------------------normalCount:" + NumberText(counts[0]);
}
