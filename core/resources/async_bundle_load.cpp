// How AssetBundleLoader loads bundles over several frames.
#include "base/console.h"
#include "core/bundle/asset_bundle_depend.h"
#include "core/bundle/asset_bundle_util.h"
#include "core/log/b_logger.h"
#include "core/resources/asset_bundle_loader.h"
#include "core/resources/asset_bundle_pool.h"
#include "core/settings/game_core_config.h"
#include "engine/frame/clock.h"

// Brings a bundle and its dependencies into the pool by polling a queue of nodes once a frame
// until it is empty. A node starts a request, waits for it, and hands the bundle to the pool or
// gives up. Loads share m_masterLoadingNode: the first node for a path does the work and later
// ones follow it, or take over when its load is stopped. In web builds a failed request is
// repeated, after which the player may be asked through AssetBunderLoaderFailOper, whose status
// changes are stamped with the time here.
void AssetBunderLoaderFailOper::Enter(AssetBundleFailOperStatus status) {
  m_stauts = status;
  m_statusTime = Clock::SinceStart();
}

// After a finished load the queue is empty. When a load is stopped, the rest is marked as
// abandoned, which lets followers tell this from a master that finished or failed.
LoadingQueue::~LoadingQueue() {
  for (const Ref<AsyncLoadNode>& node : Nodes) {
    node->m_abandoned = true;
    if (m_loader) m_loader->FreeLoadingNode(node);
  }
}

Handle<Task> AssetBundleLoader::StartLoadAssetBundleAsync(Text abPath, Progress progress,
                                                          BundleLoaded loadedAction, Text debugFrom,
                                                          bool loadAsFast) {
  return StartRoutine(this, "LoadAssetBundleAsync",
                      LoadAssetBundleAsync(abPath, std::move(progress), std::move(loadedAction), kFrameBudget,
                                           debugFrom, loadAsFast));
}

// The callback comes even when bundles failed, then with whatever the pool holds for abPath,
// possibly null. If nothing has to be loaded, the loop is skipped, so progress isn't called and
// total is never a divisor of zero.
Routine AssetBundleLoader::LoadAssetBundleAsync(std::string abPath, Progress progress, BundleLoaded loadedAction,
                                                float intervalDur, std::string debugFrom, bool loadAsFast) {
  OpenAbStack stack;
  LoadingQueue queue(*this);
  std::unordered_set<std::string> seen;
  CollectBundles(stack, abPath, debugFrom.empty() ? abPath : abPath + ":" + debugFrom, seen, queue.Nodes);
  auto total = static_cast<float>(queue.Nodes.Count());
  QueueRules rules;
  if (!loadAsFast) rules.MaxInterval = intervalDur;
  while (!queue.Nodes.empty()) {
    CheckLoadingQueue(stack, queue.Nodes, rules);
    // With 4 bundles at the start and 1 left this gives 0.75. Failed bundles leave the queue too
    // and count as progress.
    progress((total - static_cast<float>(queue.Nodes.Count())) / total);
    if (!queue.Nodes.empty()) co_await NextFrame();
  }
  stack.Close();
  loadedAction(abPath, GetAssetBundle(abPath));
}

// Nothing else queues abPath itself, so the dependency list has to contain it. `seen` keeps a
// bundle that is needed by several others from being queued twice.
void AssetBundleLoader::CollectBundles(OpenAbStack& stack, Text abPath, Text debugFrom,
                                       std::unordered_set<std::string>& seen, Nodes& queue) {
  AssetBundlePool& pool = *AssetBundlePool::Instance();
  for (const std::string& name : AssetBundleDepend::Instance().GetAssetAllDeps(abPath)) {
    if (!seen.insert(name).second) continue;
    if (pool.Contains(name)) {
      // Bundles that are already there are bound to this load's stack at once and don't count in
      // its progress.
      pool.BindAbToStack(*stack, name);
      continue;
    }
    queue.push_back(AllocLoadingNode(name));
    queue.back()->m_debugFrom = debugFrom;
  }
}

