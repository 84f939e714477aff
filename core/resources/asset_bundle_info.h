// A loaded bundle, and who needs it. Each reference has the name of its source: a bundle that depends on this one,
// or a purpose such as "__from_stack". Purposes begin with "_", and may hold several references.
#pragma once

#include <string>

#include "base/list.h"
#include "core/assets/asset_bundle.h"

// An asset that has to be loaded before its bundle is unloaded.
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
  Ref<AssetBundle> m_assetBundle;  // null once the bundle is unloaded
  bool m_persist = false;          // never unloaded for lack of use
  bool m_unloadHot = false;
  List<Ref<AssetBundleInfo>> m_listAddRefer;  // the bundles on which this one holds a reference
  double m_refreshTime = 0;                   // game time of the last use
  bool m_persitAndLoadAllDep = false;         // loading needn't look at the bundles on which this one depends
  List<Ref<AbResDepAssetData>> m_needPreloadAsset;
  std::string m_debugFrom;  // names who has caused the load, for the log

  int32_t RefCnt() const { return m_referedBy.Count(); }
  const List<std::string>& ReferedBy() const { return m_referedBy; }
  // A call without its counterpart changes nothing, and is reported.
  void AddRef(const std::string& source);
  void DecRef(const std::string& source);
  void Refresh();
  bool CheckExpire(float expireTime) const;
  void PushPreloadTask(const Ref<AbResDepAssetData>& assetData);

 private:
  List<std::string> m_referedBy;
};
