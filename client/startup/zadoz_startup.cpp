#include "client/startup/zadoz_startup.h"

#include <algorithm>

#include "base/error.h"
#include "core/bundle/asset_bundle_rule.h"
#include "core/log/b_logger.h"
#include "core/package/base_config_info.h"
#include "core/package/vq_qex_lib.h"
#include "core/resources/open_bundles.h"
#include "core/service/sdk_callback.h"
#include "core/service/vq_bugly.h"
#include "core/service/vq_platform.h"
#include "core/settings/game_core_config.h"
#include "engine/content/installation.h"
#include "engine/frame/stand_still.h"
#include "engine/platform/platform.h"
#include "engine/prefs/prefs.h"
#include "engine/ui/button.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/update/asset_bundle_prepare.h"
#include "game/update/asset_updater.h"
#include "game/update/asset_version_mgr.h"
#include "game/update/release_util.h"
#include "game/update/startup_text.h"
#include "game/update/zadoz_start_param_data.h"

using Texts = StartupTextConfigMgr;
using TextId = StartupTextDefine;

namespace {
AssetVersionMgr& Version() { return AssetVersionMgr::Instance(); }
const Delegate<void()> kQuit = Delegate<void()>::Plain<&VqPlatform::QuitGame>();
const Delegate<void()> kRestart = Delegate<void()>::Plain<&VqQexLib::RestartApp>();

// A part of the start screen. Raises when it is missing, as in a layout that was cut off.
template <class T>
T& PartAt(const Node& root, const std::string& path) {
  Node* node = root.Find(path);
  T* part = node ? node->Get<T>() : nullptr;
  if (!part) throw GameError("the layout Startup/ZAdozStartRoot is damaged: nothing fits at " + path);
  return *part;
}

std::string NameOf(AssetUpdateType type) {
  bool isKnown = type == AssetUpdateType::UPDATE_REPAIR_CLIENT;
  return isKnown ? "UPDATE_REPAIR_CLIENT" : NumberText(static_cast<int32_t>(type));
}
}  // namespace

void ZAdozStartup::RunByHybrid(Node& root) {
  m_startupGoRoot = &root;
  root.GetOrAdd<ZAdozStartup>();
}

void ZAdozStartup::DestroyStartupGo() {
  m_hasFailed = false;
  Destroy(m_startupGoRoot.Get());
}

void ZAdozStartup::Start() {
  BindParts();
  Platform::Get().KeepAwake(true);
  bool hasPackage = Version().Init();
  ReportStep("event_startup");
  if (ReleaseUtil::GetDataDir().empty()) {
    ReportStep("event_fail_startup", "find sdcard failed");
    return Stop(Texts::GetText(TextId::ID_STARTUP_FIND_SDCARD_FAILD));
  }
  if (!hasPackage) return ShowFailure(TextId::ID_STARTUP_ASSETVER_INIT_FAILED, Version().error());
  AssetBundleConfig::InitConfig(true, GameCoreConfig::RunWebGLMode());
  SetBundleFolders(ReleaseUtil::GetDataDir() + "/StreamingAssets/ab", ReleaseUtil::PackageDir);
  if (Prefs::IsKept()) return RetryUpdate();
  m_confirmUI->ShowConfirm(Texts::GetText(TextId::ID_STARTUP_PREFS_LOCKED), false,
                           Delegate<void()>::Of<&ZAdozStartup::RetryUpdate>(this));
}

void ZAdozStartup::BindParts() {
  const Node& root = *GetNode();
  m_title = &PartAt<Text>(root, "Canvas/LoadingPannel/Title");
  m_process = &PartAt<Slider>(root, "Canvas/LoadingPannel/Progress");
  m_labelVersion = &PartAt<Text>(root, "Canvas/Version");
  for (const char* dialog : {"Canvas/ConfirmUI", "Canvas/ConfirmUIIos"}) {
    const std::string path = dialog;
    PartAt<Text>(root, path + "/Words/Content");
    PartAt<Button>(root, path + "/GoButton/ButtonConfirm");
    PartAt<Text>(root, path + "/GoButton/ButtonCancel/Title");
  }
  m_confirmUI = &root.Find("Canvas/ConfirmUI")->GetOrAdd<ReleaseConfirmBehaviour>();
  m_confirmUIIos = &root.Find("Canvas/ConfirmUIIos")->GetOrAdd<ReleaseConfirmBehaviour>();
}