void AssetBundleLoader::CheckLoadingQueue(OpenAbStack& stack, Nodes& queue, const QueueRules& rules) {
  constexpr float kNoLimit = 0.001f;
  double start = Clock::SinceStart();
  // A finished node gives up its slot without raising i, so MaxCount limits the unfinished nodes
  // that are looked at. With a MaxCount of 2, the third waits until one of the first two is done.
  // Below 1 there is no limit.
  for (int32_t i = 0; i < queue.Count() && (rules.MaxCount < 1 || i < rules.MaxCount);) {
    // The time is checked between nodes, so one slow node can overrun the interval. An interval of
    // 0.001 or less means no limit.
    if (rules.MaxInterval > kNoLimit && Clock::SinceStart() > start + rules.MaxInterval) return;
    if (CheckLoadNode(stack, queue[i], rules) == NodeResult::NotYet) {
      ++i;
      continue;
    }
    // The node is freed while the slot still holds it. Then the last node fills the gap and is
    // checked next: [A, B, C] becomes [C, B] when A is done. Order in the queue therefore means
    // nothing.
    FreeLoadingNode(queue[i]);
    queue[i] = queue.back();
    queue.pop_back();
  }
}

AssetBundleLoader::NodeResult AssetBundleLoader::CheckLoadNode(OpenAbStack& stack, const Ref<AsyncLoadNode>& held,
                                                               const QueueRules& rules) {
  AsyncLoadNode& node = *held;
  AssetBundlePool& pool = *AssetBundlePool::Instance();
  // Comes first because another load may have brought the bundle, whatever state this node is in.
  // It is also how followers learn of success.
  if (pool.Contains(node.m_abPath)) {
    pool.BindAbToStack(*stack, node.m_abPath);
    return NodeResult::Done;
  }
  if (node.m_masterNode) return CheckFollower(node);
  switch (node.m_state) {
    case AsyncLoadNodeState::StateInit: return StartNode(node);
    case AsyncLoadNodeState::StateAsyncLoad: break;
    case AsyncLoadNodeState::StateWaitConfirmRetry: return NodeResult::NotYet;
    // A confirmed retry begins anew, with the full number of automatic retries, when the node is
    // next checked.
    case AsyncLoadNodeState::StateConfirmRetry:
      node.m_state = AsyncLoadNodeState::StateInit;
      node.m_retryCount = 0;
      return NodeResult::NotYet;
    case AsyncLoadNodeState::StateCancelRetry:
    case AsyncLoadNodeState::StateDestroy: return NodeResult::Failed;
  }
  if (!node.m_createRequest->isDone()) return NodeResult::NotYet;
  Ref<AssetBundle> bundle = node.m_createRequest->assetBundle();
  if (!bundle) return GameCoreConfig::RunWebGLMode() ? RetryNode(node, rules) : NodeResult::Failed;
  // The pool must have the bundle before Done is returned, since the caller then disposes of the
  // node and drops its request.
  pool.BindAssetsToPool(*stack, node.m_abPath, bundle, node.m_persist, node.m_debugFrom);
  if (AssetBundleUtil::traceAssetBundleDebug) {
    BLogger::Info("Async Create AssetBundle: {0}, From:{1}, used time: {2}, url:{3}", MapMd5Name(node.m_abPath),
                  MapMd5Name(node.m_debugFrom), static_cast<float>(Clock::SinceStart() - node.m_startTime),
                  node.m_wwwUrl);
  }
  return NodeResult::Done;
}

// Called after the pool was searched in vain. A master that is finished but not abandoned has
// therefore failed, and Done ends the follower without another try.
AssetBundleLoader::NodeResult AssetBundleLoader::CheckFollower(AsyncLoadNode& node) {
  if (!node.m_masterNode->IsDestory()) return NodeResult::NotYet;
  if (!node.m_masterNode->m_abandoned) return NodeResult::Done;
  // The load that read this bundle was stopped: the first load that waits for the bundle reads it now.
  Ref<AsyncLoadNode>& master = m_masterLoadingNode[node.m_abPath];
  // Assigned before the entry is filled, or the node would follow itself. If B and C waited for a
  // stopped A, B finds no entry, loses its master and becomes the new one; C then finds B.
  node.m_masterNode = master;
  if (!master) master = Ref<AsyncLoadNode>(&node);
  return NodeResult::NotYet;
}

