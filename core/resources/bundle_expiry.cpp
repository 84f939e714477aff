// How AssetBundlePool unloads bundles over time.
#include "core/log/b_logger.h"
#include "core/resources/asset_bundle_loader.h"
#include "core/resources/asset_bundle_pool.h"
#include "engine/frame/clock.h"

namespace {
// One endless routine, begun by Start, unloads bundles in two ways: those on the waiting list once
// their frame is over, and those long unused once StartAutoExpire was called and no load runs.
// Both check again that a bundle is unused just before freeing it.
constexpr float kRestAfterStart = 10;  // seconds
}

void AssetBundlePool::Start() { StartRoutine(this, "CortCheckExpireAb", CortCheckExpireAb()); }

void AssetBundlePool::StartAutoExpire() { m_startAutoExpireTime = Clock::Time(); }

Routine AssetBundlePool::CortCheckExpireAb() {
  co_await NextFrame();
  for (;;) {
    // Bundles put on the list in this frame stay until a later one, so that more can be read from
    // them meanwhile.
    if (m_unloadWaitLastFrame >= 1 && m_unloadWaitLastFrame != Clock::FrameCount()) BatFreeWaitUnloadAb();
    if (MayExpireNow()) {
      FreeExpired();
      co_await WaitSeconds(AssetBundlePoolConfig::AutoCheckFreeAssetBundleInterval);
    } else {
      co_await NextFrame();
    }
  }
}

void AssetBundlePool::BatFreeWaitUnloadAb() {
  while (!m_waitUnloadAbList.empty()) {
    Ref<AssetBundleInfo> info = m_allAssetBundle.Get(m_waitUnloadAbList.back());
    m_waitUnloadAbList.pop_back();
    if (info && IsUnusedAb(*info)) FreeAssetBundle(info);
  }
}

bool AssetBundlePool::MayExpireNow() const {
  // A start time of 1 or less counts as not started. A start at 20 allows unloading from 30 on.
  if (m_startAutoExpireTime <= 1 || Clock::Time() < m_startAutoExpireTime + kRestAfterStart) {
    return false;
  }
  // Whether bundles may be unloaded: a running load may still need any of them.
  return !AssetBundleLoader::Instance()->IsHaveLoadingTask() && m_listAllocStack.empty();
}

void AssetBundlePool::FreeExpired() {
  // Collected first, because freeing a bundle can leave its dependencies unused and so change the
  // set.
  List<Ref<AssetBundleInfo>> expired;
  for (const std::string& name : m_unusedRefAbSet) {
    Ref<AssetBundleInfo> info = m_allAssetBundle.Get(name);
    if (!info) continue;
    if (info->RefCnt() >= 1) {
      BLogger::Warning("Assetbundle has refer num , but in unused list: {0}",
                       AssetBundleLoader::Instance()->MapMd5Name(name));
    } else if (info->CheckExpire(AssetBundlePoolConfig::AutoFreeAssetBundleExpireTime)) {
      expired.push_back(info);
    }
  }
  double end = Clock::SinceStart() + AssetBundlePoolConfig::AutoFreeMaxDurOnce;
  // One more than the setting: a value of 4 lets 5 bundles be looked at. The time limit can end
  // the pass sooner.
  int32_t most = AssetBundlePoolConfig::AutoFreeMaxFreeAssetOnce + 1;
  for (int32_t i = 0; i < expired.Count() && i < most && Clock::SinceStart() < end; ++i) {
    if (IsUnusedAb(*expired[i])) FreeAssetBundle(expired[i]);
  }
}
