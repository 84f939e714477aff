/*
 * Fetches the config text from the web or from the mini-game host and hands it to BaseConfigInfo;
 * apart from that, loads a set of texts into a cache that hands them out by name. Both loads are
 * routines, so error() tells their outcome only once they have ended, and an empty error means
 * success.
 */
#include "game/update/web_gl_prepare.h"

#include "base/text.h"
#include "core/package/base_config_info.h"
#include "core/package/mini_game_lib.h"
#include "engine/web/web.h"
#include "game/update/asset_version_mgr.h"

Routine WebGLPrepare::StartPrepare(std::string baseUrl) {
  m_error.clear();
  BaseConfigInfo::AbVersion = "1.1";  // there is no index that could say it
  BaseConfigInfo::IsAssetLua = false;
  std::string text;
  // Outside a mini game the left side decides and the host is not asked; inside one, the host
  // chooses between the web and its own text.
  if (!MiniGameLib::IsMiniGame() || MiniGameLib::Host().GetCfgTextFromStreamAsset()) {
    Ref<WebRequest> request = Web::Send({.Address = baseUrl + "/" + AssetVersionMgr::ConfigName()});
    co_await WaitFor(request);
    if (!request->Succeeded()) {
      m_error = "read config.bytes failed: " + request->Error;
      co_return;
    }
    text = utf::FromBytes(request->Bytes);
  } else {
    text = MiniGameLib::Host().GetConfigText();
  }
  std::string reason;
  if (!BaseConfigInfo::Init("", text, reason)) {
    m_error = "parse config.bytes failed: " + reason;
    co_return;
  }
  if (MiniGameLib::IsHWGame()) MiniGameLib::Host().AddIdentifiers(BaseConfigInfo::HW_identifiersURL);
}

Routine QexWebGLFileCache::StartLoad(List<std::string> files, List<std::string> canSkip) {
  auto set = MakeRef<AsyncTextFileSet>();
  co_await AsyncTextFileSet::StartLoad(set, files, canSkip);
  m_thisLoadError = set->error();
  if (!m_thisLoadError.empty()) co_return;
  for (const std::string& file : files) {
    std::string content = set->GetFileContent(file);
    // An empty text is not stored, so fetching it gives nullopt unless an earlier load left a text
    // under that name.
    if (!content.empty()) m_contentCache[file] = std::move(content);
  }
}

std::optional<std::string> QexWebGLFileCache::FetchFileContent(const std::string& fileName) {
  const std::string* found = m_contentCache.Find(fileName);
  if (!found) return std::nullopt;
  // Copied before Remove, which ends the life of the text that the pointer refers to.
  std::string content = *found;
  m_contentCache.Remove(fileName);
  return content;
}