AssetBundleLoader::NodeResult AssetBundleLoader::StartNode(AsyncLoadNode& node) {
  node.m_startTime = Clock::SinceStart();
  // The earlier request is kept until the new one has begun.
  Ref<AssetBundleAsyncLoadRequest> request = AssetBundleWWWLoader::StartAsyncLoad(node.m_abPath, node.m_wwwUrl);
  if (!request) {
    BLogger::ReportFatal("m_wwwLoader.StartAsyncLoad failed: {0}, from:{1}, url: {2}", MapMd5Name(node.m_abPath),
                         MapMd5Name(node.m_debugFrom), node.m_wwwUrl);
    return NodeResult::Failed;
  }
  node.m_createRequest = request;
  node.m_state = AsyncLoadNodeState::StateAsyncLoad;
  return NodeResult::NotYet;
}

AssetBundleLoader::NodeResult AssetBundleLoader::RetryNode(AsyncLoadNode& node, const QueueRules& rules) {
  std::string name = MapMd5Name(node.m_abPath);
  std::string from = MapMd5Name(node.m_debugFrom);
  // Read before StartNode replaces the request that holds it.
  std::string error = node.m_createRequest->error();
  // With a retry count of 3 a bundle is tried 4 times in all, the first attempt included.
  if (node.m_retryCount < GameCoreConfig::WebGLAssetBundleRetryCount) {
    ++node.m_retryCount;
    if (StartNode(node) == NodeResult::Failed) return NodeResult::Failed;
    BLogger::ReportFatal("retry load assetbundle: {0}, from:{1}, url: {2}, retry count:{3}, last error:{4}", name,
                         from, node.m_wwwUrl, node.m_retryCount, error);
    return NodeResult::NotYet;
  }
  if (!rules.OnFailOper || !rules.OnLoadFailed) {
    BLogger::ReportFatal("Async Load assetbundle failed, cancel load: {0}, from:{1}, url: {2}, error: {3}", name,
                         from, node.m_wwwUrl, error);
    return NodeResult::Failed;
  }
  node.m_state = AsyncLoadNodeState::StateWaitConfirmRetry;
  // The player is asked one question at a time: bundles that fail meanwhile wait for the same answer.
  if (rules.OnFailOper->Status() == AssetBundleFailOperStatus::StatuInit) {
    // Set before the callback, because ConfirmRetry ignores an answer given in any other status,
    // and the callback may answer at once.
    rules.OnFailOper->SetStatus(AssetBundleFailOperStatus::StatuWaitConfirm);
    rules.OnLoadFailed(rules.OnFailOper, node.m_abPath);
  }
  BLogger::ReportFatal("Load assetbundle failed, wait ui confirm: {0}, from:{1}, url: {2}, error: {3}", name, from,
                       node.m_wwwUrl, error);
  return NodeResult::NotYet;
}

Ref<AsyncLoadNode> AssetBundleLoader::AllocLoadingNode(Text abPath) {
  Ref<AsyncLoadNode>& master = m_masterLoadingNode[abPath];
  if (master) return MakeRef<AsyncLoadNode>(master);
  return master = MakeRef<AsyncLoadNode>(abPath);
}

// A follower must not touch the map: the entry belongs to its master, which may still be loading.
// Followers keep their own reference to the master and see its destroyed state through it.
void AssetBundleLoader::FreeLoadingNode(const Ref<AsyncLoadNode>& node) {
  if (node->m_masterNode) return;
  m_masterLoadingNode.erase(node->m_abPath);
  node->Dispose();
}
