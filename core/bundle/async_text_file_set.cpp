/*
 * Fills a set with the texts of the listed files, in list order. Outside web mode the files are
 * read at once; in web mode the routine asks the file system for each address and waits for one
 * download before it starts the next. A failure in web mode ends the load with its reason in the
 * set, while texts stored before it stay.
 */
#include "core/bundle/async_text_file_set.h"

#include "base/text.h"
#include "core/bundle/asset_bundle_file_mgr.h"
#include "core/settings/game_core_config.h"
#include "engine/web/web.h"

namespace {
// Cancels its request when the load is stopped before the answer has come.
struct Download {
  Ref<WebRequest> Request;
  explicit Download(const std::string& address) : Request(Web::Send({.Address = address})) {}
  ~Download() { Request->Cancel(); }
};
}  // namespace

Routine AsyncTextFileSet::StartLoad(Ref<AsyncTextFileSet> set, List<std::string> fileList,
                                    List<std::string> canIgnorFile) {
  set->m_loadError.clear();
  for (const std::string& fileName : fileList) {
    if (!GameCoreConfig::RunWebGLMode()) {
      // ReadEncTextFile drops the reason of a failed read, so m_loadError stays empty here.
      set->m_allFileData[fileName] = ReadEncTextFile(fileName);
      continue;
    }
    VfsSystem* files = AssetBundleFileMgr::Instance().GetVfsSystem();
    Hash128 ignored;
    std::string address = files ? files->GetWWWPath(fileName, ignored) : "";
    if (address.empty()) {
      // This excuses only a file without an address: a download that fails ends the load for any
      // file.
      if (canIgnorFile.Contains(fileName)) continue;
      set->m_loadError = "GetWWWPath failed";
      co_return;
    }
    Download download(address);
    co_await WaitFor(download.Request);
    if (!download.Request->Succeeded()) {
      set->m_loadError = download.Request->Error;
      co_return;
    }
    set->m_allFileData[fileName] = utf::FromBytes(download.Request->Bytes);
  }
}

std::string AsyncTextFileSet::GetFileContent(const std::string& filePath) const {
  auto found = m_allFileData.find(filePath);
  return found == m_allFileData.end() ? "" : found->second;
}

std::string AsyncTextFileSet::ReadEncTextFile(const std::string& fileName) {
  std::string ignored;
  return utf::FromBytes(AssetBundleFileMgr::Instance().ReadNormalFile(fileName, ignored));
}
