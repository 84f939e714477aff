// One loaded bundle, and who needs it. A reference is named by its source: a bundle that depends on this one, or a
// purpose such as "__from_stack". Purposes begin with "_" and may come several times.
#pragma once

#include <string>

#include "base/list.h"
#include "core/assets/asset_bundle.h"

// An asset to load before its bundle is unloaded.
struct AbResDepAssetData : RefCounted {
  std::string m_assetName;
  std::string m_ownAbPath;
  AssetType m_assetType = IsAsset<Asset>;
};

class AssetBundleInfo : public RefCounted {
 public:
  AssetBundleInfo(std::string name, Ref<AssetBundle> bundle, std::string debugFrom)
      : m_assetMd5Path(std::move(name)), m_assetBundle(std::move(bundle)), m_debugFrom(std::move(debugFrom)) {}

  std::string m_assetMd5Path;
  Ref<AssetBundle> m_assetBundle;  // none once freed
  bool m_persist = false;          // never unused, never expired
  bool m_unloadHot = false;
  List<Ref<AssetBundleInfo>> m_listAddRefer;  // the bundles on which this one holds a reference
  float m_refreshTime = 0;                    // game time of the last use
  bool m_persitAndLoadAllDep = false;         // loads need not look at what it depends on
  List<Ref<AbResDepAssetData>> m_needPreloadAsset;
  std::string m_debugFrom;  // who caused the load

  int32_t RefCnt() const { return m_referedBy.Count(); }
  const List<std::string>& ReferedBy() const { return m_referedBy; }
  // Unbalanced calls change nothing and are reported.
  void AddRef(const std::string& source);
  void DecRef(const std::string& source);
  void Refresh();
  bool CheckExpire(float expireTime) const;
  void PushPreloadTask(const Ref<AbResDepAssetData>& assetData);

 private:
  List<std::string> m_referedBy;
};