void ZAdozStartup::RetryUpdate() {
  m_hasFailed = false;
  // The bundles of a new package don't fit the program that ran before, while he was asked or had to wait.
  if (Installation::IsReplaced()) return kRestart();
  if (!ZAdozStartParamData::fromGrayUpdate) return Run("GameStartup", GameStartup());
  Run("CrtUpdateFromGrayUpdate", CrtUpdateFromGrayUpdate(ZAdozStartParamData::grayVerInfo));
}

Routine ZAdozStartup::AwaitTurn() {
  const std::string folder = ReleaseUtil::GetDownTempDir();
  if (m_turn.Begin(folder)) co_return;
  StartTickTitle(TextId::ID_STARTUP_AWAIT_OTHER);
  while (!m_turn.Begin(folder)) co_await NextFrame();
  StopTickTitle();
}

Routine ZAdozStartup::GameStartup() {
  ShowProgressBar(false);
  co_await AwaitTurn();
  ShowText(Texts::GetText(TextId::ID_STARTUP_GAME_ETNERING));
  m_labelVersion->SetText("");
  AssetBundlePrepare& prepare = AssetBundlePrepare::Instance();
  prepare.CheckNeedPrepare();
  bool unpacks = prepare.NeedPrepare();
  if (unpacks) ReportStep("event_start_unpack");
  Stopwatch unpacking;
  co_await prepare.StartPrepareAb(*this);
  if (prepare.IsHaveErr()) {
    ReportStep("event_fail_unpack", prepare.error());
    ShowFailure(TextId::ID_STARTUP_PREPARE_FAILED, prepare.error());
    co_return;
  }
  if (unpacks) unpacking.Report("event_end_unpack");
  ShowProgressBar(false);
  if (!Version().ReadBaseInfo()) {
    ShowFailure(TextId::ID_STARTUP_ASSETVER_INIT_FAILED, Version().error());
    co_return;
  }
  VqBugly::Init(BaseConfigInfo::PlatformName, Version().assetVersion());
  ShowVersion();
  ReportStep("event_start_check_ver");
  StartTickTitle(TextId::ID_STARTUP_CHECK_UPDATE);
  co_await AssetUpdater::Instance().CheckUpdate(false, *this);
  StopTickTitle();
  ReportStep("event_end_check_ver");
  HandleAnswer(AssetUpdater::Instance().svrVerInfo());
}

void ZAdozStartup::HandleAnswer(const Ref<AssetVerInfo>& answer) {
  if (!answer) {
    ReportStep("event_fail_check_ver");
    return ShowFailure(TextId::ID_STARTUP_CHECK_VERSION_FAILED, Version().error(),
                       Delegate<void()>::Of<&ZAdozStartup::RetryUpdate>(this));
  }
  switch (answer->m_updateType) {
    case AssetUpdateType::UPDATE_NONE:
      if (Version().IsWhole()) return StartEnterGameScene();
      // The server has taken back the update that has lost files here. What is left of it goes, too.
      AssetBundlePrepare::ForgetMark();
      return RetryUpdate();
    case AssetUpdateType::UPDATE_ASSET: return Run("CompareContent", CompareContent(answer));
    case AssetUpdateType::UPDATE_PROGRAME: return AskForProgram(answer);
    case AssetUpdateType::UPDATE_ERROR:
      if (!answer->m_err.empty()) return Run("AwaitReopening", AwaitReopening(answer->m_err));
      [[fallthrough]];
    default: Stop(Texts::GetText(TextId::ID_STARTUP_CHECK_UPDATE_JSON_DETAIL, NameOf(answer->m_updateType)));
  }
}

