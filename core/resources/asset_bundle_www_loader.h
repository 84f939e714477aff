// Loads a bundle by its name, at once or over several frames: from the bundle file system, in web builds from the
// web. Enciphered bundles are deciphered.
#pragma once

#include <string>

#include "core/assets/asset_bundle.h"
#include "engine/web/web.h"

// A load that is under way. Dropping the last reference ends it.
class AssetBundleAsyncLoadRequest : public RefCounted {
 public:
  virtual bool isDone() = 0;
  virtual std::string error() const = 0;
  // Null when the load has failed.
  virtual Ref<AssetBundle> assetBundle() = 0;
};

// For host apps with a way of their own to download bundles.
class IWebRequestABHandle {
 public:
  virtual ~IWebRequestABHandle() = default;
  virtual Ref<WebRequest> GetZundaWebRequest(const std::string& url) = 0;
  virtual void UnloadAssetBundle(Ref<AssetBundle> bundle, bool unloadAllLoadedObjects) = 0;
  virtual Ref<AssetBundle> GetReqAssetBundle(Ref<WebRequest> request) = 0;
  virtual std::string_view Name() const = 0;  // for the log
};

struct AssetBundleWWWLoader {
  // Null when the file system doesn't have the file. `wwwUrl` is set to where the file lies.
  static Ref<AssetBundleAsyncLoadRequest> StartAsyncLoad(const std::string& abPath, std::string& wwwUrl);
  static Ref<AssetBundle> StartSyncLoad(const std::string& abPath);
  static std::string LocationOf(const std::string& abPath);
};
