/*
 * Counts references by listing their sources, so that each one given back is matched by name, and
 * measures the time since the last use against the game clock.
 */
#include "core/resources/asset_bundle_info.h"

#include "core/log/b_logger.h"
#include "engine/frame/clock.h"

void AssetBundleInfo::AddRef(const std::string& source) {
  if (!source.starts_with('_') && m_referedBy.Contains(source)) {
    BLogger::ReportFatal("repeat assetbundle depend refer count, ab:{0},refer by {1}", m_assetMd5Path, source);
    return;
  }
  m_referedBy.push_back(source);
}

void AssetBundleInfo::DecRef(const std::string& source) {
  if (m_referedBy.Remove(source)) return;
  BLogger::ReportFatal("DecRef failed, AbPath: {0}, refer by {1} not exist", m_assetMd5Path, source);
}

void AssetBundleInfo::Refresh() { m_refreshTime = Clock::Time(); }

// With a last use at 100 and an expireTime of 20, the answer is still false at 120 and turns true
// just after.
bool AssetBundleInfo::CheckExpire(float expireTime) const { return m_refreshTime + expireTime < Clock::Time(); }

void AssetBundleInfo::PushPreloadTask(const Ref<AbResDepAssetData>& assetData) {
  if (!m_persist && !m_needPreloadAsset.Contains(assetData)) m_needPreloadAsset.push_back(assetData);
}