// Maintenance ends: who waits for that, or comes back to the game then, needn't start it anew.
Routine ZAdozStartup::AwaitReopening(std::string message) {
  constexpr double kPause = 60;
  Rect& line = *m_title->GetNode()->GetRect();
  Rect& panel = *m_title->GetNode()->Parent()->GetRect();
  const Vec2 lineBefore = line.SizeDelta, panelBefore = panel.SizeDelta;
  Stop(message);
  const double since = OutsideTime();
  while (OutsideTime() < since + kPause) co_await NextFrame();
  line.SizeDelta = lineBefore;
  panel.SizeDelta = panelBefore;
  RetryUpdate();
}

Routine ZAdozStartup::FindUpdate(std::string assetUrl) {
  StartTickTitle(TextId::ID_STARTUP_CHECK_UPDATE_CONTENT);
  Version().LoadLocalAllAssetMd5();
  if (!Version().haveErr()) co_await Version().DownloadLatestIndex(assetUrl);
  Version().BeginUpdateIndex();
  StopTickTitle();
}

Routine ZAdozStartup::CompareContent(Ref<AssetVerInfo> answer) {
  co_await FindUpdate(answer->m_assetUrl);
  if (Version().haveErr()) {
    ShowFailure(TextId::ID_STARTUP_CHECK_UPDATE_CONTENT_FAILED, Version().error(),
                Delegate<void()>::Of<&ZAdozStartup::RetryUpdate>(this));
    co_return;
  }
  if (Platform::Get().Network() == NetworkKind::Local) {
    OnUpdateConfirmOK();
    co_return;
  }
  // On mobile data the player is asked first, because the download may cost him money.
  std::string question = Texts::GetText(TextId::ID_STARTUP_ASSET_UPDATE_INFO, Version().GetUpdateFileCount(),
                                        GetDataSize(Version().GetToUpdateSize()));
  m_confirmUI->ShowConfirm(question, true, Delegate<void()>::Of<&ZAdozStartup::OnUpdateConfirmOK>(this), kQuit);
}

// Installs a version that only some players get. The player has agreed at the login.
Routine ZAdozStartup::CrtUpdateFromGrayUpdate(Ref<AssetVerInfo> verInfo) {
  co_await NextFrame();
  co_await AwaitTurn();
  Version().ReadBaseInfo();
  ShowVersion();
  if (verInfo->m_updateType != AssetUpdateType::UPDATE_ASSET) {
    FetchProgram(verInfo);
    co_return;
  }
  co_await FindUpdate(verInfo->m_assetUrl);
  if (Version().haveErr()) {
    ShowFailedUpdate();
    co_return;
  }
  co_await ContinueDownloadAb(verInfo);
}

void ZAdozStartup::AskForProgram(const Ref<AssetVerInfo>& answer) {
  m_turn.End();
  auto accept = Delegate<void()>::Fn(this, [this, answer] {
    SDKCallback::UpgradeAction();
    FetchProgram(answer);
  });
  std::string question = answer->m_err.empty() ? Texts::GetText(TextId::ID_STARTUP_NEW_PROGRAM) : answer->m_err;
  if (answer->m_help.empty()) return m_confirmUI->ShowConfirm(question, true, accept, kQuit);
  auto help = Delegate<void()>::Fn(this, [url = answer->m_help] { Platform::Get().OpenAddress(url); });
  m_confirmUIIos->ShowConfirmWithHelp(question, accept, help);
}

// Who has installed the program meanwhile goes on with it. The others are asked again.
void ZAdozStartup::FetchProgram(const Ref<AssetVerInfo>& answer) {
  if (Installation::IsReplaced()) return kRestart();
  ReleaseUtil::StartManualDownLoadProg(answer->m_progUrl);
  AskForProgram(answer);
}

