#include "game/update/asset_updater.h"

#include "base/text.h"
#include "core/json/vq_json.h"
#include "core/log/b_logger.h"
#include "core/service/vq_platform.h"
#include "core/service/vq_small_package.h"
#include "engine/web/web.h"
#include "game/update/asset_version_mgr.h"
#include "game/update/startup_text.h"
#include "game/update/startup_ui.h"

using Texts = StartupTextConfigMgr;
using TextId = StartupTextDefine;

namespace {
// A version that the player accepted in a small package is asked for again.
std::string CheckUrl(bool repairClient, bool& isGray) {
  std::string version;
  std::string assetUrl;
  isGray = VqPlatform::IsSmallPkg() && VqSmallPackage::GetSmallPkgGrayInfo(version, assetUrl) &&
           !version.empty() && !assetUrl.empty();
  if (!isGray) return VqPlatform::GetCheckVersionUrl(repairClient);
  BLogger::Warning("version check. isSmallPkgGray. version:{0}. assetUrl:{1}", version, Web::ForLog(assetUrl));
  return VqPlatform::GetCheckVersionUrl(version, repairClient);
}
}  // namespace

Routine AssetUpdater::CheckUpdate(bool repairClient, StartupUI& startUI) {
  constexpr float kTimeout = 15;
  m_svrVerInfo = nullptr;
  bool isGray = false;
  WebCall call{.Address = CheckUrl(repairClient, isGray), .Timeout = kTimeout};
  BLogger::Warning("version check:{0}.", Web::ForLog(call.Address));
  Ref<WebRequest> request = Web::Send(call);
  co_await WaitFor(request);
  if (!request->Succeeded()) {
    BLogger::Warning("url reueqest : {0} ,Error ：{1}", Web::ForLog(call.Address), request->Error);
    AssetVersionMgr::Instance().SetError(
        Texts::GetText(TextId::ID_STARTUP_CHECK_UPDATE_WWW_ERROR, request->Error));
    co_return;
  }
  startUI.ShowText(Texts::GetText(TextId::ID_STARTUP_GAME_ETNERING));
  ReadAnswer(utf::FromBytes(request->Bytes), isGray);
}

void AssetUpdater::ReadAnswer(const std::string& text, bool isGray) {
  Ref<VqJsonData> json = VqJson::Deserialize(text);
  if (!json || !json->m_dictData || json->m_dictData->Empty()) {
    return AssetVersionMgr::Instance().SetError(Texts::GetText(TextId::ID_STARTUP_CHECK_UPDATE_JSON_ERROR, 1));
  }
  m_svrVerInfo = AssetVerInfo::Parse(*json);
  bool isRefused = isGray && m_svrVerInfo->m_updateType == AssetUpdateType::UPDATE_ERROR;
  if (isRefused) VqSmallPackage::RemoveSmallPkgGrayInfo();
}
