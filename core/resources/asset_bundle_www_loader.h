// Turns the name of a bundle into a loaded bundle, or into a load that is under way: from the bundle file system,
// and in web builds from the web. Enciphered bundles are deciphered on either way.
#pragma once

#include <string>

#include "core/assets/asset_bundle.h"
#include "engine/web/web.h"

// A load that is under way. Dropping it ends it.
class AssetBundleAsyncLoadRequest : public RefCounted {
 public:
  virtual bool isDone() = 0;
  virtual std::string error() const = 0;
  // None when it failed.
  virtual Ref<AssetBundle> assetBundle() = 0;
};

// A host's own way to download bundles.
class IWebRequestABHandle {
 public:
  virtual ~IWebRequestABHandle() = default;
  virtual Ref<WebRequest> GetZundaWebRequest(const std::string& url) = 0;
  virtual void UnloadAssetBundle(Ref<AssetBundle> bundle, bool unloadAllLoadedObjects) = 0;
  virtual Ref<AssetBundle> GetReqAssetBundle(Ref<WebRequest> request) = 0;
  virtual std::string_view Name() const = 0;  // for the log
};

struct AssetBundleWWWLoader {
  // None when no driver has the file. `wwwUrl` receives where it lies.
  static Ref<AssetBundleAsyncLoadRequest> StartAsyncLoad(const std::string& abPath, std::string& wwwUrl);
  static Ref<AssetBundle> StartSyncLoad(const std::string& abPath);
  static std::string LocationOf(const std::string& abPath);
};