void ZAdozStartup::OnUpdateConfirmOK() {
  SDKCallback::UpgradeAction();
  Run("ContinueDownloadAb", ContinueDownloadAb(AssetUpdater::Instance().svrVerInfo()));
}

void ZAdozStartup::ShowFailedUpdate() {
  ReportStep("event_fail_update_ab", Version().error());
  const std::string text = Texts::GetText(TextId::ID_STARTUP_ASSET_UPDATE_FAILED, Version().error());
  NoteFailure(text);
  m_confirmUI->ShowConfirm(text, true, Delegate<void()>::Of<&ZAdozStartup::RetryUpdate>(this), kQuit);
}

Routine ZAdozStartup::ContinueDownloadAb(Ref<AssetVerInfo> svrVerInfo) {
  Stopwatch updating;
  ReportStep("event_start_update_ab");
  ShowText(Texts::GetText(TextId::ID_STARTUP_ASSET_UPDATE));
  co_await Version().BeginUpdateAssetMax(svrVerInfo->m_assetUrl, *this, svrVerInfo->m_maxDownCnt);
  if (Version().haveErr()) {
    ShowFailedUpdate();
    co_return;
  }
  ReportDownload(*svrVerInfo, updating.Seconds());
  SDKCallback::UpgradeSucAction();
  if (Version().scriptUpdated() || ZAdozStartParamData::fromGrayUpdate) {
    m_turn.End();
    m_confirmUI->ShowConfirm(Texts::GetText(TextId::ID_STARTUP_UPDATE_NEED_RESTART), false, kRestart);
    co_return;
  }
  if (!Version().ReadBaseInfo()) {
    ShowFailure(TextId::ID_STARTUP_ASSETVER_INIT_FAILED, Version().error());
    co_return;
  }
  ShowVersion();
  StartEnterGameScene();
}

void ZAdozStartup::ReportDownload(const AssetVerInfo& svrVerInfo, double seconds) const {
  double speed = m_lastDownloadSeconds > 0 ? static_cast<double>(m_lastDownload.Total) / m_lastDownloadSeconds : 0;
  EventLogReport::Instance().ReportEvent(
      "event_end_update_ab", static_cast<float>(seconds), "",
      {{"updateurl", svrVerInfo.m_assetUrl},
       {"updateversion", svrVerInfo.m_version},
       {"fastestspeed", NumberText(Version().fastestSpeed())},
       {"slowestspeed", NumberText(Version().slowestSpeed())},
       {"totaldownsize", GetDataSize(m_lastDownload.Total)},
       {"downloadspeed", speed > 0 ? GetDownDataSize(static_cast<int64_t>(speed)) : ""},
       {"costtotaltime", NumberText(m_lastDownloadSeconds)}},
      true);
}

void ZAdozStartup::NoteFailure(const std::string& text) {
  m_hasFailed = true;
  m_turn.End();
  BLogger::Error("the start-up has failed: {0}", text);
}

void ZAdozStartup::ShowFailure(uint32_t textId, const std::string& error, Delegate<void()> confirm) {
  const std::string text = Texts::GetText(textId, error);
  NoteFailure(text);
  m_confirmUI->ShowConfirm(text, false, confirm ? std::move(confirm) : kQuit);
}

void ZAdozStartup::Stop(const std::string& text) {
  constexpr float kHighest = 900, kMargin = 16;
  NoteFailure(text);
  ShowText(text);
  // No bar follows: the message has the panel for itself, which grows with it.
  Rect& line = *m_title->GetNode()->GetRect();
  Rect& panel = *m_title->GetNode()->Parent()->GetRect();
  const float needed = m_title->ContentSize({line.SizeDelta.x, 0}).y + kMargin;
  panel.SizeDelta.y = std::clamp(needed, panel.SizeDelta.y, kHighest);
  line.SizeDelta.y = panel.SizeDelta.y - kMargin;
}

void ZAdozStartup::ShowVersion() {
  m_labelVersion->SetText(Texts::GetText(TextId::ID_STARTUP_VERSION_INFO, Version().assetVersion()));
}
