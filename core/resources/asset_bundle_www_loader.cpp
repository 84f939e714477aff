/*
 * Turns the name of a bundle into an opened bundle, from local files or from a download. Both ways
 * first ask the file system for a location, and an empty one means that the bundle can't be
 * loaded. A synchronous load reads, deciphers and opens the file in one go. An asynchronous one
 * returns a request that the caller polls with isDone and then asks for its error and its bundle;
 * web mode downloads, other modes read the file during a poll.
 */
#include "core/resources/asset_bundle_www_loader.h"

#include "base/console.h"
#include "core/bundle/asset_bundle_enc_mgr.h"
#include "core/bundle/asset_bundle_file_mgr.h"
#include "core/bundle/asset_bundle_util.h"
#include "core/log/b_logger.h"
#include "core/resources/asset_bundle_loader.h"
#include "core/settings/game_core_config.h"
#include "engine/frame/clock.h"

namespace {
std::string Deciphered(const std::string& abPath, std::string bytes) {
  bool isSecret = AssetBundleEncMgr::Instance().IsAbFileEncrypt(AssetBundleUtil::GetAssetBundleFileName(abPath));
  // Empty bytes, as from a file that couldn't be read, are passed on without deciphering.
  if (isSecret && !bytes.empty()) AssetBundleUtil::DecodeAb(bytes);
  return bytes;
}

std::string ReadBytes(const std::string& abPath) {
  std::string ignored;
  std::string fileName = AssetBundleUtil::GetAssetBundleFileName(abPath);
  return Deciphered(abPath, AssetBundleFileMgr::Instance().ReadNormalFile(fileName, ignored));
}

// The bytes of the bundle that came with the game, after a damaged download was put aside. Empty without a
// download.
std::string ReadPackaged(const std::string& abPath) {
  bool isAside = AssetBundleFileMgr::Instance().PutAside(AssetBundleUtil::GetAssetBundleFileName(abPath));
  return isAside ? ReadBytes(abPath) : "";
}

Ref<AssetBundle> ReadBundle(const std::string& abPath) {
  Ref<AssetBundle> bundle;
  // If reading or opening throws, the assignment doesn't happen and the result stays null, which
  // callers treat as a failed load.
  Guarded("bundle " + abPath, [&] { bundle = AssetBundle::Open(abPath, ReadBytes(abPath), &ReadPackaged); });
  return bundle;
}

// Gives Open no second source, unlike ReadBundle: the bytes come from the network, so there is no
// local download to put aside.
Ref<AssetBundle> OpenFetched(const std::string& abPath, std::string bytes) {
  Ref<AssetBundle> bundle;
  Guarded("bundle " + abPath, [&] { bundle = AssetBundle::Open(abPath, Deciphered(abPath, std::move(bytes))); });
  return bundle;
}

// Reads the file only in the next frame, so that loads that begin in the same frame don't all read in it.
class AssetBundleAsyncLoadFsRequest : public AssetBundleAsyncLoadRequest {
 public:
  explicit AssetBundleAsyncLoadFsRequest(const std::string& abPath) : m_abPath(abPath) {}

  bool isDone() override {
    // The whole read happens inside this poll. A request made in frame 100 answers false
    // throughout that frame; the first poll in a later frame reads the file and answers true.
    // Setting m_done first means that a failed read isn't repeated.
    if (!m_done && Clock::FrameCount() != m_startFrame) {
      m_done = true;
      m_bundle = ReadBundle(m_abPath);
    }
    return m_done;
  }
  // Before the read there is no bundle either, so this text says something only once isDone is
  // true.
  std::string error() const override { return m_bundle ? "" : "load assetbundle erorr"; }
  Ref<AssetBundle> assetBundle() override { return m_bundle; }

 private:
  std::string m_abPath;
  int32_t m_startFrame = Clock::FrameCount();
  bool m_done = false;
  Ref<AssetBundle> m_bundle;
};

class AssetBundleAsyncLoadWebGLRequest : public AssetBundleAsyncLoadRequest {
 public:
  AssetBundleAsyncLoadWebGLRequest(const std::string& abPath, Ref<WebRequest> request, bool isCustom)
      : m_abPath(abPath), m_request(std::move(request)), m_isCustom(isCustom) {}
  // Dropping the request, as when a load is stopped, cancels the download with it.
  ~AssetBundleAsyncLoadWebGLRequest() override { m_request->Cancel(); }

  bool isDone() override { return m_request->IsDone(); }
  std::string error() const override { return m_request->Error; }
  Ref<AssetBundle> assetBundle() override {
    if (!m_request->Succeeded()) return nullptr;
    // The handler is fetched anew here, so the one that made the request has to stay set until its
    // bundle is taken.
    if (m_isCustom) return AssetBundleLoader::Instance()->CustomHandler()->GetReqAssetBundle(m_request);
    // Moves the bytes out of the request, so the bundle can be taken only once.
    return OpenFetched(m_abPath, std::move(m_request->Bytes));
  }

 private:
  std::string m_abPath;
  Ref<WebRequest> m_request;
  bool m_isCustom;
};

Ref<AssetBundleAsyncLoadRequest> StartDownload(const std::string& abPath, const std::string& url) {
  Ptr<IWebRequestABHandle> handler = AssetBundleLoader::Instance()->CustomHandler();
  bool isCustom = handler && !GameCoreConfig::RunInstant();
  auto timeout = static_cast<float>(GameCoreConfig::WebGLAssetBundleLoadTimeout);
  // The configured timeout applies only to the built-in request; a custom handler gets just the
  // address.
  Ref<WebRequest> request =
      isCustom ? handler->GetZundaWebRequest(url) : Web::Send({.Address = url, .Timeout = timeout});
  return MakeRef<AssetBundleAsyncLoadWebGLRequest>(abPath, request, isCustom);
}
}  // namespace

std::string AssetBundleWWWLoader::LocationOf(const std::string& abPath) {
  VfsSystem* files = AssetBundleFileMgr::Instance().GetVfsSystem();
  Hash128 ignored;
  // Also empty while no file system is open.
  return files ? files->GetWWWPath(AssetBundleUtil::GetAssetBundleFileName(abPath), ignored) : "";
}

Ref<AssetBundleAsyncLoadRequest> AssetBundleWWWLoader::StartAsyncLoad(const std::string& abPath,
                                                                      std::string& wwwUrl) {
  wwwUrl = LocationOf(abPath);
  if (wwwUrl.empty()) return nullptr;
  if (GameCoreConfig::RunWebGLMode()) return StartDownload(abPath, wwwUrl);
  // The location served only as a check here; the request reads by bundle name.
  return MakeRef<AssetBundleAsyncLoadFsRequest>(abPath);
}

Ref<AssetBundle> AssetBundleWWWLoader::StartSyncLoad(const std::string& abPath) {
  if (GameCoreConfig::RunWebGLMode()) {
    BLogger::Fatal("WEBGL not support sync load: {0}", abPath);
    return nullptr;
  }
  std::string location = LocationOf(abPath);
  if (AssetBundleUtil::traceAssetBundleDebug) {
    if (location.empty()) BLogger::Info("invalid ab www path: {0}", abPath);
    if (!location.empty()) BLogger::Info("StartSyncLoad ab www path: {0},{1}", abPath, location);
  }
  return location.empty() ? nullptr : ReadBundle(abPath);
}
