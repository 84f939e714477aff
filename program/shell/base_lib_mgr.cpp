#include "program/shell/base_lib_mgr.h"

#include "client/android/java_bridge.h"
#include "client/android/qex_native_mgr.h"
#include "client/startup/zadoz_startup.h"
#include "client/voice/youme_im_imp.h"
#include "core/file/vq_file_util.h"
#include "core/json/vq_json.h"
#include "core/log/b_logger.h"
#include "core/log/zunda_log_handler.h"
#include "core/package/developer.h"
#include "core/package/vq_qex_lib.h"
#include "core/resources/resources_imp.h"
#include "core/service/vq_ads_and_share.h"
#include "core/service/vq_platform.h"
#include "engine/platform/desktop_platform.h"
#include "game/net/game_client_factory.h"
#include "game/save/file_key_store.h"
#include "game/save/log_switch.h"
#include "game/update/small_package_imp.h"
#include "net/http/http_connection.h"
#include "net/report/crash_report.h"
#include "net/report/event_log_report.h"

namespace {
// A desktop computer. There is no distribution channel and no SDK.
class PcPlatform : public IPlatform {
  void Quit() override { Platform::Get().Quit(); }
  bool IsPcOrEditorPlatform() override { return true; }
  bool IsPcPlatform() override { return true; }
  bool IsEditorPlatform() override { return Developer::EditsSkills; }
  void OnGameAppLoaded() override { ZAdozStartup::DestroyStartupGo(); }
};

class PcLib : public IQexLib {
  void RestartApp() override { Platform::Get().Restart(); }
  std::string GetDeviceID() override { return Platform::Get().Device().Id; }
  std::string GetSystemVersion() override { return Platform::Get().Device().System; }
  std::string GetSystemModel() override { return Platform::Get().Device().Model; }
  std::string GetLocaleLanguage() override { return Platform::Get().Language(); }
};

// There are no adverts on a computer, so each one counts as watched at once.
class PcAds : public IQexAdLib {
  void Init(Ptr<ADCallbackInterface> callback) override { m_callback = callback; }
  void ShowVideoAd(const std::string&) override {
    if (m_callback) m_callback->OnSuccess(R"({"ret":"0"})");
  }
  Ptr<ADCallbackInterface> m_callback;
};
}  // namespace

void BaseLibMgr::InitLibForEditorNotRun() {
  BLogger::SetLogHandler(new ZundaLogHandler);
  BLogger::SetLevel(static_cast<uint32_t>(BLogLevel::ALL));
  VqResources::RegistImp(new EditorNotRunResourcesImp);
}

void BaseLibMgr::InitLib() {
  static bool isInited = false;
  if (std::exchange(isInited, true)) return;
  BLogger::SetLogHandler(new ZundaLogHandler);
  BLogger::SetLevel(static_cast<uint32_t>(BLogLevel::ALL));
  VqResources::RegistImp(new ResourcesImp);
  VqHttpRequest::RegistImp(&HttpConnection::Instance());
  VqJson::RegistImp(new JsonImp);
  VqEventLogReport::RegistImp(&EventLogReport::Instance());
  VqBugly::RegistImp(new CrashReport);
  VqPlatform::RegistImp(new PcPlatform);
  VqGameClientFactory::RegistImp(GameClientFactoryImp::Instance().Get());
  VqFileUtil::RegistImp(new FileUtilImp);
  VqSmallPackage::RegistImp(new SmallPackageImp);
  VqQexLib::RegistImp(new PcLib);
  VqQexAdLib::RegistImp(new PcAds);
  VqYoumeIm::RegistImp(new YoumeImImp(nullptr));  // silent while there is no SDK for voices
  // The key lies in another folder than the records that it protects. A walk takes it out again, to save nothing.
  static auto& s_keys = *new FileKeyStore(DesktopPlatform::SettingsFolder() + "/key");
  VqKeyStore::RegistImp(&s_keys);
  BaseClsTemplate<ILogSwitch>::RegistImp(new SavedLogSwitch);
  if (Java::m_imp) QexNativeMgr::Init();  // a phone's library replaces this one
}
